// What can be done with a project, and its other pages.
import { forceExecute } from '@/api/project'
import type { OperationButton, Operations } from '@/common/operations'
import type { PagePath } from '@/platform/pages/options'
import { openPage } from '@/platform/pages/stack'
import { answerOf } from '@/service/request'
import type { Project } from './project'

const started =
  '立即开始执行项目，已通过的项目任务正常执行；未通过发送前检查的会标为“发送失败”，可手动再次发送；设置了发送时间或仍有未完成前置的会标为“等待发出”，由系统自动发出。'

/**
 * The keys are the names of the buttons. An entry that needs the project's id beforehand is a
 * function of the project; the others are given as they are.
 */
export const OPERATIONS: Operations<Project> = {
  delete: { icon: 'delete', question: '您确定要删除该项目吗？', post: '/project/delete', closes: true },
  implement: { icon: 'task-execute', question: '确认执行该项目吗？', post: '/project/execute' },
  forceImplement: ({ id }) => ({
    icon: 'task-execute',
    title: '强制执行',
    asks: { hint: '请输入原因', required: '请输入原因！', maxlength: 200, count: true, warning: started },
    // Posts by a function of its own, since the typed reason has to go along with the id.
    post: (content) => answerOf(forceExecute({ id, content }), '出现错误！'),
  }),
  pass: { icon: 'task', question: '确认已完成对该项目的分解吗？', post: '/project/pass' },
  // This one and the next ask nothing here: each leads to a page, which learns the project from
  // `projectId`.
  forceover: ({ id: projectId }) => ({ icon: 'task', page: '/pagesProject/mustFinish', query: { projectId } }),
  examine: ({ id: projectId }) => ({ icon: 'task', page: '/pagesProject/judge', query: { projectId } }),
}
const ENDS = ['delete', 'forceover']

export interface MenuEntry {
  text: string
  icon: string
  /** It takes something away. */
  ends?: boolean
  func: () => unknown
}

const PAGES: [text: string, icon: string, page: PagePath][] = [
  ['项目概况', 'project-plan', '/pagesProject/survey'],
  ['项目分组', 'grid', '/pagesProject/group'],
  ['项目统计', 'statistics', '/pagesProject/statistics'],
  ['执行记录', 'history', '/pagesProject/record'],
]
/**
 * The project's own buttons come first, then the pages, which are there whatever the buttons are.
 * `name` serves only to find `ends` and isn't handed on.
 */
export const menuOf = (projectId: string, buttons: OperationButton[]): MenuEntry[] => [
  ...buttons.map(({ name, ...button }) => ({ ...button, ends: ENDS.includes(name) })),
  ...PAGES.map(([text, icon, page]) => ({
    text,
    icon: `qvi qvi-${icon}`,
    func: () => openPage(page, { projectId }),
  })),
]
