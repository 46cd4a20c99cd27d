import type { Operations } from '@/common/operations'

/** What moves a task on while it waits in its project. */
export const STEPS: Operations<{ id: string }> = {
  pass: { question: '确认通过该项目任务吗？', post: '/project/task/pass', isStep: true },
  exePass: { question: '确认通过该项目任务吗？', post: '/project/task/audit', isStep: true },
  delete: { question: '确认要删除该项目任务吗？', post: '/project/task/delete', closes: true },
  send: { question: '确认发送该项目任务吗？', post: '/project/task/send', isStep: true },
}
