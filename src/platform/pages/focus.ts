// Screen readers read out what has the focus. So dialogs take it when they open, and give it back when they close.
import { nextTick } from 'vue'

const isInSight = (one?: Element | null): one is HTMLElement => !!one?.getClientRects().length
/** Returns whether an element lies over the page. HTML that people write may hold a "dialog", too, but not there. */
const liesOver = (one: Element) =>
  [one, one.parentElement].some((part) => part && /fixed|absolute/.test(getComputedStyle(part).position))
const dialogs = () =>
  [...document.querySelectorAll<HTMLElement>('[role="dialog"]')].filter((one) => isInSight(one) && liesOver(one))
/** Returns whether an element is in a dialog, or is the dimmed area around one. */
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
 * Returns the element that the user is at: the one with the focus, else the button that he tapped last. iPhones give
 * the focus to no button, and the kit's fields refuse it. Then the page itself may have it.
 */
export const focused = () => (document.activeElement?.matches('body, main') ? tapped : document.activeElement)

/** Returns whether an element is on a page that isn't in front, or is about to leave. */
export const isAway = (one: Element | null) => !!one?.closest('.page-box[aria-hidden="true"], .page-leave-active')

/** Gives the focus to the first of these that is in sight, but never to a text field: that would open the keyboard. */
export function giveFocus(...to: (Element | null | undefined)[]) {
  const one = to.filter(isInSight).find((one) => !one.matches(':read-write'))
  if (one && one.tabIndex < 0) one.tabIndex = -1 // else a title can't take the focus
  one?.focus({ preventScroll: true })
}

/** The elements of a dialog that hold its title or its message. */
const WORDS =
  'h2, .van-dialog__header, .van-dialog__message, .van-action-sheet__description, .van-picker__title, .van-calendar__header-title'
const wordsOf = (one: Element) => one.getAttribute('aria-label') || one.textContent?.trim()

/**
 * Names a dialog that has no name yet: by its title and message, else by the button that has opened it. Returns a
 * function that removes the name.
 */
function nameDialog(dialog: HTMLElement, opener?: Element) {
  const isNamed = dialog.ariaLabel || document.getElementById(dialog.getAttribute('aria-labelledby') ?? '')
  const words = [...dialog.querySelectorAll(WORDS)].map(wordsOf).filter(Boolean).join('，')
  const name = words || (opener?.matches('button, [role="button"]') && wordsOf(opener))
  if (isNamed || !name) return () => {}
  dialog.ariaLabel = name
  return () => dialog.removeAttribute('aria-label')
}

/** The dialogs that were opened, the latest last. */
let opened: HTMLElement[] = []
const isOpen = (one: Element) => isInSight(one) && !one.closest('[aria-hidden="true"], [class*="leave-active"]')
let covered: Element[] = []

function uncover() {
  for (const one of covered) one.removeAttribute('aria-hidden')
  covered = []
}
/** Returns what to hide of an element. Of a page these are its children, as the page sets its own `aria-hidden`. */
const partsOf = (one: Element) => (one.matches('.page-box') ? [...one.children] : [one])

/**
 * Hides all that lies beside the dialog in front from screen readers, except for toasts, covers and the dialog's own
 * dimmed area, which closes it. The attribute `inert` would lock everybody out if it were ever left on.
 */
export function coverPage() {
  uncover()
  opened = opened.filter((one) => one.isConnected)
  const front = opened.findLast(isOpen)
  if (!front || front.matches('.van-overlay')) return // a list below a label leaves the label in reach
  const dimmed = front.previousElementSibling
  for (let at: Element | null = front; at?.parentElement && at.id !== 'app'; at = at.parentElement)
    for (const one of at.parentElement.children)
      if (one !== at && !one.matches('.toast, .overlay, [aria-hidden="true"]')) covered.push(...partsOf(one))
  if (dimmed?.matches('.van-overlay')) covered = covered.filter((one) => one !== dimmed)
  for (const one of covered) one.setAttribute('aria-hidden', 'true')
}

/** What gets the focus back from each dialog: its opener, or else the opener of the first dialog beneath it. */
const waysBack = new WeakMap<Element, Element[]>()
function noteWayBack(dialog: HTMLElement, opener: Element | null) {
  // A dialog that comes back with its page keeps the opener that it had.
  if (!opener?.isConnected || isAway(opener) || dialog.contains(opener)) return
  const beneath = opener.closest('[role="dialog"]') ?? opener.closest('.van-overlay')?.nextElementSibling
  waysBack.set(dialog, [opener, (beneath && waysBack.get(beneath)?.[1]) ?? opener])
}

/** Gives a name and the focus to the dialog that opens now. Resolves to that dialog, or to undefined if none opens. */
async function meetDialog(opener: Element | null) {
  const before = dialogs()
  await null // the caller opens the dialog right after the call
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
  await new Promise(requestAnimationFrame) // a form that asks while it is being sent is locked until now
  if (document.activeElement === document.body) giveFocus(...way)
}

/** Gives the focus to the dialog that is about to open, if one is. Call the returned function when it closes. */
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
    // The focus stays where it is if the user has gone on to something else.
    if (activeElement === document.body || isInDialog(activeElement)) leadBack(back)
    meetDialog(focused()) // another question may have waited
  }
}
