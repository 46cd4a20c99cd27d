// What reports are written from: who may use which template, and who reads what comes of it.
import { type CustomField, Kind } from '../../src/api/customField'
import { departmentIdOf, idOf, type Person } from '../company'
import { atWork, leads, superiorOf } from '../people'
import { dayNumber, dayOf, startOf, weekday } from '../time'
import { kept, type World } from '../world'

export const KINDS = ['', '日报', '周报', '月报']
const item = (id: string, type: Kind, title: string, more: Partial<CustomField> = {}): CustomField => {
  return { id, groupId: '', type, title, value: null, ...more }
}
const options = (names: string) => ({ data: names.split(' ').map((text, value) => ({ text, value })) })

export interface Template {
  id: string
  name: string
  /** 1 daily, 2 weekly, 3 monthly. */
  reportType: number
  onlySubmitChangeWork: boolean
  isMustTomorrow: boolean
  items: CustomField[]
}
export const sampleTemplates: Template[] = [
  {
    id: 'template-daily',
    name: '日报',
    reportType: 1,
    onlySubmitChangeWork: true,
    isMustTomorrow: false,
    items: [
      item('daily-1', Kind.text, '今日小结', { placeholder: '完成了什么，结果如何' }),
      item('daily-2', Kind.text, '需要的支持'),
      item('daily-3', Kind.choice, '今日状态', options('充实 正常 吃力')),
    ],
  },
  {
    id: 'template-weekly',
    name: '周报',
    reportType: 2,
    onlySubmitChangeWork: false,
    isMustTomorrow: false,
    items: [
      item('weekly-1', Kind.line, '一句话总结本周', { required: true, placeholder: '最值得一提的结果' }),
      item('weekly-2', Kind.text, '重点事项的进展'),
      item('weekly-3', Kind.number, '拜访客户数'),
      item('weekly-4', Kind.choice, '目标完成情况', options('超出预期 符合预期 低于预期')),
      item('weekly-5', Kind.choices, '协作部门', options('研发中心 产品设计部 市场部 销售部 客户服务部')),
      item('weekly-6', Kind.files, '现场照片'),
      item('weekly-7', Kind.amount, '本周费用（元）'),
      item('weekly-8', Kind.text, '给公司的建议'),
    ],
  },
  {
    id: 'template-monthly',
    name: '部门月报',
    reportType: 3,
    onlySubmitChangeWork: false,
    isMustTomorrow: true,
    items: [
      item('monthly-1', Kind.text, '本月经营情况', { required: true }),
      item('monthly-2', Kind.text, '人员与团队'),
    ],
  },
]
/** No page makes any: every company begins with them, though without what asks for departments of the demo company. */
export const templates = kept('reportTemplates', ({ hasSamples }) =>
  structuredClone(sampleTemplates).map((one) => {
    return { ...one, items: one.items.filter(({ title }) => hasSamples || title !== '协作部门') }
  }),
)

const STOREHOUSE = departmentIdOf('仓储物流部')
/** The storehouse writes daily reports alone, departments report monthly through their managers, guests not at all. */
export function usableBy(world: World, person: Person) {
  const isStorekeeper = world.hasSamples && person.departmentIds.includes(STOREHOUSE)
  const kinds = [1, ...(isStorekeeper ? [] : [2]), ...(leads(world, person) ? [3] : [])]
  return person.isExternal ? [] : templates(world).filter(({ reportType }) => kinds.includes(reportType))
}

/** Managers' monthly reports are also read by the finance and the personnel department. Who is alone has nobody yet. */
export function reviewersOf(world: Pick<World, 'people' | 'departments'>, { id }: Person, reportType: number) {
  const others = reportType === 3 ? [idOf('薛宝珍'), idOf('潘悦')] : []
  const present = atWork(world).filter((one) => one.id !== id && others.includes(one.id))
  return [...new Set([superiorOf(world, id), ...present.map((one) => one.id)])]
}

/** The title of what is written at this time. */
export function titleOf(reportType: number, time: number) {
  const day = dayNumber(time)
  const [, month, date] = dayOf(reportType === 2 ? startOf(day - weekday(day)) : time).split('-')
  return ['', `${month}月${date}日工作日报`, `${month}月${date}日当周工作周报`, `${month}月工作月报`][reportType] ?? ''
}
