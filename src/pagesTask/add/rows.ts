/*
 * Describes the rows of the form for a new task as data: when each stands, what it shows and which
 * edit it starts. The functions in a row get the form itself, so a change of project, isReward or
 * recurs also changes which rows stand. Two of the groups are functions, because the page has to
 * hand in its own way of opening the departments or the rule.
 */
import type { MemberPick } from '@/common/ask'
import type { Field, Item } from '@/common/fields'
import { $app } from '@/common/mapp'
import { editGroup, editLabels, editLinks, editPeople, editPriority, editProject, editTime } from './edits'
import { isSingle, type TaskForm } from './form'

type Row = Field<TaskForm>

const pickItem = ({ id, name, img }: MemberPick): Item<TaskForm> => ({ id, name, headImg: img })

/**
 * The parent has no edit and can only be read here.
 */
export const place: Row[] = [
  { label: '父级任务', when: (form) => isSingle(form) && form.parentTitle, text: ({ parentTitle }) => parentTitle },
  { label: '所属项目', when: ({ project }) => project.id, text: ({ project }) => project.title, edit: editProject },
  {
    label: '所属分组',
    // The group depends on the project: setProject empties it with each call, and without a
    // project the row goes too.
    when: ({ project }) => project.id,
    text: ({ project }) => project.groupName,
    hint: '请选择',
    edit: editGroup,
  },
]

export const executors = (openDepartments: () => void): Row[] => [
  {
    label: '选择部门',
    required: true,
    // The opposite of the condition for 负责人 below, so exactly one of the two rows stands.
    when: ({ isReward }) => isReward,
    items: ({ departments }) => departments.map(({ id, title }) => ({ id, name: title })),
    hint: '请选择部门',
    edit: openDepartments,
  },
  {
    label: '负责人',
    when: ({ isReward }) => !isReward,
    items: ({ executor }) => executor.map(pickItem),
    hint: '请选择负责人',
    edit: editPeople('executor'),
  },
]

export const times = (openRule: () => void): Row[] => [
  {
    label: '自动化规则',
    when: ({ recurs }) => recurs,
    text: ({ rule }) => rule.cycleStr,
    hint: '请设置自动化参数',
    edit: openRule,
  },
  {
    label: '发送时间',
    required: true,
    // Without a send time the row is absent, which is why it needs no hint for an empty value.
    when: (form) => isSingle(form) && form.sendTime,
    text: ({ sendTime }) => $app.formatTime(sendTime),
    edit: editTime('sendTime'),
  },
  {
    label: '截止时间',
    required: true,
    when: isSingle,
    text: ({ closingTime }) => $app.formatTime(closingTime),
    hint: '请设置截止时间',
    edit: editTime('closingTime'),
  },
  {
    label: '撤回时间',
    required: true,
    // A recurring reward has no single moment of withdrawal; it asks for cancelHours among the
    // numbers instead.
    when: ({ isReward, recurs }) => isReward && !recurs,
    text: ({ cancelTime }) => $app.formatTime(cancelTime),
    hint: '请设置撤回时间',
    edit: editTime('cancelTime'),
  },
]

const linked = (label: string, list: 'preTasks' | 'postTasks'): Row => ({
  label,
  when: isSingle,
  items: (form) =>
    form[list].map(({ id, title }) => {
      // A removal carries the whole list that is left, not the id that goes: with a, b and c
      // linked, taking out b shows a and c.
      const rest = form[list].filter((one) => one.id !== id)
      return { id, name: title, removal: { type: 0, shows: { [list]: rest } } }
    }),
  hint: '点击添加',
  edit: editLinks(list),
})
export const links = [linked('前置任务', 'preTasks'), linked('后置任务', 'postTasks')]

export const others: Row[] = [
  {
    label: '审核人',
    // Zero hides the row, so it stands only once somebody has been chosen.
    when: ({ checker }) => checker.length,
    items: ({ checker }) => checker.map(pickItem),
    edit: editPeople('checker'),
  },
  {
    label: '参与人',
    when: ({ participants }) => participants.length,
    items: ({ participants }) => participants.map(pickItem),
    edit: editPeople('participants'),
  },
  { label: '优先级', priority: ({ priority }) => priority, edit: editPriority },
  {
    label: '标签',
    labels: ({ labels }) => labels,
    text: ({ labels }) => labels.length,
    hint: '请选择标签',
    edit: editLabels,
  },
]

/** What is typed as a number, by its place in the form. */
export const numbers = [
  { key: 'peopleNumber', label: '领取人数', required: true, isShown: ({ isReward }: TaskForm) => isReward },
  { key: 'timesEach', label: '每人领取次数', required: true, isShown: ({ isReward }: TaskForm) => isReward },
  {
    key: 'duration',
    label: '执行时长(单位小时)',
    placeholder: '请输入执行时长',
    required: true,
    // A reward asks for either duration or cancelHours, never both: recurs false gives the first,
    // true the second. A task that is no reward shows none of these numbers.
    isShown: ({ isReward, recurs }: TaskForm) => isReward && !recurs,
  },
  {
    key: 'cancelHours',
    label: '撤回时长(单位小时)',
    required: true,
    isShown: ({ isReward, recurs }: TaskForm) => isReward && recurs,
  },
] as const
