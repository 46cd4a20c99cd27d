// Interviews, and who has which part in them.
import type { InterviewStatus } from '../../src/api/employeeInterview'
import { type Call, find, stop } from '../answer'
import { plain } from '../changes'
import type { Person } from '../company'
import { notify } from '../messages'
import { hasLeft, rightOf } from '../people'
import { records, type World } from '../world'
import type { Roles, StoredInterview } from './record'
import { interviewSamples } from './samples'

/** Latest first. */
export const interviews = records('interviews', interviewSamples)

export const STATUSES = ['', '待发起', '已通知', '进行中', '待确认', '已确认']

const MANAGE = 'Console_Operate_Admin'
export const mayManage = (world: World, me: Person) => !!rightOf(world, me, MANAGE)
export const mayPlan = (world: World, me: Person) =>
  mayManage(world, me) || world.departments.some(({ managerId }) => managerId === me.id)

/** Whoever is to be interviewed learns of it once he is notified. */
export const involves = (
  { interviewerId, intervieweeId, recorderIds, observerIds, creatorId, status }: StoredInterview,
  { id }: Person,
) => [interviewerId, creatorId, ...recorderIds, ...observerIds, ...(status > 1 ? [intervieweeId] : [])].includes(id)
/** Nobody waits for it any more: whoever has left is no longer interviewed, though what was begun is written down. */
export const isOver = (world: World, { status, intervieweeId }: StoredInterview) =>
  status === 5 || (status < 3 && hasLeft(world, intervieweeId))

export function known(id: unknown, { world, me }: Call) {
  const interview = find(interviews(world), id, '该面谈不存在或已被删除')
  return involves(interview, me) ? interview : stop('您没有查看该面谈的权限')
}
/** The same for a step that only its interviewer may take, in some states. */
export function led(id: unknown, call: Call, ...states: InterviewStatus[]) {
  const interview = known(id, call)
  if (interview.interviewerId !== call.me.id) return stop('只有面谈官可以执行此操作')
  return states.includes(interview.status) ? interview : stop('面谈状态已变更，请刷新后重试')
}

/** Nobody interviews, records or observes himself. */
export function checkRoles({ intervieweeId, interviewerId, recorderIds, observerIds }: Roles) {
  if ([interviewerId, ...recorderIds, ...observerIds].includes(intervieweeId))
    stop('面谈对象不能同时担任面谈官、记录员或观察员')
}

export const whenOf = ({ planStartTime, location }: StoredInterview) =>
  `于${planStartTime}${location && `在${location}`}`
export const tell = ({ world, me }: Call, { id, name }: StoredInterview, to: string[], text: string) =>
  notify(world, to, {
    about: 'platform',
    id,
    text: plain(`${text}“${name}”`),
    from: me,
    place: '“我的”里的“员工面谈”', // who is invited has nothing to do yet
  })
