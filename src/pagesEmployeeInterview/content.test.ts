/*
 * Checks the rules by which an interview's answers survive being written by several people: how
 * texts are merged, what counts as sent, read or unsaved, and where the cursor goes after a merge.
 * The cases work on plain values, without a page or a service. Reading and storing outlines and
 * answers follows at the end.
 */
import { expect, test } from 'vitest'
import { type Answer, buildTaskContentJson, normalizeQuestionAnswer, readContent } from './answers'
import { caretIn, mergeText } from './mergeText'
import { buildExtJson, readParts } from './questions'
import { isUnsaved, loaded, revived, sent, type Written } from './sheet'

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
  // Both texts start from `before`. Where both add at the same place, `theirs` comes first: '需要'
  // and '进展' on an empty text give '进展' above '需要'. A removed line stays away unless the other has
  // gone on with it.
  expect(mergeText(before, mine, theirs)).toBe(merged)
})

/** What the service gives so many seconds after somebody has sent his change of what stood `before`. */
function given(before: Answer, mine: Answer, now: Answer, seconds = 4) {
  // `read: mine` is what a successful save leaves behind. Sending happens at 0 and loading so many
  // milliseconds later; only texts may be merged, a number is kept or replaced whole.
  const one = { ...sent({ read: before, mine, own: [] }, 0), read: mine }
  return loaded(one, now, typeof before === 'string', seconds * 1000)
}
test.each<[string, Written, Answer, isUnsaved: boolean]>([
  ['stays in his own words', given('', 'R&D 😀  好', 'R&amp;D ? 好'), 'R&D 😀  好', false],
  ['comes back after an older save', given('', '甲', '乙'), '乙\n甲', true],
  ['is taken away by a colleague later on', loaded(given('', '甲', '甲', 30), '乙', true), '乙', false],
  ['stays away after an older save', given('甲\n乙', '乙', '甲\n乙'), '乙', true],
  ['may be gone on with', given('', '甲', '甲好'), '甲好', false],
  ['stays chosen after an older save', given(0, 3, 0), 3, true],
  ['gives way to a later choice', given(0, 3, 5), 5, false],
])('what somebody has sent %s', (_, one, mine, isLeft) => {
  // Compare the second and third cases: 4 seconds after '甲' was sent, a load of '乙' counts as an
  // older save and '甲' comes back; once a load has shown '甲', '乙' means that a colleague took it
  // away.
  expect([one.mine, isUnsaved(one)]).toEqual([mine, isLeft])
})

test('a line is told from an earlier one that the service stores much alike', () => {
  const earlier = sent({ read: '', mine: '好😀', own: [] }, 0)
  // '好?' has a single mark in place of an emoji, so it is the text sent at 0, not the one sent at
  // 100: the second emoji is still to be saved.
  const now = loaded(sent({ ...earlier, mine: '好😀😀' }, 100), '好?', true, 200)
  expect([now.read, now.mine, isUnsaved(now)]).toEqual(['好😀', '好😀😀', true])
})

test('an answer that an earlier version of the app has kept is still to be saved', () => {
  // `was` is what the service had and `now` the user's text, so only '乙' is his own; it goes below
  // the colleague's '丙'.
  const kept = revived({ was: '甲', now: '甲\n乙' })
  expect(loaded(sent(kept, 0), '甲\n丙', true, 1000)).toMatchObject({ read: '甲\n丙', mine: '甲\n丙\n乙' })
})

test.each([
  ['进展|', '进展|\n需要'],
  ['需要|', '进展\n需要|'],
  ['甲\n|', '甲\n乙\n|'],
  ['没|了', '别的|'],
])('the cursor at %s then stands at %s', (before, after) => {
  const now = after.replace('|', '')
  // The bar marks the cursor and is taken out before the call. In the second case it stands at 2,
  // and three characters come in front, so it must end at 5.
  expect(caretIn(before.replace('|', ''), before.indexOf('|'), now)).toBe(after.indexOf('|'))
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
  // For type 3, null becomes '', which splits into one empty text, and that is filtered out.
  expect(normalizeQuestionAnswer(type, given)).toEqual(answer)
})

test('a question is stored with what it has', () => {
  expect(buildExtJson(1, ['甲'], ' ')).toBe('')
  expect(buildExtJson(2, ['甲'], ' 追问 ')).toBe('{"options":["甲"],"tip":"追问"}')
})
