// The life of a project: its start, its end, its judgement.
import { area, type Call, ok, refuse, remove, stop } from '../answer'
import { note, plain, tellChange } from '../changes'
import { attach } from '../files'
import { notify } from '../messages'
import { givePoints } from '../points'
import { ofProject } from '../projects/access'
import { settleTasks } from '../projects/finish'
import { type Project, takesTasks } from '../projects/project'
import { manages } from '../projects/rights'
import { start } from '../projects/send'
import { isIn, projectOf, projects, unsent } from '../projects/store'
import { tellProject } from '../projects/tell'
import { findKeyResult } from '../targets/progress'
import { report } from '../targets/save'
import { targetOf } from '../targets/views'
import { isTooMuch } from '../tasks/judge'
import { said } from '../tasks/move'
import { giveBack } from '../tasks/subtasks'
import { applied, type Judgement } from './taskResult'

type Reason = { id: string; content?: string }

/**
 * Ends the steps that keep the project. Call it once the project holds its new values, since it
 * passes on only the id.
 */
function step(call: Call, project: Project, entry: Parameters<typeof note>[2]) {
  note(call, project.id, entry)
  tellProject(call, project.id)
}

interface Finish extends Reason {
  type: string
  projectId?: string
  reserveGroup?: string
}
/**
 * Ends a project by force. All refusals come before the tasks are settled, because nothing here
 * would take that back. Only type '4' involves a second project, which has to exist, differ from
 * this one, still take tasks and be managed by the caller; for other types a sent `projectId` is
 * ignored.
 */
function finish(project: Project, { content = '', type, projectId = '', reserveGroup }: Finish, call: Call) {
  const { world, me } = call
  if (!content.trim()) return refuse('原因不能为空！')
  const other = type === '4' ? projectOf(world, projectId) : undefined
  if (type === '4' && (!other || other === project || !takesTasks(other) || !manages(other, me)))
    return refuse('请选择项目')
  // Runs while the project still has its former status; the end is written only afterwards.
  // `reserveGroup` comes as text, hence the comparison with 'true'.
  settleTasks(call, project, type, other, reserveGroup === 'true')
  // `isStopped` marks that this end was forced, which status 3 alone wouldn't tell.
  Object.assign(project, { status: 3, isStopped: true })
  step(call, project, said({ action: '结束', title: '强制结束了项目' }, call, content, []))
  // The second project is touched by the settling too, so its circle has to hear of it as well.
  if (other) tellProject(call, other.id)
  return ok(null, '项目已结束')
}

/**
 * Judges a project: it checks everything sent, then sets the status, gives the points, reports the
 * key results and leaves a record. Up to the change of status nothing has been written, so a new
 * check belongs above that line.
 */
function judge(project: Project, sent: Judgement, call: Call) {
  const { world, me } = call
  const given = applied(sent, world) ?? stop('行为标准的贡献点不正确')
  const points = given.reduce((sum, { score }) => sum + score, 0)
  // A judge who is also a leader would be giving points to themselves, so the sum has to stay
  // within what `isTooMuch` allows.
  if (project.leaderIds.includes(me.id) && isTooMuch(world, { executorId: me.id }, points))
    return refuse('您也是责任人，贡献点超过您可以自评的范围')
  const { keyResultCompleteNumList = [], relationStandardCCIds = [], attachs = [] } = sent
  // An empty value is made NaN by hand, since Number('') is 0 and would be reported as a real
  // result. '12' becomes 12, while '' and 'abc' are refused below.
  const reached = keyResultCompleteNumList.map(({ id, value }) => ({
    id,
    completeNum: value === '' ? Number.NaN : Number(value),
  }))
  if (reached.some(({ completeNum }) => !Number.isFinite(completeNum))) return refuse('请输入关键结果的完成值')
  project.status = 4
  // Every leader gets the full score of every standard, not a share. With standards of 3 and 5
  // points and two leaders, four entries are made and each leader has 8 more.
  for (const { standard, score } of given)
    for (const userId of project.leaderIds) {
      const about = { reason: standard.active, recordId: project.id, standard, byId: me.id }
      givePoints(world, { userId, score, kind: 'behaviour', ...about })
    }
  // Skips key results that the project isn't tied to, and those whose value is unchanged, so that
  // a judgement doesn't leave reports without news.
  for (const { id, completeNum } of reached)
    if (project.keyResultIds.includes(id) && findKeyResult(world, id)?.keyResult.completeNum !== completeNum)
      report(call, id, { completeNum, remark: `评定项目：${project.name}` })
  attach(world, project.id, attachs)
  const entry = said({ action: '评定', title: '评定了项目' }, call, decodeURIComponent(sent.reason ?? ''), [])
  const remarks = given.map(({ standard, score }) => ({ remark: `行为标准：${standard.active}，${score}点` }))
  step(call, project, { ...entry, type: 3, content: [...entry.content, ...remarks] })
  // Those in copy are told only if at least one standard was applied; the leaders are told in
  // either case.
  notify(world, [...project.leaderIds, ...(given.length ? relationStandardCCIds : [])], {
    about: 'project',
    id: project.id,
    text: `评定了项目「${plain(project.name)}」`,
    from: me,
  })
  return ok(null, '评定成功')
}

export default area({
  '/project/pass': ofProject((project, _, call) => {
    // Once the mark is cleared, the project's creator is told that the splitting is done.
    project.toSplit = false
    step(call, project, { action: '确认', title: '确认项目已分解完成' })
    notify(call.world, [project.creatorId], {
      about: 'project',
      id: project.id,
      text: `已完成对项目「${plain(project.name)}」的分解`,
      from: call.me,
    })
    return ok(null, '已确认')
  }, 'pass'),
  '/project/execute': ofProject((project, _, call) => {
    start(call, project)
    step(call, project, { action: '执行', title: '开始执行项目' })
    return ok(null, '项目已开始执行')
  }, 'implement'),
  '/project/mustStart': ofProject((project, { content = '' }: Reason, call) => {
    // Starts the project just as the ordinary way does, but under a right of its own and with a
    // reason, which goes into the history.
    if (!content.trim()) return refuse('原因不能为空')
    start(call, project)
    step(call, project, said({ action: '执行', title: '强制执行了项目' }, call, content, []))
    return ok(null, '项目已开始执行')
  }, 'forceImplement'),
  '/project/mustFinish': ofProject(finish, 'forceover'),
  '/project/delete': ofProject((project, _, call) => {
    const { world } = call
    // `filter` makes a list of its own, so removing from the store inside the loop skips no task.
    // Only tasks not yet sent are taken out, and each is given back through `giveBack` after its
    // removal.
    for (const task of unsent(world).filter(isIn(project.id))) {
      remove(unsent(world), task)
      giveBack(call, task)
    }
    remove(projects(world), project)
    // The project has left the store, so the change is told with `isGone`, and no history entry is
    // written for it.
    tellChange(call, 'project', project.id, { isGone: true })
    return ok(null, '删除成功')
  }, 'delete'),
  '/project/judgeInit': ofProject((project, _, { world }) => ok({ target: targetOf(world, project) }, ''), 'examine'),
  '/project/judge': ofProject(judge, 'examine'),
})
