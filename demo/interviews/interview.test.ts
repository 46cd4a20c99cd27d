/*
 * Plays interviews through the endpoints, from the outline and the plan to the invitation, the
 * start, the notes and the confirmation, and checks what each person sees, may do and is told.
 * `planned` sets up an outline with one required question and hands out helpers; the interview
 * itself begins only when a test calls `create`. Calls name the person they act for, so that name
 * decides whose rights and view are tested. Within a test the steps build on each other and cannot
 * be reordered.
 */
import { expect, test } from 'vitest'
import type { Interview, Outline } from '../../src/api/employeeInterview'
import type { ExecuteInfo } from '../../src/api/standard'
import { departmentIdOf, idOf } from '../company'
import { waitingFor } from '../pending'
import { company } from '../played'

const [MANAGER, LEADER, EMPLOYEE, RECORDER] = ['潘悦', '王建国', '李思涵', '高翔'] as const

/** 李思涵 of the front-end group is to be interviewed by 王建国, who leads the department above it. */
function planned() {
  const { world, ask, told } = company()
  const call = <T = null>(name: string, path: string, data: object = {}) =>
    ask<T>(name, `/employeeInterview/${path}`, data)
  // The empty id asks for a new outline, whose own id is read from the answer.
  const basics = { id: '', name: '沟通', remark: '', reflectionEnabled: false, reflectionTemplate: '', status: 1 }
  const scopeDepartmentIds = [departmentIdOf('研发中心')]
  const outlineId = call<Outline>(MANAGER, 'outline/saveBasic', { ...basics, scopeDepartmentIds }).data.id
  const question = { outlineId, sectionId: '', questionId: '', questionType: 1, isRequired: true, extJson: '' }
  call(MANAGER, 'outline/saveQuestion', { ...question, title: '近况如何？' })
  // The name is left empty on purpose: the first test expects it to be made up as 沟通-面谈.
  const plan = {
    outlineId,
    name: '',
    interviewerId: idOf(LEADER),
    intervieweeId: idOf(EMPLOYEE),
    recorderIds: [idOf(RECORDER)],
    interviewType: 'offline',
    planStartTime: '2027-03-01 10:00:00',
  }
  // What is passed in `more` replaces the fields of the plan above.
  const create = (more: object = {}) => call(MANAGER, 'task/create', { ...plan, ...more })
  const idsOf = (name: string) => call(name, 'task/list', { offset: 0, limit: 200 }).rows.map(({ id }) => id)
  const see = (name: string, id: string) => call<Interview>(name, 'task/detail', { id }).data
  // The names come out in the order of this array, whoever was asked first, so expected lists have
  // to follow it.
  const waits = (id: string) =>
    [MANAGER, LEADER, EMPLOYEE, RECORDER].filter((name) =>
      waitingFor(world, world.people.find((one) => one.name === name)!).some(({ work }) => work.operateId === id),
    )
  /** Which share of his people somebody has interviewed this month. */
  const share = (name: string) =>
    ask<ExecuteInfo[]>(name, '/score/systemStandard/myExecuteInfo').data.at(-1)!.itemList[0]!.progress
  return { ask, call, told, outlineId, create, idsOf, see, waits, share }
}
/**
 * An interview without content gives an empty object, so its fields can be read without a check.
 */
const contentOf = (see: Interview) => JSON.parse(see.contentJson || '{}')

test('an interview goes its whole way, and each one is asked and shown what is for him', () => {
  const { call, told, outlineId, create, idsOf, see, waits, share } = planned()
  // 100 is the code of a call that went through, 101 below that of a refused one.
  expect(create().statusCode).toBe(100)
  const id = idsOf(LEADER)[0]!
  const of = { taskId: id }
  const buttons = (name: string) => see(name, id).btnList.map((one) => one.name)
  expect(see(LEADER, id)).toMatchObject({ name: '沟通-面谈', statusStr: '待发起', canEditBasicInfo: true })
  // Until the interviewer sends the invitation, the employee does not find the interview in his
  // list.
  expect(idsOf(EMPLOYEE)).not.toContain(id)
  expect(waits(id)).toEqual([LEADER])
  expect(call(RECORDER, 'task/notify', { id }).msg).toContain('只有面谈官')

  call(LEADER, 'task/notify', { id })
  expect(told(EMPLOYEE)[0]).toContain('2027-03-01 10:00')
  expect(idsOf(EMPLOYEE)).toContain(id)
  call(LEADER, 'task/start', { id })
  expect(waits(id)).toEqual([LEADER, RECORDER])
  // Whatever becomes of the outline, the interview keeps its own.
  call(MANAGER, 'outline/delete', { id: outlineId })
  // The outline is gone by now, so the question's id can come only from the interview's snapshot.
  const [question] = JSON.parse(see(LEADER, id).outlineSnapshotJson!).contentItems
  const write = (name: string, path: string, answer: string, note = '') =>
    call(name, `task/${path}`, {
      ...of,
      contentJson: JSON.stringify({ note, answers: [{ questionId: question.id, answer }] }),
    })
  // Saving takes an empty answer to a required question; submitting, on the next line, does not.
  write(LEADER, 'saveContent', '', '有离职风险')
  expect(write(RECORDER, 'submit', '').msg).toBe('必填问题未完成：近况如何？')
  expect(write(EMPLOYEE, 'saveContent', '很好').statusCode).toBe(101)
  // Notes that are merely saved do not count towards the interviewer's share; it rises after the
  // submission below.
  expect(share(LEADER)).toBe(0)
  // The recorder sends a note of his own along with the answer. The answer is taken, but the
  // interviewer's note has to stay as it was.
  expect(write(RECORDER, 'submit', '项目顺利', '别人的笔记').statusCode).toBe(100)
  expect(contentOf(see(LEADER, id))).toMatchObject({ note: '有离职风险', answers: [{ answer: '项目顺利' }] })
  // The note is for the interviewer alone: not even the recorder or the manager who made the plan
  // gets it.
  for (const name of [RECORDER, EMPLOYEE, MANAGER]) expect(see(name, id).contentJson).not.toContain('离职风险')

  expect(share(LEADER)).toBeGreaterThan(0)
  expect(waits(id)).toEqual([EMPLOYEE])
  expect([buttons(EMPLOYEE), buttons(LEADER), buttons(RECORDER)]).toEqual([
    ['confirmPass', 'confirmReject'],
    ['back'],
    [],
  ])
  // A reason of nothing but a space counts as none.
  expect(call(EMPLOYEE, 'task/confirm', { ...of, isPass: false, reason: ' ' }).msg).toBe('请输入驳回原因')
  call(EMPLOYEE, 'task/confirm', { ...of, isPass: false, reason: '日期有误' })
  expect(see(LEADER, id)).toMatchObject({ status: 3, latestRejectReason: '日期有误' })
  call(LEADER, 'task/transfer', { ...of, newInterviewerId: idOf('赵敏'), reason: '出差' })
  // The note does not pass to the new interviewer, while the interview goes on under the same id.
  expect(contentOf(see('赵敏', id)).note).toBe('')
  write('赵敏', 'submit', '项目顺利', '接手')
  call(EMPLOYEE, 'task/confirm', { ...of, isPass: true })
  expect(see(EMPLOYEE, id)).toMatchObject({ statusStr: '已确认', btnList: [] })
  expect(waits(id)).toEqual([])
  // Once confirmed, the content is closed to the interviewer as well.
  expect(write('赵敏', 'saveContent', '改口').msg).toContain('状态已变更')
})

test.each([
  ['a second role', { observerIds: [idOf(EMPLOYEE)] }, '不能同时担任'],
  ['a department that the outline is not for', { intervieweeId: idOf('董明哲') }, '不适用于'],
  ['nobody', { interviewerId: '' }, '请选择面谈官'],
])('a plan with %s is refused', (_, more, why) => {
  // Each row of the table changes one field of a valid plan, so the refusal can have only that
  // cause.
  const { create, call, outlineId } = planned()
  expect(create(more).msg).toContain(why)
  const offered = (name: string) =>
    call(MANAGER, 'outline/list', { offset: 0, limit: 200, intervieweeId: idOf(name) }).rows.map(({ id }) => id)
  // The choice of outlines follows the same rule as the refusal: only somebody of the outline's
  // department is offered it.
  expect([offered(EMPLOYEE).includes(outlineId), offered('董明哲').includes(outlineId)]).toEqual([true, false])
})

test('whoever has been invited hears of another time, a new place in it, and the start', () => {
  const { call, told, create, idsOf } = planned()
  create()
  const taskId = idsOf(LEADER)[0]!
  const basics = { taskId, intervieweeId: idOf(EMPLOYEE), interviewType: 'offline' }
  const change = (planStartTime: string, more = {}) =>
    call(LEADER, 'task/updateBasic', { ...basics, planStartTime, ...more })
  // Counted instead of expecting none, as the employee may have other messages.
  const before = told(EMPLOYEE).length
  change('2027-03-02 10:00')
  expect(told(RECORDER)[0]).toContain('改于2027-03-02 10:00')
  expect(told(EMPLOYEE)).toHaveLength(before) // not invited yet
  call(LEADER, 'task/notify', { id: taskId })
  // The time stays the same here, so the new place alone has to bring about the message.
  change('2027-03-02 10:00', { location: '3 楼' })
  expect(told(EMPLOYEE)[0]).toContain('改于2027-03-02 10:00在3 楼')
  // Somebody who takes the interviewee's place after the invitation is invited himself and not
  // told of a change.
  change('2027-03-02 10:00', { location: '3 楼', intervieweeId: idOf('张伟') })
  expect(told('张伟')[0]).toContain('邀请您于2027-03-02 10:00在3 楼')
  call(LEADER, 'task/start', { id: taskId })
  for (const name of ['张伟', RECORDER]) expect(told(name)[0]).toContain('开始了面谈')
})

test('a new order of an outline holds, whatever a colleague has added or deleted meanwhile', () => {
  const { call, outlineId } = planned()
  const add = (name: string) => call<Outline>(MANAGER, 'outline/saveSection', { outlineId, sectionId: '', name }).data
  // Each call returns the whole outline, so the last one holds the question and both sections in
  // their order.
  const [question, one, other] = [add('一'), add('二')].at(-1)!.contentItems!
  add('三')
  call(MANAGER, 'outline/deleteSection', { outlineId, sectionId: one!.id })
  // By now this order is out of date both ways: it names section 一, which was deleted, and lacks
  // 三, which was added.
  const contentItems = [other, one, question].map((item) => ({ id: item!.id, type: item!.type }))
  const { data } = call<Outline>(MANAGER, 'outline/saveContentOrder', { outlineId, contentItems })
  expect(data.sections!.map(({ name }) => name)).toEqual(['二', '三'])
  // The deleted section is passed over, and the remaining two stand in the order sent.
  expect(data.contentItems!.map(({ id }) => id).slice(0, 2)).toEqual([other!.id, question!.id])
})

test('who has left is interviewed no more; what was begun with him is still written down', () => {
  const { ask, call, create, idsOf, waits } = planned()
  create()
  create()
  // Two interviews of the same plan, of which only the first is started.
  const [begun, other] = idsOf(LEADER) as [string, string]
  for (const step of ['notify', 'start']) call(LEADER, `task/${step}`, { id: begun })
  expect([waits(other), waits(begun)]).toEqual([[LEADER], [LEADER, RECORDER]])
  ask(MANAGER, '/user/userManage/dimission', { ids: [idOf(EMPLOYEE)], remark: '合同到期' })
  // The one not started waits for nobody any more; the started one still waits for both who write.
  expect([waits(other), waits(begun)]).toEqual([[], [LEADER, RECORDER]])
})

test('nobody waits for the confirmation of somebody who has left', () => {
  const { ask } = company()
  const state = () => ask<Interview>(MANAGER, '/employeeInterview/task/detail', { id: 'interview-2' }).data.status
  const before = state()
  ask(MANAGER, '/user/userManage/dimission', { ids: [idOf('陈志远')], remark: '合同到期' })
  // Nobody has called `task/confirm`: the status moves from 4 to 5 because the interviewee left.
  expect([before, state()]).toEqual([4, 5])
})
