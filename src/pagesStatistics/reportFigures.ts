/*
 * Draws work reports from two requests, one for the queried period and one comparing two months.
 * The months object belongs to the caller and is read at each request and each drawing, so a
 * changed month counts from the next request on. A month such as 2026/02 is sent as the start,
 * with its last day, 2026/02/28, as the end.
 */
import * as statisticsApi from '@/api/statistics'
import { dateOf } from '@/common/date'
import { asking } from '@/common/figures'
import { daily, figureTable, ring } from '@/components/quor/figures/table'
import { guid } from '@/service/ids'
import { lastDayOf } from './periods'

type Query = statisticsApi.StatisticsQuery

/** The service insists on these, whatever is asked. */
const MONTHS = { firstYear: 2019, firstMonth: 1, secondYear: 2019, secondMonth: 2 }
/**
 * A set type means a department, otherwise the person is meant. The period request also sends both
 * ids, with guid in place of the one not asked about.
 */
const whose = ({ type, userId, depId }: Query) => ({ id: type ? depId : userId, type })

export const COMPARISON = '工作汇报对比'
/**
 * Both months share this axis of 31 days, however long they are.
 */
const DAYS = Array.from({ length: 31 }, (_, at) => String(at + 1))

/** What work reports say of a period, and of two months, YYYY/MM, side by side. */
export const reportFigures = (months: { first: string; second: string }) =>
  figureTable(
    {
      period: asking(statisticsApi.getReportStaData, (query: Query) => ({
        ...whose(query),
        startTime: query.startTime,
        endTime: query.endTime,
        userId: query.type ? guid : query.userId,
        depId: query.type ? query.depId : guid,
        ...MONTHS,
      })),
      comparison: asking(statisticsApi.getReportContrast, (query: Query) => ({
        ...whose(query),
        startTime1: months.first,
        endTime1: lastDayOf('month', dateOf(`${months.first}/01`)),
        startTime2: months.second,
        endTime2: lastDayOf('month', dateOf(`${months.second}/01`)),
      })),
    },
    [
      {
        of: 'period',
        title: '数据看板',
        show({ resultList }) {
          // The names follow the order of resultList, and a missing entry is drawn as zero.
          const series = ['总数量', '合格数量', '申诉数量'].map((name, at) => {
            return { name, data: resultList[at]?.count2 ?? 0 }
          })
          return [{ chart: { type: 'mount', series } }]
        },
      },
      {
        of: 'period',
        title: '汇报提交统计',
        show: ({ reportCount }) => [
          {
            chart: {
              type: 'column',
              categories: ['工作日成功提交', '工作日未提交', '得分申诉'],
              series: [{ name: '任务数', data: reportCount.countList, color: '#268bff' }],
            },
          },
        ],
      },
      {
        of: 'period',
        title: '汇报结果统计',
        show({ nameList, countList }) {
          // A result without a count gets zero. Emptiness is judged by the names, so results that
          // are all zero still go to the ring.
          const results = nameList.map((name, at) => ({ name, count: countList[at] ?? 0 }))
          return [results.length ? { chart: ring(results) } : { empty: '暂无汇报结果统计数据' }]
        },
      },
      {
        of: 'period',
        title: '汇报贡献统计',
        show: ({ reportXList, reportSubmitList }) =>
          daily(reportXList, [{ name: '每日贡献', data: reportSubmitList, color: '#3eb9ff' }], { itemCount: 5 }),
      },
      {
        of: 'comparison',
        title: COMPARISON,
        // The lines are named after months as it stands when drawn, since the answer's two lists
        // are used without any month of their own.
        show: ({ scoreFirst, scoreSecond }) =>
          daily(
            DAYS,
            [
              { name: months.first, data: scoreFirst },
              { name: months.second, data: scoreSecond },
            ],
            { itemCount: 5, fromEnd: false },
          ),
      },
    ],
  )
