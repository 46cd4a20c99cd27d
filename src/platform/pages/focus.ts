// Whoever has the screen read out hears what has the focus. So what opens takes it, and gives it back when it closes.
import { nextTick } from 'vue'

const isInSight = (one?: Element | null): one is HTMLElement => !!one?.getClientRects().length
const dialogs = () => [...document.querySelectorAll<HTMLElement>('[role="dialog"]')].filter(isInSight)
export const isInDialog = (one: Element | null) => !!one?.closest('[role="dialog"]')

/** To the first of these that is in sight, but never to a text field: that would open the keyboard. */
export function giveFocus(...to: (Element | null | undefined)[]) {
  const one = to.filter(isInSight).find((one) => !one.matches(':read-write'))
  if (one && one.tabIndex < 0) one.tabIndex = -1 // a title has none by itself
  one?.focus({ preventScroll: true })
}

async function focusNewDialog() {
  const before = dialogs()
  await null // whoever calls this opens it in the same moment
  await nextTick()
  const opened = dialogs().findLast((one) => !before.includes(one))
  if (!opened?.contains(document.activeElement)) giveFocus(opened)
  return opened
}

/** What had the focus before the first of the dialogs that are open. */
let outside: Element | null = null

/** Gives the focus to the dialog that is about to open, if one is. Call what this returns when it closes. */
export function focusDialog() {
  const opener = document.activeElement
  if (!isInDialog(opener)) outside = opener
  let isOpen = false
  focusNewDialog().then((opened) => (isOpen = !!opened))
  return () => {
    const { activeElement } = document
    // The user may have gone on to something else.
    if (!isOpen || (activeElement !== document.body && !isInDialog(activeElement))) return
    giveFocus(opener, outside)
    focusNewDialog() // a question may have waited behind this one
  }
}
