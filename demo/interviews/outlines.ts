// The outlines that interviews follow.
import type { FlowStep, Outline, OutlineRow } from '../../src/api/employeeInterview'
import { find, stop } from '../answer'
import type { Person } from '../company'
import { departmentOf, departmentsUnder } from '../people'
import { textOf } from '../time'
import { records, type World } from '../world'
import { outlineSamples } from './outlineSamples'
import type { StoredOutline } from './record'

/** Latest first. */
export const outlines = records('interviewOutlines', outlineSamples)
export const outlineOf = (world: World, id: unknown) => find(outlines(world), id, '大纲不存在或已被删除')

/**
 * Gives the stored sections themselves, not copies; takeOut relies on this to change their
 * questions. Questions that stand alone are left out.
 */
export const sectionsOf = ({ items }: Pick<StoredOutline, 'items'>) =>
  items.flatMap((item) => (item.type === 'section' ? [item.section] : []))
/**
 * All questions in reading order, inside sections or alone. It needs only items, so it works for
 * an interview's own copy of the outline as well.
 */
export const questionsOf = ({ items }: Pick<StoredOutline, 'items'>) =>
  items.flatMap((item) => (item.type === 'section' ? item.section.questions : [item.question]))
export const sectionOf = (outline: StoredOutline, id: string) => find(sectionsOf(outline), id, '分组不存在或已被删除')

/** Takes a question out of wherever it stands. */
export function takeOut(outline: StoredOutline, id: string) {
  const question = find(questionsOf(outline), id, '问题不存在或已被删除')
  // A question that stands alone is an item under its own id and goes here; one inside a section
  // is removed by the next line. The same question object is returned afterwards.
  outline.items = outline.items.filter((item) => item.id !== id)
  for (const section of sectionsOf(outline)) section.questions = section.questions.filter((one) => one !== question)
  return question
}

/** Whether it is for this person: an outline without departments is for all. */
export const covers = (world: World, { departmentIds }: StoredOutline, person: Person) =>
  !departmentIds.length ||
  departmentIds.flatMap((id) => departmentsUnder(world, id)).some(({ id }) => person.departmentIds.includes(id))

/**
 * Whatever follows the description is a role type, and the order of the rows gives the step ids:
 * 开始面谈 is STEP_3, with three roles.
 */
const FLOW: [name: string, description: string, ...roles: string[]][] = [
  ['发起面谈', '选择大纲、时间和参与人员', 'interviewer'],
  ['通知面谈对象', '提前告知时间、地点和面谈主题', 'interviewer'],
  ['开始面谈', '按大纲逐项沟通并记录', 'interviewer', 'record', 'observer'],
  ['提交记录', '核对必填问题后提交', 'interviewer', 'record'],
  ['确认结果', '面谈对象核对记录，有异议可驳回', 'interviewee'],
]
/**
 * Built once when the module loads and shared by every outline detail, so it must not be changed
 * through one of them.
 */
const flowSteps: FlowStep[] = FLOW.map(([name, description, ...roles], at) => ({
  id: `STEP_${at + 1}`,
  name,
  description,
  roles: roles.map((type) => ({ name: '', type })),
}))

/**
 * An id without a department stops the whole detail or row instead of leaving a gap in the names.
 */
const namesOf = (world: World, ids: string[]) => ids.map((id) => departmentOf(world, id)?.name ?? stop('部门不存在'))

/**
 * The rest spread passes on whatever is not named here, so a new field of StoredOutline shows up
 * in the detail unless it is taken out as updatedAt is. Sections appear twice, alone and among
 * contentItems, as the same objects.
 */
export const outlineDetail = (world: World, outline: StoredOutline): Outline => {
  const { departmentIds, updatedAt: _, items, ...shown } = outline
  return {
    ...shown,
    scopeDepartmentIds: departmentIds,
    scopeDepartmentNames: namesOf(world, departmentIds),
    sections: sectionsOf(outline),
    contentItems: items,
    flowSteps,
  }
}
/**
 * sectionCount leaves out questions that stand alone: 离职面谈 has three questions but no named
 * section, so it shows 0.
 */
export const outlineRow = (world: World, outline: StoredOutline): OutlineRow => ({
  id: outline.id,
  name: outline.name,
  status: outline.status,
  statusStr: outline.status ? '启用' : '停用',
  updateTime: textOf(outline.updatedAt),
  sectionCount: sectionsOf(outline).length,
  remark: outline.remark,
  scopeDepartmentNames: namesOf(world, outline.departmentIds),
})
