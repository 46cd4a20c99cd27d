import { getDetail, type ProjectTaskRecord } from '@/api/projectTask'
import { type Agreed, asRead } from '@/common/asRead'
import { scoreOf } from '@/common/fields'
import type { Operation, Operations } from '@/common/operations'
import { request } from '@/service/request'

type Read = Pick<ProjectTaskRecord, 'id'> & Partial<ProjectTaskRecord>
const READ: Agreed<Read> = {
  标题: 'title',
  内容: 'content',
  截止时间: 'closingTime',
  执行人: ({ exeUser }) => exeUser?.name,
  贡献: ({ score }) => scoreOf(score),
}
const pass =
  (path: string) =>
  (task: Read): Operation => {
    const { id } = task
    const load = () => getDetail({ id })
    const take = () => request(path, { data: { id } })
    return { question: '确认通过该项目任务吗？', post: asRead(task, READ, load, take), isStep: true }
  }

/** What moves a task on while it waits in its project. */
export const STEPS: Operations<Read> = {
  pass: pass('/project/task/pass'),
  exePass: pass('/project/task/audit'),
  delete: { question: '确认要删除该项目任务吗？', post: '/project/task/delete', closes: true },
  send: { question: '确认发送该项目任务吗？', post: '/project/task/send', isStep: true },
}
