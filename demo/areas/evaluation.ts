// Evaluations of targets: started by administrators, scored step by step.
import type { EvaluationSummary } from '../../src/api/evaluation'
import { area, type Call, ok, type PageAsked, page, remove } from '../answer'
import type { Unfinished } from '../area'
import { tellChange } from '../changes'
import {
  DONE,
  evaluations,
  HEAD,
  involved,
  judgeOf,
  LEADER,
  SELF,
  STATUSES,
  scoresOf,
  statusOf,
  turnOf,
  waitsFor,
} from '../evaluations/evaluation'
import { generate, known, MANAGE, type Named, sendBack, submit, teamOf } from '../evaluations/moves'
import type { Evaluation } from '../evaluations/record'
import { detailOf, evidenceOf, periodLabel, rowOf } from '../evaluations/views'
import { otherWork } from '../pending'
import { atWorkSince, leads, nameOf, rightOf, staffOf } from '../people'
import { findTarget } from '../targets/store'
import type { World } from '../world'

interface Asked extends PageAsked {
  tab?: string
  periodStartDate?: string
  periodEndDate?: string
  departmentId?: string
  status?: string
  keyword?: string
}
/**
 * Each filter that is not sent lets everything through, and those that are sent must all hold. The
 * list and the summary both read from here, so they agree on what is meant.
 */
function listOf({ world, me }: Call, { tab, ...asked }: Asked) {
  const whose = new Set((tab === 'team' ? teamOf(world, me) : [me]).map(({ id }) => id))
  // Stays undefined when no department is asked for, which the filter reads as no restriction. An
  // empty set would instead find nobody.
  const staff =
    asked.departmentId && new Set(staffOf(world, asked.departmentId, atWorkSince(world)).map(({ id }) => id))
  // A period fits when it overlaps the asked one; it need not lie inside. January to March is
  // found when asking for March to April, as its end is not before the asked start and its start
  // not after the asked end.
  return evaluations(world).filter(
    (one) =>
      (tab === 'todo' ? waitsFor(me)(one) : whose.has(one.userId)) &&
      (!staff || staff.has(one.userId)) &&
      (!asked.periodStartDate || one.to >= asked.periodStartDate) &&
      (!asked.periodEndDate || one.from <= asked.periodEndDate) &&
      (!asked.status || String(statusOf(one)) === asked.status) &&
      isAbout(world, one, asked.keyword?.trim()),
  )
}
/**
 * Looks for the word in the name of the person and in those of the objectives. The row is built
 * only when there is a word, which spares the work for every evaluation in an unfiltered list.
 */
function isAbout(world: World, one: Evaluation, word = '') {
  const { userName, objectiveNames } = word ? rowOf(world, one) : {}
  return !word || `${userName}${objectiveNames}`.includes(word)
}

/**
 * The number to do counts all evaluations that wait for the caller, whatever tab and filters are
 * set. The other three figures follow the filtered list.
 */
function summary(asked: Asked, call: Call): EvaluationSummary {
  const { world, me } = call
  const all = listOf(call, asked)
  // Evaluations without a final score drop out here instead of counting as 0, but a real score of
  // 0 stays. From 80, none and 90 the average is 170 / 2 = 85; with no scores at all it is null,
  // which avoids dividing by zero.
  const scores = all.flatMap((one) => scoresOf(one).finalScore ?? [])
  return {
    todoCount: evaluations(world).filter(waitsFor(me)).length,
    completedCount: all.filter(({ at }) => at === DONE).length,
    pendingGmCount: all.filter(({ at }) => at === HEAD).length,
    teamAvgScore: scores.length ? scores.reduce((sum, one) => sum + one, 0) / scores.length : null,
  }
}

export default area(
  {
    '/objective/evaluation/init': (_, { world, me }) => {
      // The same right decides both the flag and the button's label; without it the label is
      // empty.
      const canManageEvaluation = !!rightOf(world, me, MANAGE)
      return ok({
        visibleTabs: leads(world, me) ? ['todo', 'mine', 'team'] : ['todo', 'mine'],
        filters: { statusOptions: STATUSES },
        canManageEvaluation,
        manageActions: { generate: canManageEvaluation ? '发起评价' : '' },
      })
    },
    '/objective/evaluation/list': (asked: Asked, call) =>
      page(listOf(call, asked), asked, (one) => rowOf(call.world, one)),
    '/objective/evaluation/summary': (asked: Asked, call) => ok(summary(asked, call)),
    '/objective/evaluation/detail': (sent: Named, call) => ok(detailOf(call.world, known(sent, call), call.me)),
    '/objective/evaluation/objectiveEvidence': (sent: Named & { evaluationItemId: string }, call) => {
      known(sent, call)
      return ok({ keyResults: evidenceOf(call.world, findTarget(call.world, sent.evaluationItemId), call.me) })
    },
    '/objective/evaluation/submit': submit,
    '/objective/evaluation/return': sendBack,
    '/objective/evaluation/generate': generate,
  },
  {
    // The person's own scoring is the one step not marked as a review of somebody else's work.
    pending: (world, me) =>
      evaluations(world)
        .filter(waitsFor(me))
        .map((one) =>
          otherWork(world, {
            type: 15,
            typeStr: '目标评价',
            operateId: one.id,
            fromId: one.userId,
            time: one.changedAt,
            remark: periodLabel(one),
            action: '评价',
            isReview: one.at !== SELF,
          }),
        ),
    // Finds the steps a person still has to judge, the present one or later ones. While the
    // leader's step is open, someone who judges both steps gets two entries, each handed over
    // separately; once it is past, only the head's step remains.
    unfinished: (world, { id }) =>
      evaluations(world).flatMap((one) =>
        [LEADER, HEAD]
          .filter((order) => order >= one.at && judgeOf(one, order) === id)
          .map((order): Unfinished => {
            const title = `${nameOf(world, one.userId)}${periodLabel(one)}的目标评价`
            // Replaces the judge of this step alone and copies the others, so giving away one step
            // leaves the other with whoever has it.
            const give = (to: string) => (one.judges = { ...one.judges, [order]: to })
            return { about: 'target', id: one.id, title, except: [one.userId], give }
          }),
      ),
    // What a person leaves behind of their own: unfinished evaluations about them are removed,
    // while finished ones stay as a record.
    ends(world, me) {
      // The filter makes a new array, so removing entries from the stored list inside the loop
      // does not make it skip any.
      for (const one of evaluations(world).filter(({ userId, at }) => userId === me.id && at < DONE)) {
        // Those involved are told before the evaluation leaves the list.
        tellChange({ world, me }, 'target', one.id, { to: involved(world, one) })
        remove(evaluations(world), one)
      }
    },
    // One message for each unfinished evaluation, addressed to whoever's turn it is. As it is
    // derived from the present step, it passes on to the next person with the evaluation.
    messages: (world) =>
      evaluations(world)
        .filter(({ at }) => at < DONE)
        .map((one) => ({
          about: 'target',
          id: one.id,
          to: [turnOf(one)],
          time: one.changedAt,
          text: `${nameOf(world, one.userId)}${periodLabel(one)}的目标评价需要您评分`,
          operator: 2,
        })),
  },
)
