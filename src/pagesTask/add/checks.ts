import type { TaskDefaults } from '@/api/task'
import { kindOf, namedItems, type TaskForm } from './form'

/** What the user has to mend before the form can be sent, if anything. Project tasks and notes may be incomplete. */
export function problemOf(form: TaskForm, wanted: TaskDefaults, isDraft: boolean): string | undefined {
  const kind = kindOf(form)
  const whole = !isDraft && kind !== 'project'
  const names = namedItems(form).map(({ name }) => name)
  const twice = names.find((name, index) => names.indexOf(name) < index)
  const checks: [wrong: unknown, message: string][] = [
    [!form.title.trim(), '任务标题不能为空'],
    [whole && wanted.contentRequire && !form.content, '任务内容不能为空'],
    [twice, `已存在同名检查项:${twice}`],
    [whole && kind === 'subtask' && wanted.checkItemRequire && !names.length, '检查项不能为空'],
    [whole && !form.isReward && !form.executor.length, '负责人不能为空！'],
    [whole && !form.isReward && !form.recurs && !form.closingTime, '截止时间不能为空'],
    [whole && form.recurs && !form.rule.cycleStr, '请设置自动化参数'],
    [form.isReward && !form.departments.length, '请选择部门'],
  ]
  return checks.find(([wrong]) => wrong)?.[1]
}
