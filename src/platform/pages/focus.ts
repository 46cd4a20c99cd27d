// Whoever has the screen read out hears what has the focus. So what opens takes it, and gives it back when it closes.
import { nextTick } from 'vue'

const isInSight = (one?: Element | null): one is HTMLElement => !!one?.getClientRects().length
/** What people write may call itself a dialog, too, but it can't lie over a page. */
const liesOver = (one: Element) =>
  [one, one.parentElement].some((part) => part && /fixed|absolute/.test(getComputedStyle(part).position))
const dialogs = () =>
  [...document.querySelectorAll<HTMLElement>('[role="dialog"]')].filter((one) => isInSight(one) && liesOver(one))
/** Its dimmed area belongs to it. */
const isInDialog = (one: Element | null) => !!one?.closest('[role="dialog"], .van-overlay')

let tapped: Element | null = null
addEventListener(
  'click',
  ({ target }) => {
    tapped = target instanceof Element ? target.closest('button, [role="button"]') : null
  },
  true,
)
/**
 * What the user is at. Not all that he taps takes the focus: iPhones give it to no button, the kit's fields refuse it. A
 * page without a title has it instead.
 */
export const focused = () => (document.activeElement?.matches('body, main') ? tapped : document.activeElement)

/** On a page that isn't in front, or is about to leave. */
export const isAway = (one: Element | null) => !!one?.closest('.page-box[aria-hidden="true"], .page-leave-active')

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
function nameDialog(dialog: HTMLElement, opener?: Element) {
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

/** Where the focus goes back to from each dialog: to what had opened it, else to what had opened the first beneath it. */
const waysBack = new WeakMap<Element, Element[]>()
function noteWayBack(dialog: HTMLElement, opener: Element | null) {
  // A dialog comes back with its page by itself: what had opened it is known.
  if (!opener?.isConnected || isAway(opener) || dialog.contains(opener)) return
  const beneath = opener.closest('[role="dialog"]') ?? opener.closest('.van-overlay')?.nextElementSibling
  waysBack.set(dialog, [opener, (beneath && waysBack.get(beneath)?.[1]) ?? opener])
}

/** Answers what opens in this moment, if something does, and what ends its name. */
async function meetDialog(opener: Element | null) {
  const before = dialogs()
  await null // whoever calls this opens it in the same moment
  await nextTick()
  const dialog = dialogs().findLast((one) => !before.includes(one))
  uncover()
  if (!dialog) return coverPage()
  opened = [...opened.filter((one) => one !== dialog), dialog]
  noteWayBack(dialog, opener)
  const endName = nameDialog(dialog, waysBack.get(dialog)?.[0])
  if (!dialog.contains(document.activeElement)) giveFocus(dialog)
  coverPage()
  return { dialog, endName }
}

async function leadBack(way: Element[]) {
  giveFocus(...way)
  await new Promise(requestAnimationFrame) // a form that has asked in the middle of its sending is closed until now
  if (document.activeElement === document.body) giveFocus(...way)
}

/** Gives the focus to the dialog that is about to open, if one is. Call what this returns when it closes. */
export function focusDialog() {
  let met: Awaited<ReturnType<typeof meetDialog>>
  meetDialog(focused()).then((one) => {
    met = one
  })
  return () => {
    const { activeElement } = document
    const back = (met && waysBack.get(met.dialog)) ?? []
    met?.endName()
    uncover()
    // The user may have gone on to something else.
    if (activeElement === document.body || isInDialog(activeElement)) leadBack(back)
    meetDialog(focused()) // a question may have waited behind this one
  }
}
