// What the rows and the menu of the form open.
import { getGroupList } from '@/api/project'
import { askMembers } from '@/common/ask'
import { askLabels } from '@/common/askLabels'
import { askProject } from '@/common/askProject'
import { askProjectTasks } from '@/common/askProjectTasks'
import { askRichText } from '@/common/askRichText'
import { askTasks } from '@/common/askTasks'
import { dateOf } from '@/common/date'
import { type Edit, unitOf } from '@/common/fields'
import { formatTime } from '@/common/mapp/format'
import { formatTimeBySetting } from '@/common/task/format'
import type { RecurrenceRule } from '@/components/task/recurrence'
import { showActionSheet, toast } from '@/platform/dialogs'
import { answerOf } from '@/service/request'
import type { TaskForm } from './form'
import { setProject } from './project'

type FormEdit = Edit<TaskForm>

/**
 * Makes a save callback out of a plain setter. It resolves to true once the setter has run,
 * whatever the setter returns.
 */
const takes = (set: (answer: string) => unknown) => async (answer: string) => {
  set(answer)
  return true
}

export const editPeople =
  (role: 'executor' | 'checker' | 'participants'): FormEdit =>
  async (form) => {
    const { onlyBizMember, project } = form
    const scope = project.id ? { bizType: 4, bizId: project.id } : {}
    const multiple = role === 'participants'
    const people = await askMembers({ chosen: form[role], multiple, mode: 'task', onlyBizMember, ...scope })
    // A picker left without an answer changes nothing, whereas an empty list is truthy and clears
    // the role.
    if (people) form[role] = people
  }

export const editProject: FormEdit = async (form) => {
  const project = await askProject(form.project.id)
  if (!project) return
  if (form.recurs) toast('项目任务不能自动重复，已改为一次性任务')
  // kindOf looks at recurs before the project, so a form left recurring would still count as
  // automated and its body would carry no planId.
  form.recurs = false
  await setProject(form, project)
}

export const editGroup: FormEdit = async ({ project }, { ask }) => {
  const { statusCode, msg, data } = await answerOf(getGroupList({ id: project.id }))
  if (statusCode !== 100) return toast(msg)
  ask({
    kind: 'choice',
    title: '所属分组',
    value: project.groupId,
    choices: data,
    save: takes((groupId) => {
      // The dialog hands back only the id, so the name is looked up among the choices; an unknown
      // id gives an empty name.
      const groupName = data.find(({ value }) => value === groupId)?.text ?? ''
      Object.assign(project, { groupId, groupName })
    }),
  })
}

export const editLinks =
  (list: 'preTasks' | 'postTasks'): FormEdit =>
  async (form) => {
    const { id: projectId } = form.project
    // With a project chosen only its tasks are on offer. No answer counts as an empty choice and
    // leaves the list as it is.
    const chosen = (await (projectId ? askProjectTasks(projectId) : askTasks())) ?? []
    // Keeps a task from being linked twice: with p already in the list, choosing p and q adds only
    // q.
    const others = chosen.filter(({ id }) => !form[list].some((one) => one.id === id))
    form[list] = [...form[list], ...others.map(({ id, title }) => ({ id, title }))]
  }

type Time = 'sendTime' | 'closingTime' | 'cancelTime'
/** Takes over a chosen moment, if it goes with the others, and answers what the user should know. */
export function setTime(form: Pick<TaskForm, Time>, time: Time, moment: string): string | undefined {
  const { sendTime, closingTime } = form
  // Moments are fixed-width text, year first, so comparing strings compares times. An empty
  // sendTime sorts before everything and refuses nothing; a deadline equal to the sending passes.
  if (time === 'closingTime' && moment < sendTime) return '截止时间应大于发送时间！'
  form[time] = moment
  if (time !== 'sendTime' || !closingTime || moment <= closingTime) return
  // Sending at 2026-05-01 23:30 with a deadline of 18:00 that day moves the deadline to 2026-05-02
  // 01:30.
  form.closingTime = dateOf(moment).add(2, 'hours').format('YYYY-MM-DD HH:mm')
  return '发送时间不能大于截止时间，已自动改为2个小时后！'
}
/** The user's own quick times come first, where there are some for this one. */
export const editTime =
  (time: Time): FormEdit =>
  async (form, { ask }) => {
    const take = (moment: string) => {
      const told = setTime(form, time, moment)
      if (told) toast(told)
    }
    const quick = formatTimeBySetting(form.quickTimes[time] ?? []).filter(({ showTime }) => showTime)
    const actions = quick.map(({ name = '', showTime, disabled }) => ({
      name: `${name} ${formatTime(showTime)}`.trim(),
      disabled,
    }))
    // The entry for another time comes last, at index quick.length. Without quick times there is
    // no sheet, and index 0 then finds no moment and leads straight to the date dialog.
    const at = quick.length ? await showActionSheet([...actions, '选择其他时间']) : 0
    // With two quick times, 0 and 1 give a moment, 2 opens the date dialog, and a negative answer
    // does neither.
    const moment = quick[at]?.showTime
    if (moment) take(moment)
    else if (at >= 0) ask({ kind: 'date', value: form[time], save: takes(take) })
  }

/** An automated task belongs to no project. */
export function setRule(form: TaskForm, rule: RecurrenceRule) {
  Object.assign(form, { rule, recurs: true })
  if (!form.project.id) return
  setProject(form, { id: '', name: '' })
  toast('自动化任务不能关联项目，已移除所属项目')
}

export const editHours: FormEdit = ({ workingHours }, { ask }) =>
  ask({
    kind: 'number',
    title: '预计工时',
    hint: '请输入工时',
    unit: unitOf(workingHours),
    value: workingHours.estimated,
    save: takes((hours) => {
      workingHours.estimated = hours
    }),
  })

export const editPriority: FormEdit = (form, { ask }) =>
  ask({
    kind: 'priority',
    value: form.priority,
    save: takes((priority) => {
      // The dialog saves text, while the form and the request body hold the priority as a number.
      form.priority = Number(priority)
    }),
  })

export const editLabels: FormEdit = async (form) => {
  const labels = await askLabels(form.labels)
  if (labels) form.labels = labels.map(({ id, name, color }) => ({ id, name, color }))
}

export const editContent: FormEdit = async (form) => {
  const { title: taskTitle, content: taskContent, checkItems } = form
  const taskCheckItems = checkItems.map(({ name }) => name)
  const content = await askRichText('task_add_content', { taskTitle, taskContent, taskCheckItems, bizType: 1 })
  // Compares with undefined and not for truthiness, so that a text the user has emptied is taken
  // over as well.
  if (content !== undefined) form.content = content
}
