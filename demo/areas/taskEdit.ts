// Changes of a task's single fields, and ticks on its check items.
import { area, ok, refuse } from '../answer'
import { edited, plain } from '../changes'
import { LOCKED } from '../checkItems'
import { EDITS, mayEdit, type Sent } from '../tasks/edits'
import { involved } from '../tasks/parts'
import { save } from '../tasks/save'
import { approveAnew } from '../tasks/send'
import { progressOf } from '../tasks/task'
import { ofTask } from './task'

/**
 * Changes one field of a task, or ticks one of its check items, and records the change. For a
 * field, the entry in EDITS found by the sent type supplies the name, the setter and the wording,
 * and mayEdit decides who may use it. Both routes change the task in place and end in `save`,
 * which gets the words for the record and the people involved.
 */
export default area({
  '/task/taskInfo/singleEdit': ofTask((task, sent: Sent, call) => {
    const edit = EDITS[sent.type]
    if (!edit) return refuse('不支持的修改')
    if (!mayEdit(task, sent.type, call.me.id)) return refuse(`您没有修改${edit.name}的权限`)
    // Both are taken before `set` changes the task: somebody the edit removes is still among the
    // people, and approveAnew gets the former values. The copy is shallow, so nested lists are
    // shared with the task.
    const [people, former] = [involved(task), { ...task }]
    const before = edit.text?.(task, call)
    // The setter answers with a text when it refuses the value, and with nothing when it worked.
    const wrong = edit.set(task, sent.content, sent, call)
    if (wrong) return refuse(wrong)
    approveAnew(call, task, former)
    // Read after approveAnew, so the patch carries the values the task ends up with.
    const patch = edit.patch && Object.fromEntries(edit.patch.map((key) => [key, task[key]]))
    save(call, task, edited(edit.name, before, edit.text?.(task, call)), people, patch)
    return ok(null, '修改成功')
  }),
  '/task/taskInfo/changeCheckItem': ({ id, taskId }: { id: string; taskId: string }, call) =>
    ofTask((task) => {
      // Here `id` names the check item and taskId the task, which is why this route calls ofTask
      // itself.
      const item = task.checkItems.find((one) => one.id === id)
      if (!item || item.isChange || item.isDecompose) return refuse(LOCKED)
      if (task.executorId !== call.me.id || ![1, 22].includes(task.status)) return refuse('只有负责人可以勾选检查项')
      item.isFinish = !item.isFinish
      // The tick must be set before this, as the progress is worked out anew from the task.
      task.progress = progressOf(task)
      const title = `${item.isFinish ? '完成了' : '重新打开了'}检查项：${plain(item.name)}`
      const patch = { progress: task.progress, checkItem: { id, isFinish: item.isFinish } }
      save(call, task, { action: '检查项', title }, involved(task), patch)
      return ok()
    })({ id: taskId }, call),
})
