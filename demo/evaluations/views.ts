// Evaluations as the app shows them, with the work that speaks for them.
import type { EvaluationDetail, EvaluationRow, EvidenceKeyResult, WorkflowNode } from '../../src/api/evaluation'
import { entriesOf, plain } from '../changes'
import type { Person } from '../company'
import { departmentsOf, nameOf, portrait } from '../people'
import { progressEntries } from '../progress'
import { keyResultProgressOf, progressOf, pushedOf, tasksFor } from '../targets/progress'
import { targets } from '../targets/store'
import type { KeyResult, Target } from '../targets/target'
import { isWithin } from '../targets/views'
import type { Task } from '../tasks/task'
import { rowOf as taskRow } from '../tasks/views'
import { dayOf, textOf } from '../time'
import type { World } from '../world'
import { HEAD, judgeOf, LEADER, SELF, STATUSES, STEPS, scoresOf, statusOf, waitsFor } from './evaluation'
import type { Evaluation } from './record'
import { lastDayOf } from './samples'

/** The member's targets of these days. */
export const targetsOf = (world: World, { userId, from, to }: Evaluation) =>
  targets(world).filter((one) => one.responsibleIds.includes(userId) && isWithin(world, one, from, to))

/**
 * A period that is exactly one calendar month is named by it: 2026-05-01 to 2026-05-31 becomes
 * 2026年5月. A day more or less, and both dates are shown.
 */
export function periodLabel({ from, to }: Pick<Evaluation, 'from' | 'to'>) {
  const month = from.slice(0, 7)
  const isMonth = from === `${month}-01` && to === lastDayOf(month)
  return isMonth ? `${month.slice(0, 4)}年${Number(month.slice(5))}月` : `${from} 至 ${to}`
}

/**
 * Dividing by at least 1 makes the average of an empty list 0 instead of NaN, so a member without
 * targets shows no progress.
 */
const average = (numbers: number[]) => numbers.reduce((sum, one) => sum + one, 0) / (numbers.length || 1)
/**
 * Each target weighs the same, however many key results it has.
 */
const progressIn = (world: World, list: Target[]) => average(list.map((one) => keyResultProgressOf(world, one)))
const memberOf = ({ people }: World, { userId }: Evaluation) => people.find(({ id }) => id === userId)

/**
 * The member may be missing from the people of this world: the name is then empty and the
 * department undefined. A member without a department gets an empty one.
 */
function about(world: World, evaluation: Evaluation) {
  const person = memberOf(world, evaluation)
  return {
    userName: person?.name ?? '',
    departmentName: person && (departmentsOf(world, person)[0]?.name ?? ''),
    periodLabel: periodLabel(evaluation),
  }
}

/**
 * Both the figures and the names come from the targets that `targetsOf` finds at this moment, so a
 * row can change after the evaluation is done, while its scores stay.
 */
export function rowOf(world: World, evaluation: Evaluation): EvaluationRow {
  const own = targetsOf(world, evaluation)
  const status = statusOf(evaluation)
  return {
    ...about(world, evaluation),
    ...scoresOf(evaluation),
    evaluationId: evaluation.id,
    progress: progressIn(world, own),
    taskCount: own.flatMap(({ id }) => tasksFor(world, id)).length,
    objectiveNames: own.map(({ name }) => name).join('、'),
    status,
    statusText: STATUSES[status - 1]?.label,
  }
}

/**
 * Being skipped is asked first, because `at` also moves past steps that nobody takes, and those
 * would otherwise read as done. Status 1 covers both a step that is due and one still to come;
 * only `statusText` tells them apart, and it shows a return on the step that is due.
 */
function nodeOf(world: World, evaluation: Evaluation, me: Person, order: number): WorkflowNode {
  // Stays filled in when an evaluation is sent back, so the leader's node still shows the old
  // score and comment while a new one is awaited.
  const given = evaluation.given[order]
  const enabled = !!judgeOf(evaluation, order)
  const isDue = evaluation.at === order
  const isDone = evaluation.at > order
  return {
    order,
    name: STEPS[order - 1],
    enabled,
    status: enabled ? (isDone ? 2 : 1) : 3,
    statusText: !enabled
      ? '已跳过'
      : isDone
        ? '已完成'
        : isDue
          ? evaluation.returned
            ? '已退回'
            : '进行中'
          : '未开始',
    canOperate: isDue && waitsFor(me)(evaluation),
    operatorUserName: nameOf(world, given?.byId),
    operateTime: given && textOf(given.time),
    comment: given?.comment,
    score: given?.score ?? null,
  }
}

export function detailOf(world: World, evaluation: Evaluation, me: Person): EvaluationDetail {
  const own = targetsOf(world, evaluation)
  const person = memberOf(world, evaluation)
  // `keyResults` is left empty here; `evidenceOf` puts together the key results of a single target
  // with their tasks.
  const items = own.map((target) => ({
    itemId: target.id,
    objectiveName: target.name,
    progress: keyResultProgressOf(world, target),
    keyResultCount: target.keyResults.length,
    taskCount: tasksFor(world, target.id).length,
    hasEvidence: target.keyResults.length > 0,
    keyResults: [],
  }))
  const sum = (numbers: number[]) => numbers.reduce((total, one) => total + one, 0)
  // Together with the two other conditions of `canReturn`, this repeats what `sendBack` demands.
  // Change them together, or the page offers a step that is then refused.
  const mayJudge = waitsFor(me)(evaluation)
  // `currentNodeOrder` stops at the head's step: a finished evaluation stands at 4, but there are
  // only three nodes.
  return {
    ...about(world, evaluation),
    avatar: person && portrait(person),
    maxScore: 100,
    overview: {
      objectiveCount: items.length,
      keyResultCount: sum(items.map(({ keyResultCount }) => keyResultCount)),
      taskCount: sum(items.map(({ taskCount }) => taskCount)),
      progress: progressIn(world, own),
      finalScore: scoresOf(evaluation).finalScore,
    },
    objectives: items,
    workflow: {
      isReturned: !!evaluation.returned,
      returnReason: evaluation.returned,
      currentNodeOrder: Math.min(evaluation.at, HEAD),
      nodes: [SELF, LEADER, HEAD].map((order) => nodeOf(world, evaluation, me, order)),
    },
    permissions: {
      canReturn: mayJudge && evaluation.at === HEAD && !!judgeOf(evaluation, LEADER),
      allowAdjustScore: true,
    },
  }
}

/** What was last said of a task, or done to it. */
function latestRecordOf(world: World, { id }: Task) {
  // A progress entry goes before the log of changes, whichever is newer. The first match is taken,
  // so the list has to have the latest in front. With neither, the text is empty.
  const entry = progressEntries(world).find(({ taskId }) => taskId === id)
  return entry ? `<p>${plain(entry.contents)}</p>` : (entriesOf(world, id)[0]?.title ?? '')
}
export function evidenceOf(world: World, target: Target, me: Person): EvidenceKeyResult[] {
  // In `actualValue` the two amounts are added before the unit is attached: 40 and 10 with the
  // unit 万 read 50万. A task that names several key results appears under each of them, and one
  // that names none appears under none, though `taskCount` in `detailOf` includes it.
  const shown = (one: KeyResult) => ({
    keyResultId: one.id,
    keyResultName: one.name,
    targetValue: one.targetNum + one.unit,
    actualValue: one.completeNum + pushedOf(world, one) + one.unit,
    progress: progressOf(world, one),
    updateDate: one.updatedAt ? dayOf(one.updatedAt) : '',
    tasks: tasksFor(world, target.id)
      .filter(({ keyResultIds }) => keyResultIds.includes(one.id))
      .map((task) => ({
        taskId: task.id,
        title: task.title,
        statusText: taskRow(world, task, me).statusStr,
        deadline: task.closingTime,
        latestRecord: latestRecordOf(world, task),
      })),
  })
  return target.keyResults.map(shown)
}
