/*
 * Checks that nothing stays with somebody who has left, neither what was held on that day nor what
 * arrives later. Each test works in a company of its own and sends requests through answerTo as a
 * named colleague, then looks into the stores of the same world. Dismissing moves the work held at
 * that moment; for what comes afterwards the tests call settleAll themselves.
 */
import { expect, test } from 'vitest'
import type { Report } from '../../src/api/report'
import { placesOf } from '../accounts'
import { answerTo } from '../areas'
import { idOf } from '../company'
import { messagesOf } from '../messages'
import { peopleOf } from '../people'
import { pointsOf } from '../points'
import { projectOf } from '../projects/store'
import { reports } from '../reports/store'
import { tasks } from '../tasks/store'
import { dayOf, inDays } from '../time'
import { getWorld } from '../world'
import { settleAll, unfinishedOf } from './handOver'

/** A company of this test's own, and what its service answers somebody. */
function companyOf(test: string) {
  // The world belongs to the name, so two tests with the same name would share their changes.
  const world = getWorld(test)
  const ask = <T>(name: string, path: string, data: object = {}) => {
    // Looked up for each request, in the first company the person has a place in. The answer is
    // only cast to the type asked for, not checked.
    const [place] = placesOf(world.host, idOf(name))
    return answerTo(path, data, { ...place!, token: '', files: [], origin: '' }) as T
  }
  const personOf = (name: string) => world.people.find((one) => one.name === name)!
  const dismiss = (name: string) => ask('潘悦', '/user/userManage/dimission', { ids: [idOf(name)], remark: '合同到期' })
  return { world, ask, personOf, dismiss }
}

test.each(['王建国', '谢雨欣', '陈志远'])(
  '%s leaves nothing undone, and each who takes something over hears of it',
  (name) => {
    const { world, personOf, dismiss } = companyOf(`${name} goes`)
    // Must be read before the dismissal, which empties the list. More than one kind of record is
    // required, so that the test can't pass on a nearly empty desk.
    const held = unfinishedOf(world, personOf(name))
    expect(new Set(held.map(({ about }) => about)).size).toBeGreaterThan(1)
    dismiss(name)
    expect(unfinishedOf(world, personOf(name))).toEqual([])
    const takers = world.people.filter((one) => one.status === 1)
    const told = takers
      .flatMap((one) => messagesOf(world, one))
      .filter(({ contents }) => contents.includes('移交给了您'))
    // The title is handed to expect as its message, so a failure names the record nobody was told
    // of.
    for (const { id, title } of held)
      expect(
        told.some(({ businessId }) => businessId === id),
        title,
      ).toBe(true)
  },
)

test('what reaches somebody who has left goes on to the superior, and so do the reports of his people', () => {
  const { world, ask, dismiss } = companyOf('late work')
  // Picked while he is still the first reviewer; after the dismissal this search would no longer
  // find it.
  const report = reports(world).find(({ status, reviewerIds }) => !status && reviewerIds[0] === idOf('王建国'))!
  dismiss('王建国')
  // Given to him after he has left, so the dismissal can't have moved it. That is left to
  // settleAll, and with no receiver named it goes to his superior.
  const task = { title: '整理机房钥匙', exeIds: [idOf('王建国')], closingTime: inDays(3) }
  const { data } = ask<{ data: { id: string } }>('李思涵', '/task/taskInfo/add', task)
  settleAll(world)
  expect(tasks(world).find(({ id }) => id === data.id)?.executorId).toBe(idOf('陈志远'))
  const { data: read } = ask<{ data: Report }>(peopleOf(world, [report.senderId])[0]!.name, '/report/detail', {
    id: report.id,
  })
  expect(read).toMatchObject({ status: 0, checker: { name: '陈志远' } })
})

test('points for what was handed in before its maker left are his; what isn’t good enough yet is his successor’s', () => {
  const { world, ask, dismiss } = companyOf('handed in')
  const [MAKER, JUDGE, HEAD] = ['李思涵', '王建国', '陈志远'] as const
  // Takes a task up to the point where only the judge's decision is missing. It has to be received
  // before it is completed, both by the maker.
  const handIn = (title: string) => {
    const task = { title, score: '5', exeIds: [idOf(MAKER)], closingTime: inDays(3) }
    const { id } = ask<{ data: { id: string } }>(JUDGE, '/task/taskInfo/add', task).data
    for (const path of ['receive', 'complete']) ask(MAKER, `/task/taskInfo/${path}`, { id, reason: '已完成' })
    return id
  }
  // Both are handed in before the dismissal, as the maker can do nothing more afterwards.
  const [good, poor] = [handIn('核对库存'), handIn('盘点工具')]
  const project = projectOf(world, 'project-1')!
  // Sets the project's state directly instead of going through its steps, with the maker as its
  // leader when he goes.
  Object.assign(project, { status: 3, creatorId: idOf(HEAD), leaderIds: [idOf(MAKER)] })
  dismiss(MAKER)
  const judge = (path: string, id: string) =>
    ask(JUDGE, `/task/taskInfo/${path}`, { id, score: '5', judgeId: 'level-2', reason: '已核对' })
  judge('auditComplete', good)
  const standardList = [{ id: 'standard-3', score: '4' }]
  ask(HEAD, '/project/judge', { id: project.id, reason: '', standardList })
  const since = pointsOf(world, { from: dayOf(Date.now()) }).filter(({ recordId }) =>
    [good, project.id].includes(recordId),
  )
  // The order counts: the project's 4 points are expected before the task's 5, although the task
  // was judged first.
  expect(since.map(({ userId, score }) => [userId, score])).toEqual([4, 5].map((score) => [idOf(MAKER), score]))
  // Overruling makes the task open work again, still in the leaver's name, and settleAll then
  // passes it to his superior, who is also the judge.
  judge('overrule', poor)
  settleAll(world)
  expect(tasks(world).find(({ id }) => id === poor)?.executorId).toBe(idOf(JUDGE))
})
