// Projects as lists and their own pages read them, and new ones.
import type { NewProject, ProjectTotals } from '../../src/api/project'
import { area, type Call, ok, type PageAsked, page, refuse } from '../answer'
import type { Unfinished } from '../area'
import { note } from '../changes'
import { attach } from '../files'
import { otherWork } from '../pending'
import { replaced } from '../people'
import { ofProject } from '../projects/access'
import { newProject, type Project, takesTasks, Unsent } from '../projects/project'
import { manages, offers, projectButtons, seenBy, taskButtons } from '../projects/rights'
import { letPass, start } from '../projects/send'
import { findUnsent, isMember, projectOf, projects, unsent } from '../projects/store'
import { tellProject, welcomeTo } from '../projects/tell'
import { recordOf, rowOf } from '../projects/views'
import { sampleMessages } from '../samples'
import { NOBODY } from '../tasks/task'
import { isToCome, momentOf } from '../time'

/**
 * Filters come as text and each may be missing.
 */
type Asked = Record<string, string | undefined> & PageAsked

/** Some call those to be started 1. */
const isAt =
  (planStatus = '', ingStatus = '') =>
  ({ status, trouble }: Project) =>
    String(status) === (planStatus === '1' ? '0' : planStatus) &&
    (status !== 2 || !ingStatus || String(trouble) === ingStatus)

/**
 * Only projects the caller may see are searched. planStatus has to be given, because without it no
 * status matches. Both '0' and '1' find those to be started, and ingStatus matters only for status
 * 2, the ones under way.
 */
function listOf({ world, me }: Call, { planStatus, ingStatus, key = '', ...asked }: Asked) {
  const { createId, responserId, startTime, endTime, ignoreValue } = asked
  const word = key.trim().toLowerCase()
  // Times are compared as text. A project fits if it overlaps the span asked for: it must close on
  // or after startTime and start by the end of the day endTime. The added 24 sorts behind every
  // hour, so '2030-05-31 18:00' still comes before '2030-05-31 24'. ignoreValue leaves out
  // projects that belong to a target.
  return seenBy(world, me).filter(
    (one) =>
      isAt(planStatus, ingStatus)(one) &&
      one.name.toLowerCase().includes(word) &&
      (!createId || one.creatorId === createId) &&
      (!responserId || one.leaderIds.includes(responserId)) &&
      (!startTime || one.closingTime >= startTime) &&
      (!endTime || one.startTime <= `${endTime} 24`) &&
      !(ignoreValue && one.targetId),
  )
}

/**
 * Fields come as text, numbers and yes or no included, apart from the three lists.
 */
type Sent = { [key in keyof NewProject]?: string } & Partial<
  Pick<NewProject, 'responsibilier' | 'participantIds' | 'attachs'>
>
/**
 * Checks everything first, then stores the project, then tells people about it. A refusal
 * therefore leaves nothing behind.
 */
function create(sent: Sent, call: Call) {
  const { world, me } = call
  const name = sent.title?.trim()
  const { responsibilier: leaderIds = [], participantIds: memberIds = [] } = sent
  const isPrivate = sent.visibleRange === '1'
  if (!name) return refuse('请输入项目标题')
  // A missing closing time and one that has passed both fail here, and the message tells them
  // apart.
  if (!isToCome(sent.endTime)) return refuse(sent.endTime ? '截止时间必须晚于当前时间' : '请选择截止时间')
  if (sent.startTime && sent.startTime >= sent.endTime!) return refuse('截止时间必须晚于开始时间')
  // A private project must name at least one member.
  if (isPrivate && !memberIds.length) return refuse('请选择参与人')
  // Missing values get defaults: the creator leads if nobody is chosen, and the priority is 3 if
  // none or 0 is sent. A score of '-5' or 'abc' becomes 0. The key results come as a JSON list in
  // text, and empty text counts as an empty list.
  const project = newProject({
    name,
    creatorId: me.id,
    leaderIds: leaderIds.length ? leaderIds : [me.id],
    memberIds,
    isPrivate,
    content: decodeURIComponent(sent.contents ?? ''),
    totalScore: Math.max(0, Number(sent.totalScore) || 0),
    isLockScore: sent.isLockScore === 'true',
    addTaskAfterEnd: sent.addTaskAfterEnd === 'true',
    toSplit: sent.needDecompose === 'true',
    startTime: sent.startTime ?? '',
    closingTime: sent.endTime,
    priority: Number(sent.priority) || 3,
    targetId: sent.targetId ?? '',
    keyResultIds: JSON.parse(sent.keyResultIdAry || '[]'),
  })
  // The project is stored before the steps below, which refer to it by its id.
  projects(world).unshift(project)
  attach(world, project.id, sent.attachs ?? [])
  note(call, project.id, { action: '新增', title: '创建了项目' })
  welcomeTo(call, project)
  // A project that still has to be split, or whose start lies ahead, is not started now. This
  // comes before tellProject, so what is told reflects the start.
  if (!project.toSplit && !isToCome(project.startTime)) start(call, project)
  tellProject(call, project.id)
  return ok({ id: project.id }, '创建成功')
}

/**
 * Turns anything with an id and a name into a choice for a list, for projects and groups alike.
 */
const option = ({ id: value, name: text }: { id: string; name: string }) => ({ value, text })

/** Who still has to see to it. What is only to be judged was done by those who led it until then. */
const leadersOf = ({ status, leaderIds }: Project) => (status < 3 ? leaderIds : [])

export default area(
  {
    '/project/total': (_, call) => {
      // Counts with the same filter as the list, so each number agrees with the list opened under
      // it. Risk, loss of control and pause are not statuses of their own but troubles 1, 2 and 3
      // within status 2.
      const count = (planStatus: string, ingStatus?: string) => listOf(call, { planStatus, ingStatus }).length
      return ok({
        tobeRelease: count('0'),
        ing: count('2', '0'),
        risk: count('2', '1'),
        outOfControl: count('2', '2'),
        pause: count('2', '3'),
        needJudge: count('3'),
        finish: count('4'),
      } satisfies ProjectTotals)
    },
    '/project/list': (asked: Asked, call) => page(listOf(call, asked), asked, (one) => rowOf(call.world, one)),
    '/project/detail': ofProject((project, _, { world, me }) => ok(recordOf(world, project, me), '')),
    '/project/add': create,
    '/project/getPublishList': (_, { world, me }) =>
      ok(
        seenBy(world, me)
          .filter((one) => takesTasks(one) && manages(one, me))
          .map(option),
      ),
    '/project/getGroup': ({ id }: { id: string }, { world }) =>
      ok([{ id: NOBODY, name: '未分组' }, ...(projectOf(world, id)?.groups ?? [])].map(option)),
    '/project/memberCheck': ({ id, mIds = [] }: { id: string; mIds?: string[] }, { world }) =>
      ok(mIds.filter((one) => isMember(world, id, one))),
  },
  {
    messages: sampleMessages(
      [1.2, 'projectTask', 'plan-task-2', '请您审批项目任务「压力测试报告」', '李思涵'],
      [1.3, 'project', 'project-2', '邀请您参与项目「移动端 2.0」', '王建国'],
      [3.4, 'project', 'project-5', '完成了项目「质量体系年度认证」的全部任务，等待您评定', '赵敏'],
    ),
    // Gathers two kinds of work: projects to judge or confirm, and unsent tasks to approve. In
    // both, the buttons the person is offered decide, so the list and the project's page follow
    // the same rights.
    pending(world, me) {
      const ofProjects = seenBy(world, me).flatMap((project) => {
        const { id, name: remark, creatorId, createdAt, closingTime } = project
        // Status 4 is the end, so nothing can wait there.
        const buttons = project.status === 4 ? [] : projectButtons(world, project, me)
        // At most one entry comes from a project. Judging goes before confirming if both are
        // offered, as the first that remains is taken.
        const [action] = [offers(buttons, 'examine') && '评定', offers(buttons, 'pass') && '确认'].filter(Boolean)
        if (!action) return []
        // The time is the closing time, kept between creation and now. One that lies ahead gives
        // now, and one that is missing or unreadable counts as 0 and so gives the time of
        // creation.
        const time = Math.min(Date.now(), Math.max(createdAt, momentOf(closingTime) || 0))
        const work = { type: 3, typeStr: '项目', remark, action, operateId: id, fromId: creatorId, time }
        return otherWork(world, { ...work, isReview: action === '评定' })
      })
      const ofTasks = unsent(world).flatMap((task) => {
        const { id, title: remark, creatorId, createdAt: time, status } = task
        // Unsent tasks in other states wait for nobody's approval.
        if (status !== Unsent.proposed && status !== Unsent.inApproval) return []
        const buttons = taskButtons(world, task, me)
        // Either button is enough, since each lets the person approve the task in one of its two
        // states.
        if (!offers(buttons, 'pass') && !offers(buttons, 'exePass')) return []
        const work = { type: 4, typeStr: '项目任务', remark, action: '审批', operateId: id, fromId: creatorId, time }
        return otherWork(world, { ...work, isReview: true })
      })
      return [...ofProjects, ...ofTasks]
    },
    // Lists what somebody would leave behind, each with a give that hands it to another person.
    // Creators answer for a project until status 4, but leaders only until status 3.
    unfinished: (world, { id }) => [
      ...projects(world)
        .filter((one) => one.status < 4 && [one.creatorId, ...leadersOf(one)].includes(id))
        .map((project): Unfinished => {
          // Somebody can be creator and leader at once, so both places are looked at. From status
          // 3 on leadersOf is empty, and the list of those who led the project stays as it was.
          const give = (to: string) => {
            if (project.creatorId === id) project.creatorId = to
            if (leadersOf(project).length) project.leaderIds = replaced(project.leaderIds, id, to)
          }
          return { about: 'project', id: project.id, title: project.name, give }
        }),
      // The others hear of a task once it is sent.
      ...unsent(world)
        .filter(({ approverId, status }) => approverId === id && status === Unsent.inApproval)
        .map((task): Unfinished => {
          // The task is looked up again when it is handed over, so the change goes to the one then
          // in the store. It must still be unsent at that moment.
          const give = (to: string) => (findUnsent(world, task.id)!.approverId = to)
          return { about: 'projectTask', id: task.id, title: task.title, except: [task.executorId], give }
        }),
    ],
    tick: letPass,
  },
)
