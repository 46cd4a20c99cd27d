/*
 * Puts together the tables of a department's points: totals, distributions and efficiency. Each
 * table pairs a question to the service with a `show` that turns the answer into blocks, and
 * `joined` makes one of them. Only the efficiency depends on the chosen kinds, which are handed in
 * as a function and so read whenever its query is built.
 */
import { getDepScoreData, type StatisticsQuery } from '@/api/statistics'
import { asking } from '@/common/figures'
import { courses, figureTable, joined } from '@/components/quor/figures/table'
import { columnsFor, metric } from './metrics'
import { inTenThousands } from './points'

/** The kinds of points that the efficiency may count. */
export const KINDS = ['基础贡献', '系统贡献', '任务贡献', '行为贡献', '其它贡献'].map((label, at) => ({
  value: at + 1,
  label,
}))

const counts = figureTable({ count: asking(getDepScoreData('scoreCounts'), metric('count')) }, [
  {
    of: 'count',
    title: '综合统计',
    // A reward of 0 or less is shown as it came; only a positive one goes through
    // `inTenThousands`.
    show: ({ total, reward, deduct }) => [
      {
        counts: [
          { name: '总贡献', value: inTenThousands(total) },
          { name: '奖励贡献', value: reward > 0 ? inTenThousands(reward) : reward, color: '#4c88ff' },
          { name: '扣除贡献', value: inTenThousands(deduct), color: '#ff5555' },
        ],
      },
    ],
  },
])

/**
 * The keys name the distributions, the values are their titles.
 */
const spreads = columnsFor(getDepScoreData('spread'), {
  executionEfficiency: '贡献执行效率',
  applySource: '贡献来源',
  applyCount: '部门奖扣次数',
  applyScoreSum: '部门奖扣贡献值',
  activePassiveCount: '主被动次数分布',
  activePassiveSum: '主被动贡献值分布',
  standardType: '行为标准分类分布',
  scoreType: '贡献类型分布',
})

/**
 * Called only when at least one kind is chosen. An empty list would make the service count every
 * kind, so for it the wrapper below answers with `NONE` and sends nothing.
 */
const askEfficiency = getDepScoreData('course')
/** The service takes no kinds at all for every kind. */
const NONE = { statusCode: 100, msg: '', data: { dateList: [], dataList: [] }, rows: [], total: 0 }

/** What a department's points say of a period; of its efficiency, only these kinds count. */
export const departmentScores = (kinds: () => number[]) =>
  joined(
    counts,
    spreads,
    figureTable(
      {
        efficiency: asking(
          async (asked) => (asked.scoreType.length ? askEfficiency(asked) : NONE),
          (query: StatisticsQuery) => ({ ...metric('efficiency')(query), scoreType: kinds() }),
        ),
      },
      [{ of: 'efficiency', title: '部门人效', show: (answer) => courses(answer, '暂无部门人效数据') }],
    ),
  )
