import { toast } from '@/platform/dialogs'

let reading: AbortController | undefined

/**
 * Stops the next tap, and shows the message again. A user who typed on and taps a button at once believes that the
 * field holds his whole number.
 */
function holdNextTap(field: HTMLElement, refusal: string) {
  reading?.abort()
  const now = new AbortController()
  reading = now
  setTimeout(() => now.abort(), 2000)
  function hold(event: Event) {
    now.abort()
    if (event.target === field) return
    event.stopImmediatePropagation()
    event.preventDefault()
    toast(refusal)
  }
  field.ownerDocument.addEventListener('click', hold, { capture: true, signal: now.signal })
}

/**
 * Checks a text that is about to be typed into a number field. The engine and the kit drop signs that they don't know,
 * so that "33,5" would become 335. "。", which Chinese keyboards write for the point, is converted. A comma is refused
 * with a message, as it may mean a point or thousands.
 */
export function typeFigure(event: Event, isWhole = false) {
  const { data } = event as InputEvent
  const text = data?.normalize('NFKC').replaceAll('。', '.').trim()
  if (!text || (text === data && (isWhole ? /^\d+$/ : /^[\d.+-]+$/).test(text))) return
  event.preventDefault()
  const refusal = /[^\d.+-]/.test(text) ? '请只输入数字，小数点用“.”' : isWhole && /\D/.test(text) && '请输入整数'
  if (!refusal) return document.execCommand('insertText', false, text)
  toast(refusal)
  const field = event.target as HTMLElement
  field.blur() // else the next digits would be added to the earlier ones
  holdNextTap(field, refusal)
}
