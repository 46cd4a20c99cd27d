/*
 * Builds the two rows of linked tasks, one for each direction, from a single function that takes
 * the field codes for adding and removing. One right governs both: `enableEdit` on the link, or a
 * button the task offers. Adding sends the chosen ids together as one JSON text, removing sends a
 * single id.
 */
import { askTasks } from '@/common/askTasks'
import { Field } from '@/common/task/codes'
import { isSet, offers, type Row, type Task } from './rights'

/** The tasks before this one, or after it. */
function links(
  which: 'preTask' | 'postTask',
  button: string,
  [add, remove]: [Field, Field],
  row: Pick<Row, 'label' | 'icon' | 'help'>,
): Row {
  const tasksOf = (task: Task) => {
    // An empty list falls back to the single linked task. Entries without a set id drop out, and
    // with none left the length is 0, which hides the row.
    const list = task[`${which}s`]
    return (list?.length ? list : [task[which]]).flatMap((one) => (one && isSet(one.id) ? one : []))
  }
  const can = (task: Task) => !!task[which]?.enableEdit || offers(task, button)
  return {
    ...row,
    when: (task) => tasksOf(task).length,
    items: (task) =>
      tasksOf(task).map(({ id, title: name }) => {
        return { id, name, removal: can(task) ? { type: remove, content: id } : undefined }
      }),
    can,
    async edit(_, { save }) {
      const tasks = await askTasks()
      if (tasks?.length) await save({ type: add, content: JSON.stringify(tasks.map(({ id }) => id)) })
    },
  }
}

export const preTasks = links('preTask', 'pre-task', [Field.preTasks, Field.removePreTask], {
  label: '前置任务',
  icon: 'layer-up',
  help: '任务设置了前置任务后,当前置任务完成时,本任务自动开始不受开始时间限制。',
})
export const postTasks = links('postTask', 'post-task', [Field.postTasks, Field.removePostTask], {
  label: '后置任务',
  icon: 'forward',
  help: '任务设置了后置任务后,当前任务完成时,后置任务自动开始不受开始时间限制。',
})
