// The outlines of interviews, changed one small step at a time.
import { area, type Call, find, ok, type PageAsked, page, remove, stop } from '../answer'
import { mayManage, mayPlan } from '../interviews/interviews'
import {
  covers,
  outlineDetail,
  outlineOf,
  outlineRow,
  outlines,
  questionsOf,
  sectionOf,
  takeOut,
} from '../interviews/outlines'
import type { Question, StoredOutline } from '../interviews/record'
import { departmentOf } from '../people'

/**
 * Either gives true or ends the call through `stop`, so callers need not look at the result.
 */
const managed = ({ world, me }: Call) => mayManage(world, me) || stop('您没有管理面谈大纲的权限')

interface OfOutline {
  outlineId: string
  sectionId?: string
  questionId?: string
}
/** Changes an outline, and answers all of it. */
const step =
  <Given extends OfOutline>(change: (outline: StoredOutline, given: Given) => unknown, msg: string) =>
  (given: Given, call: Call) => {
    // The order matters: the right is checked before the outline is looked up, and the time is set
    // only after the change. A change that ends in `stop` therefore leaves `updatedAt` as it was.
    managed(call)
    const outline = outlineOf(call.world, given.outlineId)
    change(outline, given)
    outline.updatedAt = Date.now()
    return ok(outlineDetail(call.world, outline), msg)
  }

interface Basics {
  id?: string
  name: string
  remark?: string
  scopeDepartmentIds?: string[]
  status: string
  reflectionEnabled: string
  reflectionTemplate?: string
}
/**
 * Creates an outline when no id is sent, and otherwise overwrites the basics of the one with that
 * id. Its sections and questions are not touched here.
 */
function saveBasic({ id, name, remark = '', scopeDepartmentIds = [], ...given }: Basics, call: Call) {
  managed(call)
  const { world } = call
  // Gathered completely before anything is stored, so an empty name ends the call with the list
  // unchanged. Departments that cannot be found are dropped silently, and any status other than
  // '1' is stored as 0.
  const basics = {
    name: name.trim() || stop('请输入大纲名称'),
    remark,
    departmentIds: scopeDepartmentIds.filter((one) => departmentOf(world, one)),
    status: given.status === '1' ? (1 as const) : (0 as const),
    reflectionEnabled: given.reflectionEnabled === 'true',
    reflectionTemplate: given.reflectionTemplate ?? '',
    updatedAt: Date.now(),
  }
  // The outline itself is left out of the comparison, so saving it under its own name works. For a
  // new one the id is undefined and every outline is compared.
  if (outlines(world).some((one) => one.name === basics.name && one.id !== id)) stop('已有同名的面谈大纲')
  // Put at the front of the list, which the next line relies on: it takes the first entry as the
  // outline just made.
  if (!id) outlines(world).unshift({ ...basics, id: crypto.randomUUID(), items: [] })
  const outline = id ? Object.assign(outlineOf(world, id), basics) : outlines(world)[0]!
  return ok(outlineDetail(world, outline), '保存成功')
}

/**
 * With a section id only the name changes, and the questions in the section stay. Without one an
 * empty section is added at the end of the outline.
 */
function saveSection(outline: StoredOutline, { sectionId, name }: OfOutline & { name: string }) {
  if (!name.trim()) stop('请输入分组名称')
  if (sectionId) {
    sectionOf(outline, sectionId).name = name.trim()
    return
  }
  // The item and the section inside it share one id. Deleting and sorting go by the item's id
  // while requests send the section's, so the two must stay equal.
  const id = crypto.randomUUID()
  outline.items.push({ type: 'section', id, section: { id, name: name.trim(), questions: [] } })
}

type Asked = OfOutline & { title: string; questionType: string; isRequired: string; extJson?: string }
/**
 * Changes a question when its id is sent, wherever it lies, and otherwise adds a new one through
 * `put`.
 */
function saveQuestion(outline: StoredOutline, { sectionId, questionId, ...given }: Asked) {
  const title = given.title.trim() || stop('请输入问题内容')
  const { extJson = '' } = given
  const asked = { title, questionType: Number(given.questionType), isRequired: given.isRequired === 'true', extJson }
  // Assigning keeps the question's id and its place. A section id sent along has no effect on a
  // known question; only `move` changes where it lies.
  if (questionId) Object.assign(find(questionsOf(outline), questionId, '问题不存在或已被删除'), asked)
  else put(outline, { id: crypto.randomUUID(), ...asked }, sectionId)
}
/** At the end of a section, or of the outline. */
function put(outline: StoredOutline, question: Question, sectionId?: string) {
  // Questions in a section are stored bare, while those directly in the outline are wrapped in an
  // item that carries their id and type.
  if (sectionId) sectionOf(outline, sectionId).questions.push(question)
  else outline.items.push({ type: 'question', id: question.id, question })
}
function move(outline: StoredOutline, { questionId = '', targetSectionId }: OfOutline & { targetSectionId: string }) {
  if (targetSectionId) sectionOf(outline, targetSectionId) // or it would be taken out for nothing
  // The argument is worked out first, so the question has left its old place before it is added.
  // Moving it within its own section thus puts it at the end, and an empty target puts it at the
  // end of the outline.
  put(outline, takeOut(outline, questionId), targetSectionId)
}
/** What a colleague has added meanwhile comes last. */
function sort(outline: StoredOutline, { contentItems = [] }: OfOutline & { contentItems?: { id: string }[] }) {
  // Only the outline's top level is ordered here: sections and the questions outside them. The
  // order inside a section stays.
  const order = contentItems.map(({ id }) => id)
  // With the order b, a sent for the items a, b, c, the places are 1, 0 and 2, which gives b, a,
  // c. Several unknown items share the last place and keep their order, as the sort is stable.
  const placeOf = ({ id }: { id: string }) => (order.includes(id) ? order.indexOf(id) : order.length)
  outline.items = outline.items.toSorted((one, other) => placeOf(one) - placeOf(other))
}

export default area({
  '/employeeInterview/outline/list': (
    { search = '', intervieweeId, ...asked }: PageAsked & { search?: string; intervieweeId?: string },
    { world, me },
  ) => {
    // Reading the list takes the right to plan interviews, not the one to manage outlines that the
    // other paths ask for.
    if (!mayPlan(world, me)) stop('您没有查看面谈大纲的权限')
    // Without an interviewee, or with an id that nobody has, this is undefined and the filter
    // below leaves out the test by person.
    const person = world.people.find(({ id }) => id === intervieweeId)
    const fits = outlines(world).filter(
      (one) => one.name.includes(search.trim()) && (!person || covers(world, one, person)),
    )
    return page(fits, asked, (one) => outlineRow(world, one))
  },
  '/employeeInterview/outline/detail': ({ id }: { id: string }, call) => {
    managed(call)
    return ok(outlineDetail(call.world, outlineOf(call.world, id)))
  },
  '/employeeInterview/outline/saveBasic': saveBasic,
  '/employeeInterview/outline/delete': ({ id }: { id: string }, call) => {
    managed(call)
    // Looks the outline up first, since `remove` is given the stored object and not its id.
    remove(outlines(call.world), outlineOf(call.world, id))
    return ok(null, '删除成功')
  },
  '/employeeInterview/outline/saveSection': step(saveSection, '分组已保存'),
  '/employeeInterview/outline/deleteSection': step((outline, { sectionId = '' }: OfOutline) => {
    sectionOf(outline, sectionId)
    // The section's questions lie inside its item, so they go with it.
    outline.items = outline.items.filter(({ id }) => id !== sectionId)
  }, '分组已删除'),
  '/employeeInterview/outline/saveQuestion': step(saveQuestion, '问题已保存'),
  '/employeeInterview/outline/deleteQuestion': step(
    (outline, { questionId = '' }: OfOutline) => takeOut(outline, questionId),
    '问题已删除',
  ),
  '/employeeInterview/outline/moveQuestion': step(move, '移动成功'),
  '/employeeInterview/outline/saveContentOrder': step(sort, '排序已保存'),
})
