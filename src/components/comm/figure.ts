import { toast } from '@/platform/dialogs'

let reading: AbortController | undefined

/** Whoever went on typing and taps a button at once believes that the whole figure stands there: he reads first. */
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
 * Looks at what is about to be typed into a figure. The engine and the kit drop whatever they don't know: "33,5" would
 * become 335. Chinese keyboards write "。" for the point; a comma may mean a point or thousands, so the user is asked.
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
  field.blur() // or the next digits would join those before
  holdNextTap(field, refusal)
}
