// The rows for a task's project and group, and for the tasks before and after it.
import { getGroupList } from '@/api/project'
import { toast } from '@/platform/dialogs'
import { guid } from '@/service/ids'
import { answerOf } from '@/service/request'
import { askProject } from '../askProject'
import type { Editor, Field } from '../fields'
import { Field as Type } from './codes'
import type { TaskLike } from './edits'
import { isSet } from './people'

type May<T> = (record: T) => boolean

export async function editProject<T extends TaskLike>({ planId }: T, { save }: Editor<T>) {
  // A project id equal to `guid` means none, so the dialog then starts without a present choice.
  const project = await askProject(isSet(planId) ? planId : undefined)
  if (!project) return
  // Resets the group as well, since a group belongs to one project and the old one would be wrong
  // in the new.
  const shows = { planId: project.id, planTitle: project.name, groupId: guid } as Partial<T>
  await save({ type: Type.project, content: project.id, shows })
}

async function editGroup<T extends TaskLike>({ planId, groupId }: T, { ask, save }: Editor<T>) {
  const { statusCode, msg, data } = await answerOf(getGroupList({ id: planId ?? '' }))
  // Status 0 means that no answer came, so there is no message to show and a fixed text stands in.
  if (statusCode !== 100) return toast(statusCode ? msg : '分组加载失败，请重试')
  ask({
    kind: 'choice',
    title: '所属分组',
    value: groupId ?? '',
    choices: data,
    save: (content) => {
      // The service gets only the group's id. The name is looked up for display, because the row
      // stays empty without `groupName`.
      const groupName = data.find(({ value }) => value === content)?.text
      return save({ type: Type.group, content, shows: { groupId: content, groupName } as Partial<T> })
    },
  })
}

/** `canLeave`: whether the user may take the task out of its project. */
export const project = <T extends TaskLike>(can: May<T>, canLeave: May<T>): Field<T>[] => {
  // The service takes an empty `content` as leaving the project, while the record shows `guid`.
  // `isSet` rejects that, so both rows disappear at once.
  const removal = {
    type: Type.project,
    content: '',
    shows: { planId: guid, planTitle: '' } as Partial<T>,
    question: '您确认将此项目任务转为协作任务？',
  }
  return [
    {
      label: '所属项目',
      icon: 'project',
      when: ({ planId }) => isSet(planId),
      hint: '选择所属项目',
      items: (task) =>
        task.planTitle
          ? [{ id: task.planId ?? '', name: task.planTitle, removal: canLeave(task) ? removal : undefined }]
          : [],
      can,
      edit: editProject,
    },
    {
      label: '所属分组',
      icon: 'list',
      when: ({ planId }) => isSet(planId),
      hint: '选择所属分组',
      items: ({ groupId, groupName }) => (isSet(groupId) && groupName ? [{ id: groupId, name: groupName }] : []),
      can,
      edit: editGroup,
    },
  ]
}

const LINKS = {
  preTask: {
    add: Type.preTasks,
    remove: Type.removePreTask,
    label: '前置任务',
    icon: 'layer-up',
    help: '任务设置了前置任务后,当前置任务完成时,本任务自动开始不受开始时间限制。',
  },
  postTask: {
    add: Type.postTasks,
    remove: Type.removePostTask,
    label: '后置任务',
    icon: 'forward',
    help: '任务设置了后置任务后,当前任务完成时,后置任务自动开始不受开始时间限制。',
  },
}
/**
 * The row for the tasks before this one, or for those after it. `ask` lets the user choose some; `present` are those
 * that are set already.
 */
export function links<T extends TaskLike>(
  which: keyof typeof LINKS,
  can: May<T>,
  ask: (task: T, present: { id: string; title: string }[]) => Promise<{ id: string }[] | undefined>,
): Field<T> {
  const { add, remove, ...look } = LINKS[which]
  const tasksOf = (task: T) => {
    // Prefers the list, `preTasks` or `postTasks`, and falls back to the single task when the list
    // is missing or empty. Entries that are absent or carry `guid` are dropped: an empty
    // `preTasks` with a `preTask` of id 'a' gives one task, and with no `preTask` none, which
    // hides the row.
    const list = task[`${which}s`]
    return (list?.length ? list : [task[which]]).flatMap((one) => (one && isSet(one.id) ? one : []))
  }
  return {
    ...look,
    when: (task) => tasksOf(task).length,
    items: (task) =>
      tasksOf(task).map(({ id, title: name }) => {
        // Removal sends one plain id under a type of its own, unlike adding, which sends a JSON
        // list.
        return { id, name, removal: can(task) ? { type: remove, content: id } : undefined }
      }),
    can,
    async edit(task, { save }) {
      const tasks = await ask(task, tasksOf(task))
      // A cancelled or empty choice saves nothing. Otherwise two tasks are sent as '["a","b"]'.
      if (tasks?.length) await save({ type: add, content: JSON.stringify(tasks.map(({ id }) => id)) })
    },
  }
}
