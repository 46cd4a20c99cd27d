import { showModal, toast } from '@/platform/dialogs'

export { toast }

type After = () => unknown

/** Shows a message, then calls `after`: at once, or after `delay` milliseconds. */
export function showToast(text: string, after?: After, delay?: number) {
  toast(text)
  if (!after) return
  if (delay) setTimeout(after, delay)
  else after()
}
export const success = showToast
export const error = showToast

export async function confirm(content: string, onOk: After, title = '提示', onCancel?: After) {
  if (await showModal({ title, content })) onOk()
  else onCancel?.()
}

/** For a page that has nothing to show: tells the user why, and closes the page. */
export function pageInitError(page: { close: After }, why?: string) {
  showToast(why || '加载出错请重试!', page.close, 500)
}
