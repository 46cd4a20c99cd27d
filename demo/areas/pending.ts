/*
 * Tells people what work waits for them, as counts, as a paged list and as questions to confirm.
 * The list and the tiles are drawn from waitingFor, and the other counts from pendingCounts, both
 * for the caller in the current world. The questions come from what other areas share under that
 * name. Nothing is changed here.
 */
import { area, ok, page } from '../answer'
import { categoryOf, pendingCounts, waitingFor } from '../pending'
import { shared } from '../shares'

/** The tiles of areas that count nothing else, by the type of their work. */
const TILES = { 11: 'EmployeeInterview', 12: 'Performance' }

export default area(
  {
    '/user/userManage/tobeOperatedCount': (_, { world, me }) => ok(pendingCounts(world, me)),
    '/user/userManage/tobeOperatedList': (asked: Record<'category' | 'page' | 'limit', string>, { world, me }) => {
      // Category '0' stands for all of them.
      const fits = (category: number) => asked.category === '0' || String(category) === asked.category
      const wanted = waitingFor(world, me).filter((one) => fits(categoryOf(one)))
      return page(wanted, asked, ({ work }) => work)
    },
    '/user/userManage/getConfirmWork': (_, { world, me }) => {
      const questions = shared('questions').flatMap((ask) => ask(world, me))
      // The oldest question comes first. Its time serves only for this order and is taken off
      // before the answer goes out.
      return ok(questions.sort((one, other) => one.time - other.time).map(({ time, ...question }) => question))
    },
    '/task/taskInfo/getReceiveCount': (_, { world, me }) => {
      const { all, task } = pendingCounts(world, me)
      return ok({ waitCount: all, taskCount: task })
    },
  },
  {
    counts: (world, me) => {
      const all = waitingFor(world, me)
      const toJudge = all.filter(({ isReview }) => isReview).length
      // Of five pieces of work with two to judge, DSH is 2 and DQR 3. A tile without work gets -1
      // instead of 0.
      const tiles = Object.entries(TILES).map(([type, tile]) => [
        tile,
        all.filter(({ work }) => String(work.type) === type).length || -1,
      ])
      return { DQR: all.length - toJudge, DSH: toJudge, ...Object.fromEntries(tiles) }
    },
  },
)
