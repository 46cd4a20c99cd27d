import { toast } from '@/platform/dialogs'
import type { PagePath } from '@/platform/pages/options'
import { openPage } from '@/platform/pages/stack'
import { type Row, textIn } from './visual/loose'

/** By which key a row names its record, and the page that shows it. */
const PAGES: Record<string, [path: PagePath, key: string]> = {
  id: ['/pagesTask/detail/detail', 'id'],
  Id: ['/pagesTask/detail/detail', 'id'],
  taskId: ['/pagesTask/detail/detail', 'id'],
  TaskId: ['/pagesTask/detail/detail', 'id'],
  projectId: ['/pagesProject/detail', 'projectId'],
  objectiveId: ['/pagesTarget/detail', 'targetId'],
  applyId: ['/pagesScore/apply/detail', 'id'],
  reportId: ['/pagesReport/detail/detail', 'id'],
  welfareId: ['/pagesWelfare/detail', 'goodsId'],
}
const IDENTIFIER = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i

/** Opens the record that a row of an answer is about. */
export function openRecord(row: Row) {
  const named = Object.keys(PAGES).map((key) => [key, textIn(row[key])] as const)
  const others = Object.values(row).map((value) => ['id', textIn(value)] as const)
  const [key, id] =
    [...named, ...others].find(([, value]) => IDENTIFIER.test(value)) ?? named.find(([, value]) => value) ?? []
  if (!key || !id) return toast('该记录暂不支持跳转详情')
  const [path, name] = PAGES[key]!
  openPage(path, { [name]: id })
}
