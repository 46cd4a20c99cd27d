import { expect, test } from 'vitest'
import { buildTaskContentJson, normalizeQuestionAnswer, readContent } from './answers'
import { caretIn, mergeText } from './mergeText'
import { buildExtJson, readParts } from './questions'
import { newSheet, SETTLE } from './sheet'

test.each([
  ['both begin', '', '需要', '进展', '进展\n需要'],
  ['both go on in the same line', '进展', '进展顺利', '进展良好', '进展良好\n进展顺利'],
  ['one goes on, the other writes below', '进展', '进展顺利', '进展\n需要', '进展顺利\n需要'],
  ['one goes on below, the other above', '进展\n需要', '进展\n需要支持', '进展顺利\n需要', '进展顺利\n需要支持'],
  ['both add a line', '进展', '进展\n下一步', '进展\n需要', '进展\n需要\n下一步'],
  ['both write the same', '', '需要', '进展\n需要', '进展\n需要'],
  ['one takes away a line that the other keeps', '甲\n乙', '甲', '甲\n乙\n丙', '甲\n丙'],
  ['one takes away what the other goes on with', '甲', '甲好', '', '甲好'],
  ['each changes lines of his own', '1\n2\n3\n4\n5', '1a\n2\n3\n4\n5a', '1\n2\n3b\n4\n5', '1a\n2\n3b\n4\n5a'],
  ['a blank is typed while the other writes below', '甲', '甲 ', '甲\n乙', '甲 \n乙'],
  ['a line is begun while the other writes below', '甲', '甲\n', '甲\n乙', '甲\n乙\n'],
  ['a blank is typed', '甲', '甲 ', '甲', '甲 '],
])('%s', (_, before, mine, theirs, merged) => {
  expect(mergeText(before, mine, theirs)).toBe(merged)
})

test('what was just sent can be taken away, by oneself and later by others', () => {
  let time = 0
  const sheet = newSheet(
    (at) => !at,
    () => time,
  )
  const save = (at: number, answer: string | number) => {
    sheet.type(at, answer)
    sheet.settle(sheet.send())
  }
  sheet.take(['', 0])
  save(0, '甲')
  sheet.type(0, '')
  sheet.take(['甲', 0])
  expect(sheet.mine()[0]).toBe('')
  save(0, '乙')
  save(1, 3)
  sheet.take(['', 0]) // somebody's older save has arrived after it
  expect(sheet.mine()).toEqual(['乙', 3])
  sheet.settle(sheet.send())
  sheet.take(['乙', 5]) // somebody has chosen anew
  expect(sheet.mine()).toEqual(['乙', 5])
  time = 30000
  sheet.take(['乙', 5]) // it has lasted
  sheet.take(['', 5])
  expect(sheet.mine()[0]).toBe('')
})

test('what the phone has kept is laid over what has come since', () => {
  const sheet = newSheet((at) => at < 2)
  sheet.take(['甲', '', 0, 4])
  sheet.send()
  sheet.type(0, '甲乙')
  sheet.type(1, '丙')
  sheet.type(2, 2)
  sheet.send() // its answer never came
  sheet.type(0, '甲乙丁')
  const kept = JSON.parse(JSON.stringify(sheet.kept()))
  const again = newSheet((at) => at < 2)
  again.take(['甲乙\n戊', '', 0, 5])
  again.restore(kept)
  expect(again.mine()).toEqual(['甲乙丁\n戊', '丙', 2, 5])
  expect(again.kept().map(([at]) => at)).toEqual([0, 1, 2])
})

test.each([
  ['进展|', '进展|\n需要'],
  ['需要|', '进展\n需要|'],
  ['甲\n|', '甲\n乙\n|'],
  ['没|了', '别的|'],
])('the cursor at %s then stands at %s', (before, after) => {
  const now = after.replace('|', '')
  expect(caretIn(before.replace('|', ''), before.indexOf('|'), now)).toBe(after.indexOf('|'))
})

/** The same chance in every run. */
function dice(seed: number) {
  let state = seed
  return (sides: number) => {
    state = (state * 48271) % 2147483647
    return state % sides
  }
}
test('several who write the same answer, over a slow and failing network, lose nothing and find nothing twice', () => {
  for (let seed = 1; seed <= 300; seed++) {
    const roll = dice(seed)
    let time = 0
    let service = ['']
    const open = () => {
      const sheet = newSheet(
        () => true,
        () => time,
      )
      sheet.take(service)
      return sheet
    }
    const people = ['甲', '乙', '丙'].slice(0, 2 + (seed % 2)).map((name) => {
      const sheet = open()
      return {
        name,
        sheet,
        words: 0,
        checkAt: 0,
        posted: undefined as { at: number; content: (string | string[] | number)[]; isForgotten?: true } | undefined,
      }
    })
    for (; time < 90000; time += 100)
      for (const one of people) {
        // Now and then a page is loaded anew: what is on its way arrives all the same, and nobody hears of it.
        if (people.length === 2 && time < 30000 && !roll(100)) {
          const kept = JSON.parse(JSON.stringify(one.sheet.kept()))
          one.sheet = open()
          one.sheet.restore(kept)
          if (one.posted) one.posted.isForgotten = true
        }
        const { sheet, name, posted } = one
        if (time < 30000 && !roll(8)) {
          const [line] = String(sheet.mine()[0])
            .split('\n')
            .filter((line) => line.includes(name))
            .slice(-1)
          one.words += 1
          const text = String(sheet.mine()[0])
          const word = `${name}${one.words}。`
          sheet.type(0, line ? text.replace(line, line + word) : text ? `${text}\n${word}` : word)
        }
        if (posted && time >= posted.at) {
          one.posted = undefined
          const isLost = !roll(10) // on its way there, or back
          if (!isLost || roll(2)) service = posted.content as string[]
          if (!isLost && !posted.isForgotten) sheet.settle(posted.content)
          one.checkAt = time + SETTLE
        } else if (!posted && !roll(5) && (sheet.hasChanges() || (sheet.isSettling() && time >= one.checkAt))) {
          sheet.take(service)
          const isSlow = people.length === 2 && !roll(20)
          if (sheet.hasChanges()) one.posted = { at: time + 100 * roll(isSlow ? 200 : 10), content: sheet.send() }
        }
      }
    const text = service[0]!
    for (const { name, words } of people)
      for (let word = 1; word <= words; word++)
        expect(text.split(`${name}${word}。`).length - 1, `${seed}: ${name}${word} in ${text}`).toBe(1)
  }
})

const question = (type: number | string, title: string, extJson = '', id = title) => ({
  id,
  title,
  questionType: type,
  isRequired: true,
  extJson,
})
test('a saved outline is read in whatever form it comes, and its answers find their questions', () => {
  const options = JSON.stringify({ optionList: ['', { text: ' 是 ' }], hint: '追问' })
  const section = { id: 's', name: '', questions: [question(' Radio', '单选', options), question('多选题', '文本')] }
  const loose = question('checkbox', '多选', '不是 JSON', '')
  const parts = readParts({
    sections: [section],
    contentItems: [
      { type: 'section', id: 's' },
      { type: 'question', id: 'q', question: loose },
      { type: 'question', id: 'gone' },
    ],
  })
  expect(parts.map(({ id, type, name }) => [id, type, name])).toEqual([
    ['s', 'section', '未命名分组'],
    ['q', 'question', ''],
  ])
  const questions = parts.flatMap((part) => part.questions)
  expect(questions.map(({ type }) => type)).toEqual([2, 1, 3])
  expect(questions[0]).toMatchObject({
    tip: '追问',
    options: [
      { value: '1', label: '选项1' },
      { value: '是', label: '是' },
    ],
  })
  const stored = {
    note: ' 私人 ',
    answers: [
      { questionId: '单选', title: '改过名', answer: '是' },
      { title: '多选', answer: 'A，B|C' },
    ],
  }
  const content = readContent(questions, JSON.stringify(stored))
  expect(content).toEqual(['是', '', ['A', 'B', 'C'], ' 私人 '])
  const written = buildTaskContentJson(questions, content)
  expect(readContent(questions, written)).toEqual(['是', '', ['A', 'B', 'C'], '私人'])
  expect(JSON.parse(written).answers[2]).toMatchObject({ questionId: '', sectionName: '', questionType: 3 })
  expect(readParts({ sections: [section], contentItems: [] })).toHaveLength(1)
})

test.each([
  [4, '3', 3],
  [4, -1, 0],
  [4, 'x', 0],
  [3, null, []],
  [1, null, ''],
])('an answer of type %s that is stored as %s', (type, given, answer) => {
  expect(normalizeQuestionAnswer(type, given)).toEqual(answer)
})

test('a question is stored with what it has', () => {
  expect(buildExtJson(1, ['甲'], ' ')).toBe('')
  expect(buildExtJson(2, ['甲'], ' 追问 ')).toBe('{"options":["甲"],"tip":"追问"}')
})
