import { type QrCodeTarget, resolveQrCode } from '@/api/assuranceTask'
import type { PagePath } from '@/platform/pages/options'
import { openPage, replacePage, topPage } from '@/platform/pages/stack'
import type { Envelope } from '@/service/request'

/** For each `targetType`: the page to open, the id that it needs, and what else is added to its query. */
const PAGES: Record<string, [page: PagePath, needs: keyof QrCodeTarget, more?: object]> = {
  task: ['/pagesA/assuranceTask/taskSubmit', 'taskId', { autoStart: 1 }],
  objectTaskList: ['/pagesA/assuranceTask/objectTasks', 'objectId'],
  objectStatus: ['/pagesA/assuranceTask/objectStatus', 'objectId'],
  feedbackCreate: ['/pagesA/assuranceTask/feedbackCreate', 'objectId'],
}

export interface RouteResult {
  success: boolean
  /** Undefined if the service couldn't be asked. */
  response?: Envelope<unknown>
  errorType?: 'resolve' | 'unsupported'
}

/**
 * Asks the service what a scanned duty code stands for. Opens the page for it, unless the user is on another page by
 * then.
 */
export async function routeAssuranceTaskQrCode(scanContent: string, replace = false): Promise<RouteResult> {
  const asker = topPage()
  const response = await resolveQrCode({ content: scanContent }).catch(() => undefined)
  if (response?.statusCode !== 100) return { success: false, response, errorType: 'resolve' }
  const { targetType = '', taskId, objectId, objectName } = response.data ?? {}
  const [page, needs, more] = PAGES[targetType] ?? []
  if (!page || !needs || !response.data?.[needs]) return { success: false, response, errorType: 'unsupported' }
  const open = replace ? replacePage : openPage
  if (topPage() === asker) open(page, { taskId, objectId, objectName, scanContent, ...more })
  return { success: true, response }
}
