// The company's work reports. Lists, counts, pending work, messages, statistics and points all come from these.
import type { CustomField } from '../../src/api/customField'
import { choose } from '../chance'
import { departments, idOf, people } from '../company'
import { pastPoints } from '../pointsPast'
import { DAY, dayOf, HOUR } from '../time'
import { records } from '../world'
import { gradeOf } from './grades'
import { reviewersOf, sampleTemplates, titleOf } from './templates'

export interface Report {
  id: string
  /** As people quote it. */
  serialNum: string
  templateId: string
  /** 1 daily, 2 weekly, 3 monthly. */
  reportType: number
  title: string
  senderId: string
  reviewerIds: string[]
  ccIds: string[]
  /** 0 sent, 1 appraised, 2 confirmed, -1 appealed against. */
  status: -1 | 0 | 1 | 2
  createdAt: number
  /** The appraisal: when and by whom, its points and its words. */
  checkedAt: number
  checkerId: string
  score: number
  judgement: string
  standards: { id: string; score: number }[]
  notifiedIds: string[]
  confirmedAt: number
  /** Why the sender has appealed, also when that is settled. */
  appeal: string
  /** The template's own questions, answered. */
  items: CustomField[]
  /** Without them the report tells of what its sender has finished on that day. */
  taskIds?: { done: string[]; checked: string[]; planned: string[] }
}

type Written = Pick<Report, 'id' | 'reportType' | 'senderId' | 'createdAt'> & Partial<Report>
export const newReport = (given: Written): Report => ({
  serialNum: `HB${dayOf(given.createdAt).replaceAll('-', '')}${String(Math.floor(given.createdAt / 60000) % 10000).padStart(4, '0')}`,
  templateId: '',
  title: titleOf(given.reportType, given.createdAt),
  reviewerIds: [],
  ccIds: [],
  status: 0,
  checkedAt: 0,
  checkerId: '',
  score: 0,
  judgement: '',
  standards: [],
  notifiedIds: [],
  confirmedAt: 0,
  appeal: '',
  items: [],
  ...given,
})

/** A sample of somebody's, from the company's template; `answers` in the order of its questions. */
function sample(given: Written, answers: string[]): Report {
  const { id: templateId, items } = sampleTemplates[given.reportType - 1]!
  const sender = people.find(({ id }) => id === given.senderId)!
  const reviewerIds = given.reviewerIds ?? reviewersOf({ departments, people }, sender, given.reportType)
  return newReport({
    templateId,
    reviewerIds,
    checkerId: given.checkedAt ? reviewerIds[0] : '',
    items: structuredClone(items).map((item, at) => ({ ...item, value: answers[at] ?? '' })),
    ...given,
  })
}

const ME = '陈志远'
const JUDGEMENT = '**按计划完成**了三个重点事项，数据翔实。\n\n- 客户回访及时\n- 下次请把客户反馈也写进汇报'
const ANSWERS: Record<number, string[]> = {
  1: ['客户演示已完成，对方要求补充三年的维护报价。\n合同评审改到周四上午。', '需要财务部协助核对报价。', '0'],
  2: ['二期试点按期上线', '试点仓库的设备已全部调试完毕。', '4', '1', '[0,3]', '[]', '1280.50'],
  3: ['本月签约额完成计划的 108%，回款仍慢于计划。', '两名新同事已独立负责区域。'],
}
/** Hours since it was sent, and since it was appraised. */
type Sample = [id: string, sender: string, type: number, sent: number, checked: number, more?: Partial<Report>]
/** Every state, for the first user as reviewer and as author; only others are asked to confirm an appraisal. */
const SAMPLES: Sample[] = [
  [
    'report-sent-reviewer',
    '李思涵',
    1,
    1,
    0,
    {
      reviewerIds: [idOf(ME)],
      taskIds: {
        done: ['task-running-creator', 'task-inReview-creator'],
        checked: ['task-2'],
        planned: ['task-toConfirm-creator'],
      },
    },
  ],
  ['report-sent-reviewer-weekly', '林晓雯', 2, 5, 0],
  ['report-sent-reviewer-monthly', '董明哲', 3, 26, 0],
  ['report-appealed-reviewer', '邓超', 1, 30, 20, { status: -1, score: 1, appeal: '漏算了周五拜访的两家客户。' }],
  ['report-appraised-reviewer', '周启明', 1, 20, 3, { status: 1, score: 5, judgement: JUDGEMENT }],
  ['report-confirmed-reviewer', '周启明', 2, 170, 160, { status: 2, score: 3, judgement: JUDGEMENT }],
  ['report-sent-sender', ME, 1, 3, 0, { ccIds: [idOf('林晓雯')] }],
  ['report-appealed-sender', ME, 2, 60, 40, { status: -1, score: 2, appeal: '战略客户的签约在周六完成，未计入本周。' }],
  ['report-copied', '谢雨欣', 1, 4, 0, { reviewerIds: [idOf('王建国')], ccIds: [idOf(ME)] }],
]
const samples = () =>
  structuredClone(SAMPLES).map(([id, sender, reportType, sent, checked, more]) => {
    const createdAt = Date.now() - sent * HOUR
    const checkedAt = checked && Date.now() - checked * HOUR
    const confirmedAt = more?.status === 2 ? checkedAt + HOUR : 0
    const given = { id, reportType, senderId: idOf(sender), createdAt, checkedAt, confirmedAt, ...more }
    return sample(given, ANSWERS[reportType]!)
  })

const NOTES = [
  '按计划完成当天的任务。',
  '完成例行检查，没有发现异常。',
  '处理了两起客户反馈，均已回复。',
  '整理资料并归档。',
]
/** The daily reports behind the points of the past. */
const makePast = () =>
  pastPoints()
    .filter(({ kind }) => kind === 'report')
    .map(({ recordId: id, userId: senderId, time: createdAt, score }, at) => {
      const times = { createdAt, checkedAt: createdAt + HOUR, confirmedAt: createdAt + DAY / 2 }
      const appeal = at % 40 ? '' : '当天的临时任务没有计入。'
      const judged = { status: 2, score, judgement: gradeOf(score).name, appeal } as const
      return Object.freeze(sample({ id, reportType: 1, senderId, ...times, ...judged }, [choose(NOTES, at)]))
    })
let past: Readonly<Report>[] | undefined

/** Latest first. What is confirmed changes no more: all worlds share the past. */
export const reports = records('reports', (): Report[] => {
  past ??= makePast()
  return [...samples(), ...past].sort((one, other) => other.createdAt - one.createdAt)
})
