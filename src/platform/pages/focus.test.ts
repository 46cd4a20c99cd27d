/*
 * Tries the focus handling on bare HTML, without the app's pages. Each test calls `focusDialog` or
 * `stopBack` first and inserts the dialog right after, because a new dialog is recognised by
 * comparing those in sight before and after.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { cover } from '../dialogs'
import { focusDialog } from './focus'
import { stopBack } from './stack'

beforeEach(() => {
  // Without a layout, elements have no rectangles, and each would count as out of sight.
  vi.spyOn(Element.prototype, 'getClientRects').mockReturnValue([{}] as unknown as DOMRectList)
})

test('a dialog covers what lies beside it; a text that only calls itself one covers nothing', async () => {
  const covered = async (html: string) => {
    document.body.innerHTML = '<div id="app"><main>任务</main></div>'
    const close = focusDialog()
    document.querySelector('#app')?.insertAdjacentHTML('beforeend', html)
    // Lets a timer pass, so that the promises inside `focusDialog` have settled before the count.
    await vi.waitFor(() => new Promise((done) => setTimeout(done)))
    const { length } = document.querySelectorAll('[aria-hidden]')
    close()
    expect(document.querySelectorAll('[aria-hidden]')).toHaveLength(0)
    return length
  }
  // Only `main` lies beside the dialog, hence 1. Without a fixed or absolute position, the second
  // isn't taken for a dialog.
  expect(await covered('<div role="dialog" style="position: fixed">更多</div>')).toBe(1)
  expect(await covered('<div role="dialog">请看</div>')).toBe(0)
})

test('a dialog that loads something as it opens keeps the focus, and its name, once that is there', async () => {
  document.body.innerHTML = '<div id="app"><button>分享</button></div>'
  document.querySelector('button')?.focus()
  const loaded = cover(new Promise((done) => setTimeout(done, 20)))
  const close = stopBack(() => {})
  document.querySelector('#app')?.insertAdjacentHTML('beforeend', '<div role="dialog" style="position: fixed"></div>')
  await loaded
  await new Promise(requestAnimationFrame)
  const dialog = document.querySelector('[role="dialog"]')
  // The dialog is empty, so its name comes from the button that had the focus.
  expect([document.activeElement, dialog?.ariaLabel]).toEqual([dialog, '分享'])
  close()
})

test('a tap that gives no focus, as on iPhones, is found again on a page without a title, too', async () => {
  document.body.innerHTML = '<div id="app"><main tabindex="-1"><button>更多</button></main></div>'
  const button = document.querySelector('button')
  document.querySelector('main')?.focus()
  // A dispatched click moves no focus: `main` keeps it, and `focused` falls back to the button
  // tapped last.
  button?.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  const close = focusDialog()
  document
    .querySelector('#app')
    ?.insertAdjacentHTML('beforeend', '<div role="dialog" tabindex="-1" style="position: fixed"></div>')
  const dialog = document.querySelector('[role="dialog"]')
  await vi.waitFor(() => expect(document.activeElement).toBe(dialog))
  close()
  // Needs no waiting, as the focus is first given back within `close` itself.
  expect(document.activeElement).toBe(button)
})
