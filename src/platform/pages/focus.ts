// Whoever has the screen read out hears what has the focus. So what opens takes it, and gives it back when it closes.
import { nextTick } from 'vue'

const isInSight = (one?: Element | null): one is HTMLElement => !!one?.getClientRects().length
const dialogs = () => [...document.querySelectorAll<HTMLElement>('[role="dialog"]')].filter(isInSight)
/** Its dimmed area belongs to it. */
export const isInDialog = (one: Element | null) => !!one?.closest('[role="dialog"], .van-overlay')

/** To the first of these that is in sight, but never to a text field: that would open the keyboard. */
export function giveFocus(...to: (Element | null | undefined)[]) {
  const one = to.filter(isInSight).find((one) => !one.matches(':read-write'))
  if (one && one.tabIndex < 0) one.tabIndex = -1 // a title has none by itself
  one?.focus({ preventScroll: true })
}

/** Where the kit's dialogs, and those with a heading, say what they are about. */
const WORDS =
  'h2, .van-dialog__header, .van-dialog__message, .van-action-sheet__description, .van-picker__title, .van-calendar__header-title'
const wordsOf = (one: Element) => one.getAttribute('aria-label') || one.textContent?.trim()

/** By its own words, else by those of the button that has opened it; its host may know better. Answers what ends it. */
function nameDialog(dialog: HTMLElement, opener: Element | null) {
  const isNamed = dialog.ariaLabel || document.getElementById(dialog.getAttribute('aria-labelledby') ?? '')
  const words = [...dialog.querySelectorAll(WORDS)].map(wordsOf).filter(Boolean).join('，')
  const name = words || (opener?.matches('button, [role="button"]') && wordsOf(opener))
  if (isNamed || !name) return () => {}
  dialog.ariaLabel = name
  return () => dialog.removeAttribute('aria-label')
}

/** The latest last. */
let opened: HTMLElement[] = []
const isOpen = (one: Element) => isInSight(one) && !one.closest('[aria-hidden="true"], [class*="leave-active"]')
let covered: Element[] = []

function uncover() {
  for (const one of covered) one.removeAttribute('aria-hidden')
  covered = []
}
/** Pages themselves say whether they are in front: what is on them is covered. */
const partsOf = (one: Element) => (one.matches('.page-box') ? [...one.children] : [one])

/**
 * Nobody reads or presses what lies beside the dialog in front, but for what is told meanwhile and the dialog's own
 * dimmed area, which closes it. The attribute `inert` would lock everybody out if it were ever left on.
 */
export function coverPage() {
  uncover()
  opened = opened.filter((one) => one.isConnected)
  const front = opened.findLast(isOpen)
  if (!front || front.matches('.van-overlay')) return // what hangs from a label leaves that in reach
  const dimmed = front.previousElementSibling
  for (let at: Element | null = front; at?.parentElement && at.id !== 'app'; at = at.parentElement)
    for (const one of at.parentElement.children)
      if (one !== at && !one.matches('.toast, .overlay, [aria-hidden="true"]')) covered.push(...partsOf(one))
  if (dimmed?.matches('.van-overlay')) covered = covered.filter((one) => one !== dimmed)
  for (const one of covered) one.setAttribute('aria-hidden', 'true')
}

/** Answers what opens in this moment, if something does, and what ends its name. */
async function meetDialog(opener: Element | null) {
  const before = dialogs()
  await null // whoever calls this opens it in the same moment
  await nextTick()
  const dialog = dialogs().findLast((one) => !before.includes(one))
  uncover()
  if (dialog) opened.push(dialog)
  const endName = dialog && nameDialog(dialog, opener)
  if (!dialog?.contains(document.activeElement)) giveFocus(dialog)
  coverPage()
  return endName
}

/** What had the focus before the first of the dialogs that are open. */
let outside: Element | null = null

/** Gives the focus to the dialog that is about to open, if one is. Call what this returns when it closes. */
export function focusDialog() {
  const opener = document.activeElement
  if (!isInDialog(opener)) outside = opener
  let endName: (() => void) | undefined
  meetDialog(opener).then((end) => {
    endName = end
  })
  return () => {
    const { activeElement } = document
    endName?.()
    uncover()
    // The user may have gone on to something else.
    if (endName && (activeElement === document.body || isInDialog(activeElement))) giveFocus(opener, outside)
    meetDialog(opener) // a question may have waited behind this one
  }
}
