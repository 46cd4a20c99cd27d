// What the creation page sends of automated and reward tasks.
import { type Call, ok, refuse, remove } from '../answer'
import { note, tellChange } from '../changes'
import { attach } from '../files'
import { selectLabels } from '../labels'
import { create, given, type Sent as TaskForm } from '../tasks/create'
import { involved } from '../tasks/parts'
import { tasks } from '../tasks/store'
import { giveBack } from '../tasks/subtasks'
import { newTask, type Task } from '../tasks/task'
import { isToCome } from '../time'
import { askApproval, autoTasks, planned, saved } from './autoTasks'
import type { AutoTask, Reward, Terms } from './record'
import { rewards, savedReward } from './rewards'
import { problemOf, readRule } from './rule'

/**
 * Everything arrives as text. `cancelTime` has two meanings: hours for what recurs, a moment for a
 * single reward.
 */
export type Form = TaskForm & {
  [key in 'cycleType' | 'duration' | 'cancelTime' | 'rewardDepIds' | 'peopleNumber' | 'count' | 'fromId']?: string
}

/** The record as the form has it, with its labels and files. */
function read(form: Form, { world, me }: Call, more: Partial<Task>) {
  // The creator is set after the form's own values, and `more` comes last, so that a reward keeps
  // its type. Files and labels hang on the new id, so the record has to be made first.
  const made = newTask({ ...given(form), creatorId: me.id, ...more })
  attach(world, made.id, form.attachs ?? [])
  selectLabels(world, made.id, form.labelIdArr ?? [])
  return made
}

/**
 * An empty or unreadable number becomes 0, which the checks then turn down. Department ids may
 * come as '[8]' or '["8"]'; both end as '8'.
 */
const termsOf = (form: Form): Terms => ({
  departmentIds: (JSON.parse(form.rewardDepIds || '[]') as (string | number)[]).map(String),
  peopleNumber: Number(form.peopleNumber) || 0,
  count: Number(form.count) || 0,
  duration: Number(form.duration) || 0,
})
/**
 * Gives the first complaint, or false. The duration is left to `addReward`, because what recurs
 * has it checked with its rule.
 */
const problemOfTerms = ({ departmentIds, peopleNumber, count }: Terms) =>
  (!departmentIds.length && '请选择部门') ||
  (!(peopleNumber > 0) && '请输入领取人数') ||
  (!(count > 0) && '请输入每人领取次数')

/**
 * With terms it will issue rewards and needs no executors; without them it issues tasks and needs
 * at least one.
 */
export function addAutoTask(form: Form, call: Call, terms?: Terms) {
  const { world } = call
  if (!form.title?.trim()) return refuse('任务标题不能为空')
  if (form.isDraft === 'true') return create(form, call) // whatever it was to become, it is a note
  const { exeIds: executorIds = [] } = form
  const cancelHours = Number(form.cancelTime) || 0
  const rule = readRule(form)
  const wrong =
    (terms ? !(cancelHours > 0) && '请输入撤回时长' : !executorIds.length && '负责人不能为空！') || problemOf(rule)
  if (wrong) return refuse(wrong)

  // `read` already stores files and labels, so it comes after every refusal.
  const made: AutoTask = {
    ...read(form, call, {}),
    ...{ rule, executorIds, terms, cancelHours, runs: 0 },
  }
  // The approval settles the status before `planned` looks at it: only at 1 is a next run worked
  // out, and a task waiting at 0 is stored without one.
  askApproval(call, made)
  autoTasks(world).unshift(planned(made))
  saved(call, made)
  return ok({ id: made.id }, terms ? '发布成功，到时将自动发布悬赏，在此之前可在自动化任务中查看' : '发布成功')
}

export function addReward(form: Form, call: Call) {
  const { world } = call
  if (!form.title?.trim()) return refuse('任务标题不能为空')
  if (form.isDraft === 'true') return create(form, call) // whatever it was to become, it is a note
  const terms = termsOf(form)
  const wrong = problemOfTerms(terms)
  if (wrong) return refuse(wrong)
  // Has to come before the checks below: a recurring form sends hours such as '12' as
  // `cancelTime`, not a moment.
  if (form.cycleType) return addAutoTask(form, call, terms)
  const { cancelTime = '' } = form
  if (!(terms.duration > 0)) return refuse('请输入执行时长')
  if (!isToCome(cancelTime)) return refuse('撤回时间必须晚于当前时间')

  const reward: Reward = { ...read(form, call, { type: 4 }), ...terms, cancelTime, isWithdrawn: false, claims: [] }
  rewards(world).unshift(reward)
  note(call, reward.id, { action: '新增', title: '发布了悬赏' })
  savedReward(call, reward)
  // A task may be turned into a reward. It goes only once the reward is stored, and only if the
  // asker created it; without a `fromId` nothing matches.
  const turned = tasks(world).find(({ id, creatorId }) => id === form.fromId && creatorId === call.me.id)
  if (turned) {
    remove(tasks(world), turned)
    giveBack(call, turned)
    tellChange(call, 'task', turned.id, { to: involved(turned), isGone: true })
  }
  return ok({ id: reward.id }, '发布成功')
}
