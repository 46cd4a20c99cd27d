import type { QuickTile } from '@/api/workbench'
import { toast } from '@/platform/dialogs'
import { emit } from '@/platform/events'
import { openAddress } from '@/platform/pages/stack'
import { sendBefore } from './report'

/** Opens the page of a quick tile. */
export async function turnTemplate({ value, url, tabbar }: QuickTile) {
  if (value === 'XJHB') return sendBefore()
  if (!url) return toast('该功能正在建设中')
  const page = await openAddress(url)
  if (!tabbar) return
  await page?.drawn // only then does the page listen to events
  if (page && value === 'ZXGZ') emit('taskChangeClass', { data: 2 })
}
