// What can be made to serve a target: for each kind its lists, its words, and how it is linked.
import { getLinkableAutoTasks, getLinkableProjects, getLinkableTasks, type LinkRequest } from '@/api/targetWork'
import type { ListTab } from '@/common/listTabs'
import type { PagePath } from '@/platform/pages/options'
import { store } from '@/store'
import type { WorkKind, WorkRows } from './work'

export type Row = WorkRows[WorkKind]
interface Category {
  /** As the service knows it, where all of it is to be linked. */
  type: number
  title: string
  load: (asked: { targetId: string; key: string }) => NonNullable<ListTab<Row>['load']>
}
export interface Relation {
  title: string
  kind: WorkKind
  type: LinkRequest['type']
  /** What stands in the place of a list that couldn't be had, where the service gives no reason. */
  failed: string
  /** Opens the page that makes a new one for the target. */
  add?: { text: string; page: PagePath }
  categories: Category[]
}

const projects = (title: string, at: number): Category => ({
  type: at + 1,
  title,
  load: (asked) => (wanted) => getLinkableProjects({ ...wanted, ...asked, planStatus: at + 1 }),
})
const tasks = (title: string, type: number, role: 'executeId' | 'creatorId'): Category => ({
  type,
  title,
  load:
    ({ targetId, key: keyword }) =>
    (wanted) =>
      getLinkableTasks({ ...wanted, targetId, keyword, [role]: store.userInfo?.userId }),
})

export const RELATIONS: Relation[] = [
  {
    title: '任务',
    kind: 'task',
    type: 4,
    failed: '加载任务列表失败',
    add: { text: '创建新任务', page: '/pagesTask/add/add' },
    categories: [tasks('我收到的', 1, 'executeId'), tasks('我发送的', 2, 'creatorId')],
  },
  {
    title: '项目',
    kind: 'project',
    type: 2,
    failed: '加载项目列表失败',
    add: { text: '创建新项目', page: '/pagesProject/create' },
    categories: ['待执行', '执行中', '待评价', '已结束'].map(projects),
  },
  {
    title: '自动化任务',
    kind: 'autoTask',
    type: 5,
    failed: '加载自动化任务失败',
    categories: [
      {
        type: 0,
        title: '自动化任务',
        load:
          ({ targetId, key: keyword }) =>
          (wanted) =>
            getLinkableAutoTasks({ ...wanted, targetId, keyword }),
      },
    ],
  },
]

/** All of a category, or those that were ticked. */
export function linkRequest(id: string, { type }: Relation, category: number, ids?: string[]): LinkRequest {
  const isAuto = type === 5
  if (!ids) return { id, type, isAll: true, ...(!isAuto && { allType: category }) }
  return isAuto
    ? { id, type, autoTaskList: JSON.stringify(ids.map((one) => ({ id: one, cycleNumber: 1 }))) }
    : { id, type, ids: JSON.stringify(ids) }
}
