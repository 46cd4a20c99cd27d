// Interviews are planned, and their plans changed.
import type { InterviewType } from '../../src/api/employeeInterview'
import { type Call, ok, refuse, stop } from '../answer'
import { atWork, chosenPerson } from '../people'
import { momentOf } from '../time'
import type { World } from '../world'
import { checkRoles, interviews, led, mayPlan, tell, whenOf } from './interviews'
import { covers, outlineOf } from './outlines'
import type { Roles, StoredInterview } from './record'

/**
 * Plans new interviews and changes the plans of existing ones. The request is first turned into
 * stored fields by basicsOf, usable and rolesOf, which do their checks before any interview is
 * touched. Then create puts a new interview at the head of the list, while the updates merge their
 * fields through change. Both ways end in invite, which compares the people asked before with
 * those asked now, so that only newcomers get an invitation.
 */
interface Basics {
  name?: string
  intervieweeId: string
  interviewType: string
  location?: string
  planStartTime: string
}
export type Planned = Basics & Partial<Roles> & { outlineId: string; interviewerId: string }
export type OfTask = { taskId: string }

const personAt = (world: World, id: string, role: string) => chosenPerson(world, id, `请选择${role}`)
/**
 * Ids of people who are not at work are dropped without an error, and a missing list gives nobody.
 */
const present = (world: World, ids: string[] = []) => ids.filter((id) => atWork(world).some((one) => one.id === id))

/** What both ways to plan have in common. */
function basicsOf(world: World, { name = '', location = '', ...given }: Basics, outlineName: string) {
  // Seconds are cut off: of YYYY-MM-DD HH:mm:ss the first 16 characters remain, the form in which
  // planStartTime is kept and compared.
  const planStartTime = given.planStartTime.slice(0, 16)
  if (!momentOf(planStartTime)) stop('请选择面谈时间')
  // A blank name is made from the outline's, as in 季度绩效面谈-面谈. Any type other than 'online' becomes
  // 'offline'.
  return {
    name: name.trim() || `${outlineName}-面谈`,
    intervieweeId: personAt(world, given.intervieweeId, '面谈对象').id,
    interviewType: (given.interviewType === 'online' ? 'online' : 'offline') as InterviewType,
    location: location.trim(),
    planStartTime,
  }
}
/**
 * An outline can be chosen only while it is enabled and covers the interviewee's departments.
 */
function usable(world: World, id: string, intervieweeId: string) {
  const outline = outlineOf(world, id)
  if (!outline.status) stop('该面谈大纲已停用')
  if (!covers(world, outline, personAt(world, intervieweeId, '面谈对象'))) stop('该面谈大纲不适用于面谈对象所在部门')
  // A deep copy, because takeOut changes sections in place: later edits of the outline must not
  // reach interviews already planned, whose answers refer to these question ids.
  return { id, name: outline.name, items: structuredClone(outline.items) }
}
const rolesOf = (world: World, { recorderIds, observerIds, ...given }: Planned) => ({
  interviewerId: personAt(world, given.interviewerId, '面谈官').id,
  recorderIds: present(world, recorderIds),
  observerIds: present(world, observerIds),
})

/** Who has been asked to come, and with which words. Whoever is to be interviewed is asked once he is notified. */
const invitedTo = (interview: StoredInterview): [text: string, userIds: string[]][] => [
  ['请您主持面谈', [interview.interviewerId]],
  ['请您记录面谈', interview.recorderIds],
  ['请您观察面谈', interview.observerIds],
  [`邀请您${whenOf(interview)}参加面谈`, interview.status > 1 ? [interview.intervieweeId] : []],
]
/**
 * Compares role by role, matching the rows of invitedTo by position, so their number and order
 * must not depend on the interview. A recorder who becomes an observer is therefore asked again.
 * Without before, everybody listed is told.
 */
function invite(call: Call, interview: StoredInterview, before?: StoredInterview) {
  const known = before && invitedTo(before)
  for (const [at, [text, ids]] of invitedTo(interview).entries())
    tell(
      call,
      interview,
      ids.filter((id) => !known?.[at]?.[1].includes(id)),
      text,
    )
}

export function create(given: Planned, call: Call) {
  const { world, me } = call
  if (!mayPlan(world, me)) return refuse('您没有发起面谈的权限')
  const outline = usable(world, given.outlineId, given.intervieweeId)
  const now = Date.now()
  const interview: StoredInterview = {
    ...basicsOf(world, given, outline.name),
    ...rolesOf(world, given),
    id: crypto.randomUUID(),
    status: 1,
    outline,
    creatorId: me.id,
    createdAt: now,
    startedAt: 0,
    submittedAt: 0,
    confirmedAt: 0,
    changedAt: now,
    answers: [],
    notes: {},
  }
  // Comes before the interview enters the list, so one with clashing roles is never stored.
  checkRoles(interview)
  // Put in front to keep the list latest first.
  interviews(world).unshift(interview)
  invite(call, interview)
  return ok(null, '发起成功')
}

/** Changes it all or not at all. */
function change(interview: StoredInterview, changed: Partial<StoredInterview>, call: Call) {
  // The check needs all four roles, but changed may hold just one of them, so it runs on a merged
  // copy before anything is written.
  checkRoles({ ...interview, ...changed })
  // A shallow copy is enough: the role lists are replaced, not altered, so before keeps the old
  // ones.
  const before = { ...interview }
  Object.assign(interview, changed, { changedAt: Date.now() })
  invite(call, interview, before)
  // whenOf holds time and place, so a change of either counts. Told are those who were invited
  // before and still are: if one recorder stays and another joins, the first hears of the new time
  // and the second gets just the invitation.
  if (whenOf(interview) !== whenOf(before)) {
    const known = invitedTo(before).flatMap(([, ids]) => ids)
    const still = invitedTo(interview).flatMap(([, ids]) => ids.filter((id) => known.includes(id)))
    tell(call, interview, still, `改${whenOf(interview)}进行面谈`)
  }
  return ok(null, '保存成功')
}

export function update({ taskId, ...given }: Planned & OfTask, call: Call) {
  const { world } = call
  const interview = led(taskId, call, 1, 2)
  // An unchanged outline keeps the copy made at planning. It is neither refreshed nor looked up
  // again, so having been disabled since then does not block the update.
  const isSame = interview.outline.id === given.outlineId
  const outline = isSame ? interview.outline : usable(world, given.outlineId, given.intervieweeId)
  return change(interview, { ...basicsOf(world, given, outline.name), ...rolesOf(world, given), outline }, call)
}
/**
 * Leaves the outline and the other roles alone, but can replace the interviewee, so change still
 * has to check the roles and invite.
 */
export function updateBasic({ taskId, ...given }: Basics & OfTask, call: Call) {
  const interview = led(taskId, call, 1, 2)
  return change(interview, basicsOf(call.world, given, interview.outline.name), call)
}

/**
 * Makes one handler for each list; role names both the field that is read from the request and the
 * one that is written. Status 3 is allowed here, unlike in the other updates, so helpers can still
 * join once the interview has begun. A missing list empties the stored one.
 */
const updateRole =
  (role: 'recorderIds' | 'observerIds') =>
  ({ taskId, ...given }: OfTask & { [role: string]: string[] | string }, call: Call) =>
    change(led(taskId, call, 1, 2, 3), { [role]: present(call.world, given[role] as string[] | undefined) }, call)
export const updateRecorders = updateRole('recorderIds')
export const updateObservers = updateRole('observerIds')
