/*
 * Checks how stored outlines and answers are read and written back, with no page or service. One
 * outline runs through the whole chain: readParts gives the questions, readContent lays the stored
 * answers beside them, and buildTaskContentJson must write something that readContent can read
 * again.
 */
import { expect, test } from 'vitest'
import { buildTaskContentJson, normalizeQuestionAnswer, readContent } from './answers'
import { buildExtJson, readParts } from './questions'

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
  // ' Radio' is read as 2 despite its blank and capital, 'checkbox' as 3, and '多选题', which isn't
  // recognised, as the plain text 1.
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
  // The first answer is found by its id although the title has changed; the third question has no
  // id, so its title finds the answer, which is split at ， and |. Nothing is stored for the
  // second.
  expect(content).toEqual(['是', '', ['A', 'B', 'C'], ' 私人 '])
  const written = buildTaskContentJson(questions, content)
  // Writing trims the note, so its blanks are gone the second time.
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
