/*
 * Lays out a person's points for a period in titled sections fed by three requests, several
 * sections sharing one answer. The levels object passed in is shared state: the requests read the
 * open category from it, while taps and drawings write to it. A tap on a category therefore
 * changes what the next request asks for, not the answer already drawn. Lists of names and numbers
 * in the answers are paired by position.
 */
import * as statisticsApi from '@/api/statistics'
import { asking } from '@/common/figures'
import {
  type Count,
  counted,
  type Drawing,
  daily,
  figureTable,
  ring,
  ringOrEmpty,
} from '@/components/quor/figures/table'
import { inTenThousands } from './points'

/** Where the user is among the categories of standards. */
export interface Levels {
  /** The category of behaviour standards; none at the top. */
  standard: string
  /** What lies in it. */
  options: statisticsApi.StandardLevel['nameList']
  /**
   * Id and name are kept together, because the path above the ring is drawn from this entry and
   * not from the answer.
   */
  system?: { id: string; name: string }
}
/**
 * personScores writes into the object it is given, so callers need a copy of this one. Naming
 * system as undefined lets Object.assign clear it in levels already used.
 */
export const TOP: Levels = { standard: '', options: [], system: undefined }
export const STANDARDS = '行为标准类别统计'

const TOTALS = ['总贡献', '任务贡献', '汇报贡献', '基础贡献', '行为标准']
/**
 * Three totals are the least shown; a fourth appears when the list is longer than three, and the
 * fifth only when its number is not zero. So [12000, 8000, 3000, 1000, 0] gives four totals, the
 * first reading 1.20万.
 */
const totalsOf = (points: number[]): Count[] =>
  TOTALS.slice(0, points[4] ? 5 : points.length > 3 ? 4 : 3).map((name, at) => {
    return { name, value: inTenThousands(points[at] ?? 0) }
  })

type Entry = statisticsApi.StandardLevel['nameList'][0]
/**
 * A name without a count at its position counts as zero, so the result stays as long as nameList.
 */
const sharesOf = ({ nameList, countList }: statisticsApi.StandardLevel) =>
  nameList.map(({ name }, at) => ({ name, count: countList[at] ?? 0 }))
/** A tap on a category opens it. */
const categories = (
  level: statisticsApi.StandardLevel,
  empty: string,
  open: (entry: Entry) => void,
  dataLabel = true,
): Drawing =>
  level.nameList.length
    ? {
        chart: ring(sharesOf(level), '个', { dataLabel }),
        // The position indexes nameList, which works because sharesOf keeps the zero counts as
        // well. Entries of another type than CATEGORY do nothing when tapped.
        pick(at) {
          const entry = level.nameList[at]
          if (entry?.type === statisticsApi.CATEGORY) open(entry)
        },
      }
    : { empty }

/** What a person's points say of a period. */
export const personScores = (levels: Levels) =>
  figureTable(
    {
      summary: asking(statisticsApi.getScoreStaData, (query: statisticsApi.StatisticsQuery) => query),
      standard: asking(statisticsApi.getStandard, (query: statisticsApi.StatisticsQuery) => ({
        ...query,
        categoryId: levels.standard,
      })),
      system: asking(
        statisticsApi.getSystemStandard,
        ({ userId, startTime, endTime }: statisticsApi.StatisticsQuery) => ({
          userId,
          startTime,
          endTime,
          categoryId: levels.system?.id ?? 0,
        }),
      ),
    },
    [
      { of: 'summary', title: '综合统计', show: ({ countList }) => [{ counts: totalsOf(countList) }] },
      {
        of: 'summary',
        title: '贡献比例',
        show({ rateList }) {
          // A ring can only divide positive amounts, so kinds with a zero or negative score are
          // left out.
          const kinds = rateList.filter(({ score }) => score > 0)
          return [
            ringOrEmpty(
              kinds.map(({ name, score }) => ({ name, count: score })),
              '暂无贡献比例数据',
              '点',
            ),
          ]
        },
      },
      {
        of: 'summary',
        title: '贡献增减统计',
        // The first entry is the reward and the second the deduction; a missing one counts as
        // zero.
        show({ rapList: [reward, deduct] }) {
          const shares = [
            { name: '奖励贡献', count: reward?.score ?? 0 },
            { name: '扣除贡献', count: deduct?.score ?? 0 },
          ]
          // counted only decides between ring and empty text; the ring itself gets both shares.
          return [counted(shares).length ? { chart: ring(shares, '点') } : { empty: '暂无贡献增减统计数据' }]
        },
      },
      {
        of: 'standard',
        title: STANDARDS,
        show(level) {
          // Steps down by a tap and steps back by the path both come through here. The options of
          // the old category are dropped at once and filled again when the next answer is drawn.
          const go = (id: string) => Object.assign(levels, { standard: id, options: [] })
          levels.options = level.nameList
          const { routerList: path } = level
          return [...(path.length ? [{ path, go }] : []), categories(level, '暂无行为标准记录数据', ({ id }) => go(id))]
        },
      },
      {
        of: 'standard',
        title: '行为比例统计',
        show: (level) => [ringOrEmpty(sharesOf(level), '暂无行为比例统计数据')],
      },
      {
        of: 'system',
        title: '系统标准类别统计',
        show(level) {
          const go = (entry?: Entry) => {
            levels.system = entry
          }
          // The path has two steps at most: all categories and the one opened last. Any tap on it
          // calls go without an entry, which clears system, and the request then sends category 0.
          const path = levels.system && [{ id: '0', name: '全部类别' }, levels.system]
          return [...(path ? [{ path, go: () => go() }] : []), categories(level, '暂无系统标准统计数据', go, false)]
        },
      },
      {
        of: 'system',
        title: '标准比例统计',
        show(level) {
          // Nothing can be picked here, so positions need not match nameList and the counted
          // shares can go straight into the ring.
          const shares = counted(sharesOf(level))
          return [
            shares.length ? { chart: ring(shares, '个', { dataLabel: false }) } : { empty: '暂无系统标准比例统计数据' },
          ]
        },
      },
      {
        of: 'summary',
        title: '贡献人效比',
        show: ({ dateList, scoreRateList }) =>
          daily(dateList, [{ name: '每日贡献人效', data: scoreRateList, color: '#268bff' }]),
      },
      {
        of: 'summary',
        title: '各项贡献走势',
        show: ({ dateList, taskScoreList, reportScoreList, baseScoreList, applyScoreList }) =>
          daily(dateList, [
            { name: '任务贡献', data: taskScoreList, color: '#03c0c8' },
            { name: '汇报贡献', data: reportScoreList, color: '#9675ce' },
            { name: '基础贡献', data: baseScoreList, color: '#fb9678' },
            { name: '标准贡献', data: applyScoreList, color: '#4892e1' },
          ]),
      },
    ],
  )
