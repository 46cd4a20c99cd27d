import { toast } from '@/platform/dialogs'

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
}
