/*
 * Checks which page a row of pending work opens, and that work without a page has nothing to open.
 * The table's records are built by `work` and `report`, turned into a row by `shownOf`, and
 * opened; the page on top of the stack is then compared with the expected path and query.
 */
import { beforeEach, expect, test } from 'vitest'
import type { PendingWork } from '@/api/user'
import { topPage } from '@/platform/pages/stack'
import { freshApp } from '../../../tests/service'
import { shownOf } from './kinds'

beforeEach(freshApp)

const work = (type: number, more: object) => ({ type, operateId: 'record-1', ...more }) as PendingWork
const report = (status: number, checkUserId: string) => work(1, { report: { id: 'report-1', status, checkUserId } })

test.each([
  ['a report by who appraises it', report(1, 'user-1'), '/pagesReport/kaohe/kaohe', { id: 'report-1' }],
  ['a report by anybody else', report(1, 'user-2'), '/pagesReport/detail/detail', { id: 'report-1' }],
  ['a confirmed report', report(2, 'user-1'), '/pagesReport/detail/detail', { id: 'report-1' }],
  ['a project', work(3, {}), '/pagesProject/detail', { projectId: 'record-1' }],
  [
    'assurance duty',
    work(13, { assuranceTaskTargetType: 'task' }),
    '/pagesA/assuranceTask/taskSubmit',
    { taskId: 'record-1' },
  ],
  ['feedback', work(13, { assuranceTaskTargetType: 'feedback' }), '/pagesA/assuranceTask/feedbackList', {}],
])('%s opens its page', async (_, waiting, path, query) => {
  await shownOf(waiting).open?.()
  expect(topPage()).toMatchObject({ path, query })
})

// Type 10 has no entry in the table of pages. Type 13 has entries for named targets alone, so
// without a target both lookups, `13 undefined` and `13`, find nothing.
test('what has no page offers none', () => {
  expect([work(10, {}), work(13, {})].map((one) => shownOf(one).open)).toEqual([undefined, undefined])
})
