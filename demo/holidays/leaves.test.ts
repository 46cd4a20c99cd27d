/*
 * Checks that an overtime can be rated by its approver alone, and that its form is refused
 * afterwards.
 */
import { expect, test } from 'vitest'
import { company } from '../played'

test('overtime is rated once: nobody is given the form for it again', () => {
  const { ask } = company()
  // The third sample: an overtime that is passed and already over.
  const [judge, other, id] = ['陈志远', '张伟', 'holiday-3']
  const begin = (name: string) => ask(name, '/user/nonWorking/init', { id, action: 'judge' }).statusCode
  expect([begin(other), begin(judge)]).toEqual([101, 100])
  const duration = { duration: 4, day: 0, hour: 4 }
  expect(ask(judge, '/user/nonWorking/judge', { id, reason: '按时发布', duration }).statusCode).toBe(100)
  expect(begin(judge)).toBe(101)
})
