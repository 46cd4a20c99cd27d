// What a page, or a component on it, can do with its window. Hooks are removed when their component is unmounted.
import { type InjectionKey, inject, onMounted, onUnmounted, type Ref, ref } from 'vue'
import type { QueryInput } from './address'
import type { PagePath } from './options'
import { callHooks, closePage, openPage, type Page, setQuery } from './stack'

export const PAGE: InjectionKey<Page> = Symbol('page')
export const FRAME: InjectionKey<Ref<HTMLElement | undefined>> = Symbol('frame')

/** The element of the whole page. Pop-ups that may open while the content is pulled down are teleported there. */
export const usePageFrame = () => inject(FRAME, ref())

function thisPage(): Page {
  const page = inject(PAGE)
  if (!page) throw new Error('only a page, or a component on one, has a window')
  return page
}

export function usePage() {
  const page = thisPage()
  return {
    path: page.path,
    /** What the page was opened with, as plain text. */
    query: page.query,
    /** The value that the page was opened with, beside its query, such as the present choice. */
    given: page.given,
    /** Sets the result of the `ask` that has opened this page. The last one counts. */
    answer: (value: unknown) => {
      page.answer = value
    },
    close: () => closePage(page),
    isShown: () => page.shown,
    /** Whether the user or the page itself has closed it. False if it went because the app has started over. */
    isClosed: () => !!page.closed,
    /** Changes the query with which a reload opens the page, such as after it has made its record. */
    setQuery: (query: QueryInput) => setQuery(page, query),
    setTitle: (title: string) => {
      page.bar.title = title
    },
    setTitleButton: (index: number, text: string) => {
      const button = page.bar.buttons[index]
      if (button) button.text = text
    },
    setTitleButtons: (buttons: Page['bar']['buttons']) => {
      page.bar.buttons = buttons
    },
    /** Shows the refresh indicator and runs the page's pull-down refresh, as if the user had pulled. */
    refresh: () => refreshPage(page),
  }
}

export async function refreshPage(page: Page) {
  page.refreshing.value = true
  try {
    await callHooks(page, 'pullDownRefresh')
  } finally {
    page.refreshing.value = false
  }
}

function useHook<N extends keyof Page['hooks']>(name: N, hook: Page['hooks'][N] extends Set<infer H> ? H : never) {
  const hooks = thisPage().hooks[name] as Set<typeof hook>
  hooks.add(hook)
  onUnmounted(() => hooks.delete(hook))
}

/** Runs when the page is first seen, and at each return to it: from a page above, or from another app. */
export function onPageShow(hook: () => unknown) {
  const page = thisPage()
  onMounted(() => {
    if (page.shown) hook() // this component was added later
    page.hooks.show.add(hook)
  })
  onUnmounted(() => page.hooks.show.delete(hook))
}
export const onPageHide = (hook: () => unknown) => useHook('hide', hook)
/** The indicator stays until the promise that the hook returns has ended. */
export const onPullDownRefresh = (hook: () => unknown) => useHook('pullDownRefresh', hook)
export const onReachBottom = (hook: () => unknown) => useHook('reachBottom', hook)
export const onPageScroll = (hook: (top: number) => unknown) => useHook('scroll', hook)
/** Calls the hook with the index of a tapped title button, also if the tap came before the page's code. */
export function onTitleButton(hook: (index: number) => unknown) {
  const page = thisPage()
  useHook('titleButton', hook)
  onMounted(() => {
    const { pressed } = page
    page.pressed = undefined
    if (pressed !== undefined) hook(pressed)
  })
}

/** Calls `hold` whenever the user wants back. If it returns true, the page stays open and deals with that itself. */
export function onUserBack(hold: () => boolean | Promise<boolean>) {
  const page = thisPage()
  page.holdBack = hold
  onUnmounted(() => {
    if (page.holdBack === hold) page.holdBack = undefined // another component may have set its own
  })
}

/**
 * Opens a page where the user chooses or writes something, and hands `given` over to it. Once that page has closed,
 * resolves to its last `answer`, or to undefined if it gave none.
 */
export async function ask<T>(path: PagePath, query?: QueryInput, given?: unknown): Promise<T | undefined> {
  const page = await openPage(path, query, given)
  if (!page) return
  page.left?.(undefined) // after a second tap, the latest call gets the answer
  return new Promise((done) => {
    page.left = (answer) => done(answer as T | undefined)
  })
}
