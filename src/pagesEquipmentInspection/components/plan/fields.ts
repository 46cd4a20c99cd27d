// What the page of a plan shows of it, each with the way to its editor.
import type { InspectionPerson, InspectionPlan } from '@/api/equipmentInspection'
import type { Field, Item } from '@/common/fields'
import { timeFormatter } from '@/common/mapp/format'
import { openPage } from '@/platform/pages/stack'
import { PlanStatus } from '../../status'
import type { PlanField } from './draft'

/**
 * A plan that comes without a button list counts as one that may not be edited.
 */
export const mayEdit = ({ btnList }: InspectionPlan) => !!btnList?.some(({ name }) => name === 'edit')
export const editPlan = (planId: string, type: string) =>
  openPage('/pagesEquipmentInspection/operate/editPlan', { planId, type })

type Row = Field<InspectionPlan>
/**
 * `row` is spread last, so what a row passes wins over the label, hint, right and editor set here.
 * `type` is a `PlanField`, which ties each row to an entry of `EDITS`.
 */
const edited = (type: PlanField, label: string, hint: string, row: Partial<Row>): Row => ({
  label,
  hint,
  can: mayEdit,
  edit: ({ id }) => editPlan(id, type),
  ...row,
})
type Person = InspectionPerson | null | undefined
/**
 * Takes single persons and whole lists alike. Null, undefined and a person without an id drop out,
 * so an empty choice gives an empty list rather than a blank entry.
 */
const people = (...list: Person[]): Item<InspectionPlan>[] => list.flatMap((one) => (one?.id ? [one] : []))
/** Whom or what nobody has chosen, only those learn of who may choose. */
const unlessEmpty = (read: (plan: InspectionPlan) => unknown) => (plan: InspectionPlan) => mayEdit(plan) || !!read(plan)

export const WHAT: Row[] = [
  edited('equipment', '巡检设备', '请选择巡检设备', {
    text: ({ equipment }) => equipment,
    when: unlessEmpty(({ equipment }) => equipment),
  }),
  edited('place', '巡检地点', '请选择巡检地点', {
    // Without places the join gives an empty string.
    text: ({ placeList }) => placeList.map(({ name }) => name).join('、'),
    when: unlessEmpty(({ placeList }) => placeList.length),
  }),
]
export const WHEN: Row[] = [
  edited('cycleType', '巡检周期', '请选择巡检周期', { text: ({ cycleTimeInfo }) => cycleTimeInfo.cycleTypeStr }),
  edited('cycleTime', '巡检时间点', '请选择巡检时间点', {
    // With no times the text is false, whatever `cycleTimeStr` holds then.
    text: ({ cycleTimeInfo }) => cycleTimeInfo.cycleTime.length > 0 && cycleTimeInfo.cycleTimeStr,
  }),
  edited('sendTime', '发送时间', '请选择任务发送时间', {
    // The text the service has made is shown, not the minutes that `EDITS.sendTime` sends.
    text: ({ cycleTimeInfo }) => cycleTimeInfo.sendTimeStr,
    when: unlessEmpty(({ cycleTimeInfo }) => cycleTimeInfo.sendTimeStr),
  }),
  edited('duration', '执行时长', '请选择任务执行时长', {
    text: ({ cycleTimeInfo }) => cycleTimeInfo.durationStr,
    when: unlessEmpty(({ cycleTimeInfo }) => cycleTimeInfo.durationStr),
  }),
]
/**
 * Executor and superintendent carry no `when`, unlike the row for `ccUser`, which is kept from
 * those who may not edit while its list is empty.
 */
export const WHO: Row[] = [
  edited('executor', '巡检人', '请选择巡检人', { items: ({ executor }) => people(executor) }),
  edited('superintendent', '责任人', '请选择责任人', { items: ({ superintendent }) => people(superintendent) }),
  edited('auditor', '审核人', '请选择审核人', {
    items: ({ auditor }) => people(auditor),
    // Text and items exclude each other: with an auditor the text is false and `people` gives one
    // entry, without one the text stands and the items are empty.
    text: ({ auditor }) => !auditor?.id && '请选择审核人', // also for those who may not choose
  }),
  edited('ccUser', '参与人', '请选择参与人', {
    items: ({ ccUserList }) => people(...ccUserList),
    when: unlessEmpty(({ ccUserList }) => ccUserList.length),
  }),
]
/**
 * These rows are built without `edited`, so they have neither a right nor an editor. Any status
 * but running reads as stopped, and a missing count shows as 0.
 */
export const STATE: Row[] = [
  { label: '状态', text: ({ status }) => (status === PlanStatus.running ? '启用中' : '已停用') },
  { label: '执行次数', text: ({ inspectionTimes }) => String(inspectionTimes ?? 0) },
  { label: '创建时间', text: ({ addTime }) => timeFormatter(addTime ?? '') },
]
