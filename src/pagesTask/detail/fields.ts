// A task's rows, in the order of the page.
import * as projectApi from '@/api/project'
import type { FieldKey } from '@/api/task'
import { askProject } from '@/common/askProject'
import {
  type Edit,
  editClosingTime,
  editDifficulty,
  editHours,
  editLabels,
  editPoints,
  editPriority,
  scoreOf,
  unitOf,
} from '@/common/fields'
import { $app } from '@/common/mapp'
import { ChangeRequest, Field as Type } from '@/common/task/codes'
import { normalizeTaskClosingTime } from '@/common/task/format'
import { canEditTask, canEditTaskField, getTaskEditMode } from '@/common/task/rights'
import { toast } from '@/platform/dialogs'
import type { QueryInput } from '@/platform/pages/address'
import { openPage } from '@/platform/pages/stack'
import { guid } from '@/service/ids'
import { answerOf } from '@/service/request'
import { postTasks, preTasks } from './links'
import { canEditProject, isSet, may, type Row, type Task } from './rights'

/** Who may not change a value at once may be let to ask the initiator for it. */
const orRequest =
  (field: FieldKey, edit: Edit<Task>, request: (task: Task) => QueryInput): Edit<Task> =>
  (task, editor) => {
    const mode = getTaskEditMode(task, field)
    if (mode === 'direct') return edit(task, editor)
    if (mode === 'request') return openPage('/pagesTask/exeEdit/exeEdit', { id: task.id, ...request(task) })
  }
/** What the executor has asked for, while nobody has decided. */
const requested = (kind: ChangeRequest, wanted: (task: Task) => string) => (task: Task) =>
  task.isExeEdit && task.exeEditType === kind && `变更为 ${wanted(task)}\n原因：${task.operateReason ?? ''}`

export const editTime = orRequest('closingTime', editClosingTime(Type.closingTime), ({ closingTime: time }) => ({
  time,
  type: ChangeRequest.closingTime,
}))
export const editWorkingHours = editHours<Task>(Type.workingHours)

export const editProject: Edit<Task> = async ({ planId }, { save }) => {
  const project = await askProject(isSet(planId) ? planId : undefined)
  if (!project) return
  const shows = { planId: project.id, planTitle: project.name, groupId: guid }
  await save({ type: Type.project, content: project.id, shows })
}

const editGroup: Edit<Task> = async ({ planId, groupId }, { ask, save }) => {
  const { statusCode, msg, data } = await answerOf(projectApi.getGroupList({ id: planId ?? '' }))
  if (statusCode !== 100) return toast(statusCode ? msg : '分组加载失败，请重试')
  ask({
    kind: 'choice',
    title: '所属分组',
    value: groupId ?? '',
    choices: data,
    save: (content) => {
      const groupName = data.find(({ value }) => value === content)?.text
      return save({ type: Type.group, content, shows: { groupId: content, groupName } })
    },
  })
}

export const project: Row[] = [
  {
    label: '所属项目',
    icon: 'project',
    when: ({ planId }) => isSet(planId),
    hint: '选择所属项目',
    items: (task) =>
      task.planTitle
        ? [
            {
              id: task.planId ?? '',
              name: task.planTitle,
              removal: canEditProject(task)
                ? {
                    type: Type.project,
                    content: '',
                    shows: { planId: guid, planTitle: '' },
                    question: '您确认将此项目任务转为协作任务？',
                  }
                : undefined,
            },
          ]
        : [],
    can: canEditProject,
    edit: editProject,
  },
  {
    label: '所属分组',
    icon: 'list',
    when: ({ planId }) => isSet(planId),
    hint: '选择所属分组',
    items: ({ groupId, groupName }) => (isSet(groupId) && groupName ? [{ id: groupId, name: groupName }] : []),
    can: canEditProject,
    edit: editGroup,
  },
]

export const facts: Row[] = [
  { label: '状态', icon: 'status-run', text: ({ statusInfo }) => statusInfo },
  {
    label: '来源应用',
    icon: 'open-platform',
    when: ({ apiKeyName }) => apiKeyName,
    text: ({ apiKeyName }) => apiKeyName,
  },
  {
    label: '贡献点',
    icon: 'contribute-base',
    hint: '请设置贡献点',
    points: ({ score }) => score,
    note: requested(ChangeRequest.score, ({ exeEditScore }) => `${exeEditScore}点`),
    can: may('score'),
    edit: orRequest('score', editPoints(Type.score), ({ score }) => ({
      score: scoreOf(score),
      type: ChangeRequest.score,
    })),
  },
  {
    label: '截止时间',
    icon: 'deadline',
    hint: '请设置截止时间',
    text: ({ closingTime }) => $app.formatTime(normalizeTaskClosingTime(closingTime)),
    note: requested(ChangeRequest.closingTime, ({ exeEditNew }) => $app.timeFormatter(exeEditNew)),
    can: may('closingTime'),
    edit: editTime,
  },
  {
    label: '预计工时',
    icon: 'worktime-setting',
    when: ({ workingHoursData }) => Number(workingHoursData?.estimated) > 0,
    text: ({ workingHoursData }) => `${workingHoursData?.estimated}${unitOf(workingHoursData)}`,
    can: (task) => $app.applicationCheck('App_WorkingHours') && canEditTaskField(task, 'workingHours'),
    edit: editWorkingHours,
  },
  {
    label: '任务难度',
    icon: 'report',
    text: ({ difficultyStr }) => difficultyStr,
    can: may('difficulty'),
    edit: editDifficulty(Type.difficulty),
  },
  preTasks,
  postTasks,
]

export const marks: Row[] = [
  {
    label: '优先级',
    icon: 'priority',
    priority: ({ priority }) => priority,
    can: canEditTask,
    edit: editPriority(Type.priority),
  },
  { label: '标签', icon: 'tag', labels: ({ userLabels }) => userLabels, edit: editLabels(1) },
]

export const result: Row[] = [
  { label: '实际贡献点', text: ({ score1 = 0 }) => `${score1}点` },
  { label: '接收任务时长', text: ({ receiveDuration }) => $app.overTimeFormatter(receiveDuration) },
  { label: '任务审核不通过', text: ({ noPassCount = 0 }) => `${noPassCount}次` },
]
