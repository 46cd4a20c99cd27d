/*
 * Lists the optional parts that can be added to the form, each with the action that opens or sets
 * it. The list is built from the form as it stands at the call, so entries come and go with the
 * kind of task and with the applications switched on. Three actions come from the caller, the
 * others work on the form directly.
 */
import type { Edit } from '@/common/fields'
import { $app } from '@/common/mapp'
import { editContent, editHours, editLinks, editPeople, editProject, editTime } from './edits'
import { isSingle, type TaskForm } from './form'

interface Entry {
  text: string
  icon: string
  /** An application that the company must have switched on. */
  application?: string
  when?: (form: TaskForm) => boolean
  edit: Edit<TaskForm>
}

/**
 * A reward has neither target nor project in its body, so those entries are not offered for it.
 */
const isGiven = ({ isReward }: TaskForm) => !isReward

/** Everything that not every task needs. */
export const menuOf = (form: TaskForm, open: Record<'target' | 'attachments' | 'rule', () => unknown>) => {
  const entries: Entry[] = [
    { text: '关联目标', icon: 'target', application: 'App_Target', when: isGiven, edit: open.target },
    { text: '关联项目', icon: 'project', application: 'App_Project', when: isGiven, edit: editProject },
    { text: '添加附件', icon: 'attach', edit: open.attachments },
    { text: '预计工时', icon: 'file-excel', application: 'App_WorkingHours', edit: editHours },
    { text: '设置自动化', icon: 'automation', edit: open.rule },
    { text: '设置审核人', icon: 'supervisor', edit: editPeople('checker') },
    { text: '设置参与人', icon: 'users', edit: editPeople('participants') },
    { text: '设置发送时间', icon: 'time', when: isSingle, edit: editTime('sendTime') },
    {
      text: '设置审核要求',
      icon: 'inspect',
      // Only switches the demand on and opens nothing.
      edit: () => {
        form.completeAttachment = true
      },
    },
    { text: '设置前置任务', icon: 'chevron-up', when: isSingle, edit: editLinks('preTasks') },
    { text: '设置后置任务', icon: 'chevron-down', when: isSingle, edit: editLinks('postTasks') },
    { text: '添加任务内容', icon: 'note', edit: editContent },
  ]
  // An entry without a condition passes, since ?? turns only a missing result into true and leaves
  // false alone.
  return entries
    .filter(({ application, when }) => (!application || $app.applicationCheck(application)) && (when?.(form) ?? true))
    .map((entry) => ({ ...entry, icon: `qvi qvi-${entry.icon}` }))
}
