/*
 * Lays out a person's tasks for a period in titled sections fed by five requests, which all take
 * the query unchanged. A section names its answer through `of`, so one request serves several
 * sections. The show functions keep no state and only turn an answer into charts, counts or texts.
 * Many lists in the answers carry bare numbers, so the order of the names written here has to
 * follow the order of those lists.
 */
import * as statisticsApi from '@/api/statistics'
import { asking } from '@/common/figures'
import { percentFormat } from '@/common/mapp/format'
import {
  type ChartDrawing,
  counted,
  type Drawing,
  daily,
  figureTable,
  ring,
  ringOrEmpty,
} from '@/components/quor/figures/table'

const same = (query: statisticsApi.StatisticsQuery) => query

/**
 * Categories and data are matched by position, so callers list the categories in the order of the
 * numbers they pass.
 */
const columns = (categories: string[], data: number[]): Drawing => ({
  chart: {
    type: 'column',
    categories,
    series: [{ name: '任务数', data, color: '#268bff' }],
    options: { dataLabel: false },
  },
})

interface Gauge {
  name: string
  color: string
  /** Within the gauge. */
  subtitle?: string
}
/**
 * The position ties an entry to countList and editRate of the answer, so reordering would put
 * numbers under the wrong names.
 */
const EDITS: Gauge[] = [
  { name: '修改任务标题', color: '#6ccac9' },
  { name: '修改任务内容', color: '#ff6c60' },
  { name: '修改任务检查项', color: '#57c8f2' },
  { name: '修改任务时间', color: '#827efd' },
]
/**
 * Matched by position with workRate.
 */
const WORK: Gauge[] = [
  { name: '接收任务', subtitle: '接收率', color: '#268bff' },
  { name: '转发次数', subtitle: '转发率', color: '#4798f7' },
  { name: '分解次数', subtitle: '分解率', color: '#f8b551' },
  { name: '超期审核次数', subtitle: '审核率', color: '#f8b551' },
]
/**
 * The rate is a fraction: 0.256 reads 26% in the middle and fills the arc to the same extent. A
 * subtitle needs the greater height. Count and rate fall back to zero when the answer has no
 * entry, and the caption joins name and count without a space, as in 转发次数3.
 */
const gauge = ({ name, subtitle, color }: Gauge, count = 0, rate = 0): ChartDrawing => ({
  type: 'arcbar',
  series: [{ name, data: rate }],
  options: {
    height: subtitle ? 100 : 64,
    title: { name: `${Math.round(100 * rate)}%`, color, fontSize: 14 },
    subtitle: subtitle ? { name: subtitle, color, fontSize: 14 } : undefined,
  },
  caption: name + count,
})

/** What a person's tasks say of a period. */
export const PERSON_TASKS = figureTable(
  {
    summary: asking(statisticsApi.getTaskStaDataFirst, same),
    results: asking(statisticsApi.getTaskStaDataSecond, same),
    efficiency: asking(statisticsApi.getTaskStaDataThird, same),
    kinds: asking(statisticsApi.getTaskStaDataFourth, same),
    course: asking(statisticsApi.getTaskStaDataFifth, same),
  },
  [
    {
      of: 'summary',
      title: '综合统计',
      // Waiting and paused tasks share one figure: 3 waiting and 2 paused read 5.
      show: ({ taskCount }) => [
        {
          counts: [
            { name: '总任务数量', value: taskCount.total },
            { name: '已完成', value: taskCount.complete, color: '#14c0ff' },
            { name: '进行中', value: taskCount.ing, color: '#34c724' },
            { name: '待开始及暂停', value: taskCount.awaitStart + taskCount.pause },
            { name: '挂起', value: taskCount.hang },
            { name: '已超期', value: taskCount.overdue, color: '#ff5555' },
          ],
        },
      ],
    },
    {
      of: 'summary',
      title: '任务红绿灯统计',
      // There is no empty text here; the ring is given all three lights even when their counts are
      // zero.
      show({ confidenceIndicator: { greenCount, yellowCount, redCount } }) {
        const lights = [
          { name: '绿灯', count: greenCount, color: '#27AE60' },
          { name: '黄灯', count: yellowCount, color: '#F39C12' },
          { name: '红灯', count: redCount, color: '#E74C3C' },
        ]
        return [{ chart: ring(lights, '') }]
      },
    },
    {
      of: 'results',
      title: '任务结果统计',
      show: ({ resultCount: { count, countList } }) => [
        { texts: [`任务总数${count}`] },
        columns(['提前完成的任务', '超期完成任务'], countList),
      ],
    },
    {
      of: 'kinds',
      title: '任务质量评价',
      show: ({ taskJudgeRate }) => [ringOrEmpty(taskJudgeRate, '暂无任务质量评价数据')],
    },
    {
      of: 'results',
      title: '任务完成率统计',
      show({ resultRate }) {
        // The four counts are two separate splits: how tasks were completed, then whether in time.
        // [5, 3, 6, 2] gives one ring of 5 and 3 and another of 6 and 2. Missing entries count as
        // zero.
        const [once = 0, moved = 0, inTime = 0, late = 0] = resultRate.map(({ count }) => count)
        // The second pair alone decides whether there is anything to draw.
        if (!inTime && !late) return [{ empty: '暂无无已完成任务数据' }]
        const ways = [
          { name: '一次完成任务', count: once },
          { name: '修改截止时间后完成', count: moved },
        ]
        const ends = [
          { name: '正常完成', count: inTime },
          { name: '超期完成', count: late },
        ]
        return [{ charts: [ring(ways), ring(ends)] }]
      },
    },
    {
      of: 'results',
      title: '任务修改统计',
      show: ({ editCount }) => [columns(['标题', '内容', '检查项', '时间'], editCount.countList)],
    },
    {
      of: 'results',
      title: '任务修改',
      show({ editCount: { count, countList, rate }, editRate }) {
        // Number keeps this a sum even if a count arrives as text, where + would join the digits.
        // Counts of 2, 1, 0 and 4 give 7 edits.
        const edits = countList.reduce((sum, one) => sum + Number(one), 0)
        return [
          { texts: [`任务总数：${count}`, `任务修改数：${edits}`, `修改率：${percentFormat(rate, '%')}`] },
          { charts: EDITS.map((one, at) => gauge(one, countList[at] ?? 0, editRate[at]?.rate)) },
        ]
      },
    },
    {
      of: 'efficiency',
      title: '申请修改任务原因',
      // The whole list goes into the ring; counted only tells whether there is anything to show.
      show: ({ taskApplyReason: reasons }) => [
        counted(reasons).length ? { chart: ring(reasons, '') } : { empty: '暂无申请修改任务原因数据' },
      ],
    },
    {
      of: 'efficiency',
      title: '申请修改任务原因比率',
      show({ taskApplyReason }) {
        // Unlike in the section before, the ring is built from the counted reasons alone.
        const reasons = counted(taskApplyReason)
        if (!reasons.length) return [{ empty: '暂无申请修改原因比率数据' }]
        // The series are taken out and copied with legendText set, so that the legend shows the
        // bare reason; the rest of the chart is passed on as ring made it.
        const { series, ...chart } = ring(reasons)
        return [{ chart: { ...chart, series: series.map((one) => ({ ...one, legendText: one.name })) } }]
      },
    },
    {
      of: 'efficiency',
      title: '执行效率统计',
      // The gauges follow WORK and not the answer, so all four are drawn even if workRate is
      // shorter.
      show: ({ workRate }) => [{ charts: WORK.map((one, at) => gauge(one, workRate[at]?.count, workRate[at]?.rate)) }],
    },
    {
      of: 'kinds',
      title: '任务属性统计',
      // Priorities have no names in use here; the position gives them, the first being 优先级1. The
      // two rings turn to their empty texts independently.
      show: ({ priorityRate, labelRate }) => [
        ringOrEmpty(
          priorityRate.map(({ count }, at) => ({ name: `优先级${at + 1}`, count })),
          '暂无优先级统计数据',
        ),
        ringOrEmpty(labelRate, '暂无标签统计数据'),
      ],
    },
    {
      of: 'kinds',
      title: '任务贡献统计',
      show: ({ scoreRate }) => [ringOrEmpty(scoreRate, '暂无任务贡献统计数据')],
    },
    {
      of: 'course',
      title: '任务人效比',
      show: ({ dateList, taskRateModel: { valList } }) =>
        daily(dateList, [{ name: '每日任务人效比', data: valList, color: '#3eb9ff' }]),
    },
    {
      of: 'course',
      title: '任务燃尽图',
      show: ({ dateList, receiveTaskList, completeTaskList }) =>
        daily(dateList, [
          { name: '已接收任务数量', data: receiveTaskList, color: '#ff0000' },
          { name: '已完成任务数量', data: completeTaskList, color: '#3eb9ff' },
        ]),
    },
  ],
)
