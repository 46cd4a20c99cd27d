// Dashboards, and sets of them that take turns.
import type { CarouselGroup, ScreenRecord, StandardKey } from '../../src/api/dataCenter'
import { idOf } from '../company'
import { kept, records } from '../world'

export interface Screen extends ScreenRecord {
  id: string
  /** Nobody for those that each company begins with: they can't be deleted, or nothing could ever be made. */
  creatorId: string
}
export interface Group extends CarouselGroup<string> {
  creatorId: string
}

/**
 * The place decides the type: templateType is the index plus one, so the sixth name belongs to
 * type 6, screen-6.
 */
export const TYPES = [
  '任务工作看板',
  '目标数字大屏',
  '工作进展大屏',
  '目标偏差大屏',
  '进货出货大屏',
  '战略综合大屏',
  '红绿灯数据看板',
]
/**
 * Indexed by dataType, in the same order as the list in beginOf; 2 is the month in both.
 */
export const RANGES = ['本日', '本周', '本月', '本季度', '本年']

export const NO_STANDARDS: Record<StandardKey, string[]> = {
  knowledgeShareStandardIds: [],
  innovationStandardIds: [],
  customerSatisfactionStandardIds: [],
}
/**
 * Only the strategy dashboard of a company with samples begins with these; strategyFigures picks
 * points by the innovation ones.
 */
const SAMPLE_STANDARDS: Record<StandardKey, string[]> = {
  knowledgeShareStandardIds: ['standard-7', 'standard-8', 'standard-9'],
  innovationStandardIds: ['standard-13', 'standard-14', 'standard-15'],
  customerSatisfactionStandardIds: ['standard-19', 'standard-20', 'standard-21'],
}

export const screens = kept('dashboards', ({ hasSamples }) =>
  TYPES.map((screenTemplateName, at): Screen => {
    const templateType = at + 1
    const isStrategy = templateType === 6
    // Strategy starts with the month, goods with today and the others with the week.
    // structuredClone gives each dashboard its own lists, so that changing one leaves the shared
    // constants and the other dashboards as they are.
    return {
      id: `screen-${templateType}`,
      screenTemplateName,
      departmentId: 0,
      sizeType: 1,
      dataType: isStrategy ? 2 : templateType === 5 ? 0 : 1,
      templateType,
      screenTemplateId: `platform-${templateType}`,
      additional: structuredClone(isStrategy && hasSamples ? SAMPLE_STANDARDS : NO_STANDARDS),
      creatorId: '',
    }
  }),
)
export const groups = records('dashboardSets', (): Group[] => [
  {
    id: 'screen-set-1',
    groupName: '前台大厅轮播',
    intervalValue: 30,
    intervalUnit: 0,
    items: ['screen-1', 'screen-7', 'screen-2', 'screen-4'],
    creatorId: idOf('陈志远'),
  },
])
