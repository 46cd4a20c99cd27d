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
  贡献: ({ score }) => score && scoreOf(score),
}
const approve =
  (path: string) =>
  (task: Read): Operation => {
    const { id } = task
    const load = () => getDetail({ id })
    const pass = () => request(path, { data: { id } })
    const post = asRead(task, READ, load, pass)
    return { question: '确认通过该项目任务吗？', post, isStep: true }
  }

/** What moves a task on while it waits in its project. */
export const STEPS: Operations<Read> = {
  pass: approve('/project/task/pass'),
  exePass: approve('/project/task/audit'),
  delete: { question: '确认要删除该项目任务吗？', post: '/project/task/delete', closes: true },
  send: { question: '确认发送该项目任务吗？', post: '/project/task/send', isStep: true },
}
