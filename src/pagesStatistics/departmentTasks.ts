/*
 * Puts together the tables of a department's tasks: totals and a funnel from one set of counts,
 * then the traffic lights, the efficiency and further distributions. Unlike the points, nothing
 * here depends on a choice of the page, so the joined result is a constant. The order in `joined`
 * places the lights ahead of the efficiency, which is why the distributions come in two groups.
 */
import { getDepTaskData, type Spread } from '@/api/statistics'
import { asking } from '@/common/figures'
import { courses, figureTable, joined, stacked, wide } from '@/components/quor/figures/table'
import { columnsFor, metric } from './metrics'

const counts = figureTable({ count: asking(getDepTaskData('taskCounts'), metric('count')) }, [
  {
    of: 'count',
    title: '综合统计',
    show: ({ total, awaitStart, ing, pause, complete, overdue }) => [
      {
        counts: [
          { name: '总任务数量', value: total },
          { name: '待开始', value: awaitStart },
          { name: '进行中', value: ing, color: '#34c724' },
          { name: '暂停', value: pause },
          { name: '已完成', value: complete, color: '#14c0ff' },
          { name: '已超期', value: overdue, color: '#ff5555' },
        ],
      },
    ],
  },
  {
    of: 'count',
    title: '任务执行漏斗',
    // Layers are sorted by size and not by the course of a task: 3 new, 8 in progress and 5
    // complete give 进行中, 完成, 新增.
    show(counts) {
      const layers = [
        { name: '新增', data: counts.new },
        { name: '待开始', data: counts.awaitStart },
        { name: '进行中', data: counts.ing },
        { name: '暂停', data: counts.pause },
        { name: '挂起', data: counts.hang },
        { name: '已超期', data: counts.overdue },
        { name: '完成', data: counts.complete },
      ].sort((one, other) => other.data - one.data)
      // After sorting, the first layer is the largest; if it is 0, so are the others, and the text
      // for no data takes the place of the chart.
      return [layers[0]?.data ? { chart: { type: 'funnel', series: layers } } : { empty: '暂无任务执行漏斗数据' }]
    },
  },
])

/**
 * Two questions in one table: the single values become columns, the course over time goes to
 * `courses`.
 */
const efficiency = figureTable(
  {
    efficiency: asking(getDepTaskData('values'), metric('efficiency')),
    executionEfficiency: asking(getDepTaskData('course'), metric('executionEfficiency')),
  },
  [
    {
      of: 'efficiency',
      title: '任务效率',
      show(entries) {
        if (!entries.length) return [{ empty: '暂无任务效率数据' }]
        // Values and names come from the same entries in the same order, so each column keeps its
        // label.
        const series = [{ name: '效率', data: entries.map(({ value }) => value) }]
        const categories = entries.map(({ name }) => name)
        return [{ chart: { type: 'column', categories, series, options: wide({ legend: false }) } }]
      },
    },
    {
      of: 'executionEfficiency',
      title: '任务执行效率',
      show: (answer) => courses(answer, '暂无任务执行效率数据'),
    },
  ],
)

/**
 * Handed to `stacked` for the traffic lights alone; the other distributions do without colours of
 * their own.
 */
const LIGHTS = ['#27AE60', '#F39C12', '#E74C3C']
/**
 * Shared by both groups of distributions below, which differ in their keys and in how they are
 * drawn.
 */
const spread = getDepTaskData('spread')

/** What a department's tasks say of a period. */
export const DEPARTMENT_TASKS = joined(
  counts,
  columnsFor(spread, { confidenceIndicator: '任务红绿灯' }, (answer: Spread, empty) => stacked(answer, empty, LIGHTS)),
  efficiency,
  columnsFor(spread, {
    manageEfficiency: '管理效率',
    taskQuality: '任务质量分布',
    taskStatus: '任务状态分布',
    taskPriority: '优先级分布',
    taskSource: '任务来源分布',
    taskLabel: '任务标签分布',
  }),
)
