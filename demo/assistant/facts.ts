/*
 * Answers questions about the state of things: waiting tasks, a colleague's tasks, the week's
 * points and the month's targets. Each function filters a store by what concerns the asker, turns
 * the findings into rows and returns steps, a text and blocks to show. The text carries the number
 * or says that there is nothing, and the lists then come without a table.
 */
import type { Call } from '../answer'
import type { Person } from '../company'
import { cents } from '../numbers'
import { nameOf } from '../people'
import { pointsOf, sum, thisWeek } from '../points'
import { rightsOf } from '../targets/rights'
import { targets } from '../targets/store'
import { isWithin, rowOf as targetRow } from '../targets/views'
import { concerns } from '../tasks/parts'
import { isDone, waitsFor } from '../tasks/states'
import { tasks } from '../tasks/store'
import { rowOf } from '../tasks/views'
import { DAY, dayOf, momentOf } from '../time'

/**
 * Field of a row to its heading, in the order in which the columns appear.
 */
type Columns = Record<string, string>
/**
 * Rows may hold more than the columns show: an id has no heading but goes along with its row.
 */
const table = (columns: Columns, rows: object[], displayMode = 'business-list') => ({
  type: 'table',
  table: {
    columns: Object.entries(columns).map(([key, label]) => ({ key, label })),
    rows,
    displayMode,
    total: rows.length,
  },
})
const metric = (label: string, value: number, unit: string, more: object = {}) => ({
  type: 'metric',
  metric: { label, value, unit, ...more },
})

/** The tasks that can't go on without who asks. */
export function waitingTasks({ world, me }: Call) {
  // Notes are left out, since they wait for nobody else's step.
  const found = tasks(world).filter((one) => !one.isNote && waitsFor(one, me.id))
  const rows = found.map((task) => {
    const { id, title, statusStr, closingTime, executor } = rowOf(world, task, me)
    return { id, title, status: statusStr, closingTime: closingTime || '未设置', executor: executor?.name ?? '' }
  })
  const columns = { title: '任务名称', status: '状态', closingTime: '截止时间', executor: '负责人' }
  return {
    reasoning: '用户想知道自己要处理什么。先查询任务列表，只留下下一步轮到本人的任务，再按列表给出。',
    steps: ['正在查询您的任务...'],
    text: rows.length
      ? `您现在有 **${rows.length}** 个任务等待操作，点开卡片即可处理。`
      : '您现在没有等待操作的任务，可以安心推进手上的工作。',
    blocks: rows.length ? [table(columns, rows)] : [],
  }
}

const WEEKDAYS = ['周一', '周二', '周三', '周四', '周五', '周六', '周日']
/**
 * A kind that isn't listed here counts under OTHERS, so no points get lost between the rows.
 */
const KINDS: Record<string, string> = { task: '任务', report: '汇报', behaviour: '行为标准' }
const OTHERS = '其他'

/** What a colleague still has to do, as far as who asks has to do with it. */
export function tasksOf({ world, me }: Call, { id, name }: Person) {
  // Three conditions meet: still open, done by the colleague, and of concern to the asker. The
  // text for an empty result therefore doesn't claim that the colleague has nothing to do.
  const found = tasks(world).filter(
    (one) => !one.isNote && !isDone(one) && one.executorId === id && concerns(one, me.id),
  )
  const rows = found.map((task) => {
    // This id is the task's and hides the colleague's from the parameters.
    const { id, title, statusStr, closingTime } = rowOf(world, task, me)
    return { id, title, status: statusStr, closingTime: closingTime || '未设置' }
  })
  return {
    steps: [`正在查询${name}的任务...`],
    text: rows.length
      ? `${name}有 **${rows.length}** 个与您有关的未完成任务：`
      : `没有查到${name}与您有关的未完成任务。其他任务我无权查看。`,
    blocks: rows.length ? [table({ title: '任务名称', status: '状态', closingTime: '截止时间' }, rows)] : [],
  }
}

/** The points of this week, against those of the last. */
export function contribution({ world, me }: Call) {
  const week = thisWeek()
  const own = pointsOf(world, { userId: me.id, from: week[0], to: week[6] })
  // Goes back a week from noon. From midnight, a clock change of an hour within that week could
  // end on the wrong day.
  const before = (day = '') => dayOf(momentOf(`${day} 12:00`) - 7 * DAY)
  const last = sum(pointsOf(world, { userId: me.id, from: before(week[0]), to: before(week[6]) }))
  const total = sum(own)
  const names = [...Object.values(KINDS), OTHERS]
  // Grouped by label: task falls under 任务, an unknown kind under 其他. The scores add up to the
  // total above.
  const byKind = names.map((name) => ({ name, score: sum(own.filter(({ kind }) => (KINDS[kind] ?? OTHERS) === name)) }))
  // Seven sums in the order of WEEKDAYS, which labels them by position. A day without points gives
  // an empty list to add up.
  const perDay = week.map((day) => sum(own.filter(({ time }) => dayOf(time) === day)))
  // Direction and wording both come from this one figure and so can't disagree. With 12 points
  // after 20 it is -8, which gives "down" and 比上周少 8 点.
  const change = cents(total - last)
  const trend = change > 0 ? 'up' : change < 0 ? 'down' : 'flat'
  const trendText = change ? `比上周${change > 0 ? '多' : '少'} ${Math.abs(change)} 点` : '与上周持平'
  const lines = byKind.map(({ name, score }) => `| ${name} | ${score} |`).join('\n')
  return {
    reasoning: '先取本周的贡献点明细，按来源与日期汇总，再与上周比较。',
    steps: ['正在汇总贡献明细...'],
    text: `本周您共获得 **${total}** 点贡献，${trendText}。\n\n| 来源 | 贡献点 |\n| --- | --- |\n${lines}`,
    blocks: [
      metric('本周贡献', total, '点', { trend, trendText }),
      {
        type: 'chart',
        chart: {
          chartType: 'bar',
          title: '每日贡献',
          unit: '点',
          categories: WEEKDAYS,
          series: [{ name: '贡献点', data: perDay }],
        },
      },
    ],
  }
}

/** The targets of this month in which who asks takes part. */
export function targetsNow({ world, me }: Call) {
  const today = dayOf(Date.now())
  // Ends at 31 whatever the month, a day that no month goes beyond.
  const month = [`${today.slice(0, 7)}-01`, `${today.slice(0, 7)}-31`] as const
  // Taking part is measured by the right to add a task to the target.
  const own = targets(world).filter((one) => rightsOf(world, one, me).addTask && isWithin(world, one, ...month))
  const rows = own.map((target) => {
    const { id, name, keyResultProgress, cycleStr, responsibleList } = targetRow(world, target)
    // Uses || because joining an empty list gives an empty text, which ?? would keep. The creator
    // then stands in as owner.
    const owner = (responsibleList ?? []).map((one) => one.name).join('、') || nameOf(world, target.creatorId)
    // The progress is a fraction: 0.456 is shown as 46%.
    return { objectiveId: id, name, progress: `${Math.round(keyResultProgress * 100)}%`, cycle: cycleStr, owner }
  })
  return {
    steps: ['正在查询您的目标...'],
    text: rows.length ? `本月您参与 **${rows.length}** 个目标：` : '本月您还没有参与的目标。',
    blocks: rows.length ? [table({ name: '目标名称', progress: '进度', cycle: '周期', owner: '负责人' }, rows)] : [],
  }
}
