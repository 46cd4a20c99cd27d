/*
 * Checks that answers stored with an earlier report come back through `questionsOf`, leave through
 * `answersIn` in the form that the service takes, and are judged rightly by `isAnswered`.
 */
import { expect, test } from 'vitest'
import { type CustomField, Kind } from '@/api/customField'
import { answersIn, isAnswered, questionsOf } from './items'

const item = (type: Kind, value: unknown = null) => ({ id: 'item', title: '问题', type, value }) as CustomField

test.each<[Kind, stored: unknown, sent: unknown, answered: boolean]>([
  [Kind.line, null, '', false],
  [Kind.line, undefined, '', false],
  [Kind.text, '完成', '完成', true],
  [Kind.number, '', 0, false],
  [Kind.number, '3.50', 3.5, true],
  [Kind.choice, 0, 0, true],
  [Kind.choice, '', '', false],
  [Kind.choices, '[2,0]', [2, 0], true],
  [Kind.choices, null, [], false],
  [Kind.files, '["/a?id=1"]', '["/a?id=1"]', true],
  [Kind.files, '', '', false],
  [Kind.amount, '', '', false],
])('an answer of kind %i that was stored as %j is sent again as %j', (type, stored, sent, answered) => {
  // The template's item has no value, so the result stems from the earlier one with the same id.
  // An empty number is sent as 0 yet counts as unanswered, since `isAnswered` looks at the value
  // before it is converted.
  const groups = questionsOf([item(type)], [item(type, stored)])
  expect(answersIn(groups)).toEqual([{ id: 'item', title: '问题', type, value: sent }])
  expect(isAnswered(groups)).toBe(answered)
})

// As the first case is a string, Vitest hands over the second one's array whole instead of
// spreading it into arguments.
test.each(['["/a?id=1","/a?id=2"]', ['/a?id=1', '/a?id=2']])(
  'stored files are there to be kept or removed, also where only their addresses are known: %j',
  (stored) => {
    const [group] = questionsOf([item(Kind.files)], [item(Kind.files, stored)])
    expect(group?.itemList[0]?.attachs).toMatchObject([
      { url: '/a?id=1', fileName: '附件1', mySelf: true },
      { url: '/a?id=2', fileName: '附件2' },
    ])
  },
)
