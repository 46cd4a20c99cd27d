// What a project's tasks come to, in figures.
import { getCountSta, getMinusSta, getPlusSta, getUserTaskSta, type ProjectAsked } from '@/api/projectStatistics'
import { asking } from '@/common/figures'
import { type ChartOptions, type ChartSeries, figure } from '@/components/quor/chart/options'
import { type Drawing, daily, figureTable, ring, ringOrEmpty } from '@/components/quor/figures/table'
import { answerOf, type Envelope } from '@/service/request'

/** `offline`: what stands there without network. */
const asked = <Answer>(ask: (query: ProjectAsked) => Promise<Envelope<Answer>>, offline: string) =>
  asking(
    (query: ProjectAsked) => answerOf(ask(query), offline),
    (query: ProjectAsked) => query,
  )
/**
 * Joined by place: values beyond the last name are dropped.
 */
const named = (names: string[], values: number[]) => names.map((name, at) => ({ name, value: figure(values[at]) }))

/** A ring of what is open and what is done, around the whole. */
const halves = (names: string[], [all = 0, ...parts]: number[], name: string, unit: string): Drawing[] => {
  // The first number is the whole and the rest are its parts, in the order of `names`: [10, 4, 6]
  // gives shares of 4 and 6 around a 10. A part that isn't there counts as 0.
  const shares = names.map((name, at) => ({ name, count: parts[at] ?? 0 }))
  // From 1000 on the figure is set smaller, as it has to fit inside the ring.
  const title = { name: figure(all), fontSize: all < 1000 ? 32 : 24, color: '#04ddd5' }
  return [{ chart: ring(shares, unit, { title, subtitle: { name, fontSize: 12, color: '#333333' } }) }]
}
const slices = (list: { name: string; value: number }[], unit: string): Drawing[] => [
  ringOrEmpty(
    list.map(({ name, value: count }) => ({ name: name || '-', count })),
    '暂无数据',
    unit,
  ),
]
const gauge = (rate: number, name: string): Drawing[] => {
  // The rate is a fraction, rounded for the text alone: 0.456 reads 46%, while the arc is drawn to
  // 0.456.
  const title = { name: `${Math.round(100 * rate)}%`, fontSize: 32, color: '#04ddd5' }
  const options = { open: true, height: 160, ringWidth: 10, title, subtitle: { name, fontSize: 14, color: '#333333' } }
  return [{ chart: { type: 'arcbar', series: [{ name, data: rate }], options } }]
}
/** Room above the highest point. */
const lines = (days: string[], series: (ChartSeries & { data: number[] })[], more: ChartOptions = {}) =>
  daily(days, series, {
    max: 1.2 * Math.max(1, ...series.flatMap(({ data }) => data)),
    tofix: 1,
    dataLabel: false,
    fromEnd: false,
    ...more,
  })

/**
 * The cells under these heads are filled in by place, so a column moved here must move in the rows
 * of '成员分析' too.
 */
const COLUMNS = ['成员', '项目任务总数', '已完成', '未完成', '已超期', '已获得贡献点']

/**
 * `of` names the source whose answer `show` is given, so several figures can be drawn from one
 * kind of answer. Each source has its own text for a lost network.
 */
export const FIGURES = figureTable(
  {
    count: asked(getCountSta, '任务贡献统计加载失败'),
    minus: asked(getMinusSta, '燃尽图加载失败'),
    plus: asked(getPlusSta, '燃起图加载失败'),
    members: asked(getUserTaskSta, '成员任务统计加载失败'),
  },
  [
    {
      of: 'count',
      title: '任务数量统计',
      // Relies on the order in which the numbers come: all, open, done.
      show: ({ count }) => [{ counts: named(['任务总数', '未完成数量', '已完成数量'], count) }],
    },
    {
      of: 'count',
      title: '任务贡献统计',
      show: ({ score }) => [{ counts: named(['任务总贡献', '未获得贡献点', '已获得贡献点'], score) }],
    },
    {
      of: 'count',
      title: '项目任务数量统计',
      // Two names for three numbers: `halves` takes the first number for the middle.
      show: ({ count }) => halves(['未完成数量', '已完成数量'], count, '项目任务总数', '个'),
    },
    {
      of: 'count',
      title: '项目任务贡献统计',
      show: ({ score }) => halves(['未获得贡献点', '已获得贡献点'], score, '项目总贡献点', '点'),
    },
    { of: 'count', title: '分组任务数量统计', show: ({ groupTaskCount }) => slices(groupTaskCount, '个') },
    { of: 'count', title: '分组任务贡献统计', show: ({ groupTaskScore }) => slices(groupTaskScore, '点') },
    { of: 'count', title: '项目完成进度', show: ({ completeRate }) => gauge(completeRate, '完成进度') },
    { of: 'count', title: '贡献获得率', show: ({ scoreRate }) => gauge(scoreRate, '获得率') },
    {
      of: 'minus',
      title: '项目燃尽图',
      // `count1` is what really remains and `count` the ideal. Both lines share one scale: with a
      // highest point of 10 it ends at 12, and with nothing but zeros at 1.2, so that it still has
      // a height.
      show: ({ time, count1, count }) =>
        lines(time, [
          { name: '实际剩余', data: count1, color: '#70c1b3' },
          { name: '理想剩余', data: count, color: '#549ff6' },
        ]),
    },
    {
      of: 'plus',
      title: '项目任务新增数量统计',
      show: ({ time, count }) => lines(time, [{ name: '每日任务人效比', data: count, color: '#549ff6' }]),
    },
    {
      of: 'members',
      title: '成员任务数量比例',
      show: ({ userTaskSta }) =>
        slices(
          userTaskSta.map(({ trueName: name, count: value }) => ({ name, value })),
          '个',
        ),
    },
    {
      of: 'members',
      title: '成员贡献分布比例',
      show: ({ userTaskSta }) =>
        slices(
          userTaskSta.map(({ trueName: name, score: value }) => ({ name, value })),
          '点',
        ),
    },
    {
      of: 'members',
      title: '成员分析',
      show: ({ userTaskSta }) => [
        {
          columns: COLUMNS,
          rows: userTaskSta.map(({ trueName, count, completeCount, overtimeCount, getScore }) => {
            // What is open isn't delivered but reckoned: 12 tasks with 9 done leave 3. Overdue
            // ones have a column of their own and aren't taken off.
            return [trueName, count, completeCount, count - completeCount, overtimeCount, getScore]
          }),
        },
      ],
    },
  ],
)
