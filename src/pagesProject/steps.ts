import type { Operation } from '@/common/operations'

const passed = { question: '确认通过该项目任务吗？', isStep: true } as const

/** What moves a task on while it waits in its project. */
export const STEPS: Record<string, Operation> = {
  pass: { ...passed, post: '/project/task/pass' },
  exePass: { ...passed, post: '/project/task/audit' },
  delete: { question: '确认要删除该项目任务吗？', post: '/project/task/delete', closes: true },
  send: { question: '确认发送该项目任务吗？', post: '/project/task/send', isStep: true },
}
