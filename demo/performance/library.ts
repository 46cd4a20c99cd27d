// The company's indicators, by category.
import { lately } from '../time'
import { records } from '../world'

/** The category of indicators that have none. */
export const NONE = '00000000-0000-0000-0000-000000000000'

export interface Category {
  id: string
  name: string
  locked: boolean
}
/**
 * The categoryId is the id of a Category, or NONE.
 */
export interface LibraryIndicator {
  id: string
  name: string
  categoryId: string
  indicatorType: string
  weight: number
  standard: string
  remark: string
  status: 0 | 1
  updatedAt: number
}

export const categories = records<Category>('performanceCategories', () => [
  { id: 'category-1', name: '业绩指标', locked: false },
  { id: 'category-2', name: '能力指标', locked: false },
  { id: 'category-3', name: '公司价值观', locked: true },
])

/**
 * The category is the number at the end of a category's id, 0 for none. Without a status the
 * indicator gets 1.
 */
type Sample = [name: string, category: number, weight: number, standard: string, status?: 0 | 1]
const SAMPLES: Sample[] = [
  ['季度目标达成率', 1, 40, '达成率每低于目标 1 个百分点扣 2 分，超额完成可酌情加分。'],
  ['重点项目按期交付', 1, 30, '按里程碑计划交付得满分；每延期一周扣 10 分。'],
  ['工作质量与返工率', 1, 30, '返工率不高于 3% 得满分。'],
  ['专业能力', 2, 50, '能独立解决本岗位的复杂问题，并沉淀可复用的方法。'],
  ['沟通与协作', 2, 50, '主动同步进展，跨部门事项响应及时。'],
  ['客户第一', 3, 0.5, '站在客户的角度发现并解决问题。'],
  ['诚信正直', 3, 0.5, '言行一致，如实反馈结果与风险。'],
  ['培训学时', 0, 20, '每季度不少于 12 学时。', 0],
]
/**
 * Ids come from the position in SAMPLES, so a sample inserted in the middle shifts the ids after
 * it. The first becomes "indicator-1" in "category-1" with status 1; the last, with category 0 and
 * status 0, goes under NONE. Category 3 alone makes a values indicator, and its samples weigh 0.5
 * where the others have 20 to 50.
 */
export const indicators = records<LibraryIndicator>('performanceIndicators', () =>
  SAMPLES.map(([name, category, weight, standard, status = 1], at) => ({
    id: `indicator-${at + 1}`,
    name,
    categoryId: category ? `category-${category}` : NONE,
    indicatorType: category === 3 ? '价值观指标' : '定量指标',
    weight,
    standard,
    remark: '',
    status,
    updatedAt: lately(at + 2),
  })),
)
