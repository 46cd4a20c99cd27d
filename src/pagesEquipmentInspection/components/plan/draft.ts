// A plan as it is filled in: whole when it is new, later one field at a time.
import type { InspectionPerson, InspectionPlan, PlanCheckItem } from '@/api/equipmentInspection'
import type { MemberPick } from '@/common/ask'
import { isSet } from '@/common/task/people'
import { guid } from '@/service/ids'

interface Named {
  id: string
  name: string
}
/** Days, hours and minutes, as typed. They are one value: those of two people must not be mixed. */
export type Span = (number | '')[]
export interface PlanDraft {
  title: string
  items: (PlanCheckItem & { mustSubmitContent: boolean })[]
  /** 0 until it is chosen. */
  cycleType: number
  /** Of each cycle, as `<choose-days>` has them: they stay while the user looks at another. */
  days: Record<number, string[]>
  /** HH:mm */
  times: Named[]
  lead: Span
  duration: Span
  /** One, or none. */
  equipment: Named[]
  places: Named[]
  executor: MemberPick[]
  superintendent: MemberPick[]
  auditor: MemberPick[]
  ccUser: MemberPick[]
}

/** Without an id until the service has given it one. */
export const newItem = () => ({ id: '', name: '', mustSubmitContent: false })
export const newDraft = (): PlanDraft => ({
  title: '',
  items: [newItem()],
  cycleType: 0,
  days: { 2: [], 3: [], 4: [] },
  times: [],
  lead: [0, 1, 0],
  duration: [0, 0, 0],
  equipment: [],
  places: [],
  executor: [],
  superintendent: [],
  auditor: [],
  ccUser: [],
})

export const timeOf = (parts: (string | number)[]) => {
  const name = parts.map((part) => String(part).padStart(2, '0')).join(':')
  return { id: name, name }
}
const picked = (person?: InspectionPerson | null): MemberPick[] =>
  person?.id ? [{ id: person.id, name: person.name, img: person.headImg }] : []

export function draftOf(plan: InspectionPlan): PlanDraft {
  const { cycleType = 0, cycleDay, cycleTime, day = '', hour = '', minute = '', ...more } = plan.cycleTimeInfo
  const { durationDay = '', durationHour = '', durationMinute = '' } = more
  const days = (cycleDay ?? []).map((one) => [one].flat().join('_'))
  return {
    title: plan.title,
    items: plan.checkItemList.map((item) => ({ ...item, mustSubmitContent: !!item.mustSubmitContent })),
    cycleType,
    days: { ...newDraft().days, ...(cycleType > 1 && { [cycleType]: days }) }, // a daily plan has none
    times: cycleTime.map(timeOf),
    lead: [day, hour, minute],
    duration: [durationDay, durationHour, durationMinute],
    equipment: isSet(plan.equipmentId) ? [{ id: plan.equipmentId, name: plan.equipment ?? '' }] : [],
    places: plan.placeList.map(({ id, name }) => ({ id, name })),
    executor: picked(plan.executor),
    superintendent: picked(plan.superintendent),
    auditor: picked(plan.auditor),
    ccUser: plan.ccUserList.flatMap(picked),
  }
}

export const minutesOf = (span: Span) => {
  const [day = 0, hour = 0, minute = 0] = span.map((part) => Math.trunc(Number(part)))
  return 1440 * day + 60 * hour + minute
}
const idOf = ([person]: MemberPick[]) => person?.id ?? ''
const timesOf = ({ times }: PlanDraft) => times.map(({ name }) => name.split(':') as [string, string])
/** The service wants dates of the year as [3,15]. */
const daysOf = ({ cycleType, days }: PlanDraft) =>
  days[cycleType]?.map((day) => (day.includes('_') ? `[${day.replace('_', ',')}]` : day))

export const hasDays = ({ cycleType, days }: PlanDraft) => cycleType < 2 || !!days[cycleType]?.length

export function creationOf(draft: PlanDraft) {
  const { title, items, cycleType, lead, executor, superintendent } = draft
  return {
    title,
    checkItems: items.map(({ name, mustSubmitContent }) => ({ name, mustSubmitContent })),
    cycleType,
    sendTime: minutesOf(lead),
    executorId: idOf(executor),
    superintendentId: idOf(superintendent),
    cycleTime: timesOf(draft),
    CycleDay: daysOf(draft),
  }
}

/** What speaks against the check items of a new plan. */
export const faultOfItems = ({ items }: PlanDraft) =>
  !items.length ? '请至少添加一个检查项！' : !items.every(({ name }) => name) && '检查项内容不能为空！'

/** The fields that are edited one by one: the page's title, and what is sent. */
export const EDITS = {
  title: ['编辑自动化名称', ({ title }) => title],
  checkItem: ['编辑检查项', ({ items }) => JSON.stringify(items.map((item) => ({ ...item, id: item.id || guid })))],
  cycleType: ['编辑巡检周期', (draft) => JSON.stringify({ cycleType: draft.cycleType, cycleDay: daysOf(draft) })],
  cycleTime: ['编辑巡检时间', (draft) => JSON.stringify(timesOf(draft))],
  equipment: ['编辑巡检设备', ({ equipment: [one] }) => one?.id ?? guid],
  place: ['编辑巡检地点', ({ places }) => JSON.stringify(places.map(({ id }) => id))],
  sendTime: ['编辑发送时间', ({ lead }) => minutesOf(lead)],
  duration: ['编辑执行时长', ({ duration }) => minutesOf(duration)],
  executor: ['编辑巡检人', ({ executor }) => idOf(executor)],
  superintendent: ['编辑责任人', ({ superintendent }) => idOf(superintendent)],
  auditor: ['编辑审核人', ({ auditor }) => idOf(auditor)],
  ccUser: ['编辑参与人', ({ ccUser }) => JSON.stringify(ccUser.map(({ id }) => id))],
} satisfies Record<string, [title: string, value: (draft: PlanDraft) => string | number]>
export type PlanField = keyof typeof EDITS
export const isField = (type: string): type is PlanField => type in EDITS
