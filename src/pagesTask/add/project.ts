import { memberCheck } from '@/api/project'
import { answerOf } from '@/service/request'
import type { TaskForm } from './form'

/** Takes out who doesn't belong to the project. Whatever the user changes meanwhile is left alone. */
export async function keepMembers(form: TaskForm) {
  const { id } = form.project
  if (!id) return
  for (const role of ['executor', 'checker', 'participants'] as const) {
    const idsNow = () => form[role].map((one) => one.id).sort()
    const mIds = idsNow()
    if (!mIds.length) continue
    const { statusCode, data } = await answerOf(memberCheck({ id, mIds }))
    if (statusCode === 0 || form.project.id !== id) return
    if (statusCode === 100 && String(idsNow()) === String(mIds))
      form[role] = form[role].filter((one) => data.includes(one.id))
  }
}

/** With another project, or none, the links to its tasks go. */
export function setProject(form: TaskForm, { id, name }: { id: string; name: string }) {
  if (id !== form.project.id) Object.assign(form, { preTasks: [], postTasks: [] })
  form.project = { id, title: name, groupId: '', groupName: '' }
  return keepMembers(form)
}
