// What a page may ask of its window. Everything registered here ends with the component that registered it.
import { type InjectionKey, inject, onMounted, onUnmounted, type Ref, ref } from 'vue'
import type { QueryInput } from './address'
import type { PagePath } from './options'
import { callHooks, closePage, openPage, type Page, setQuery } from './stack'

export const PAGE: InjectionKey<Page> = Symbol('page')
export const FRAME: InjectionKey<Ref<HTMLElement | undefined>> = Symbol('frame')

/** The page's whole frame: where to teleport a pop-up that may open while the page is pulled down, and moves. */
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
    /** What the page that asked has handed over, such as the present choice. */
    given: page.given,
    /** Hands a result to whoever asked for this page. The last one given counts. */
    answer: (value: unknown) => {
      page.answer = value
    },
    close: () => closePage(page),
    isShown: () => page.shown,
    /** Whether the page has gone for good, and not because the app has started over. */
    isClosed: () => !!page.closed,
    /** For a page that has become the page of a record: a reload then opens that. */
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
    if (page.shown) hook() // a part that joined the page later
    page.hooks.show.add(hook)
  })
  onUnmounted(() => page.hooks.show.delete(hook))
}
export const onPageHide = (hook: () => unknown) => useHook('hide', hook)
/** The indicator stays until the promise that the hook returns has ended. */
export const onPullDownRefresh = (hook: () => unknown) => useHook('pullDownRefresh', hook)
export const onReachBottom = (hook: () => unknown) => useHook('reachBottom', hook)
export const onPageScroll = (hook: (top: number) => unknown) => useHook('scroll', hook)
/** A tap on a title-bar button arrives with its index in the page table's list, also one that came before the page. */
export function onTitleButton(hook: (index: number) => unknown) {
  const page = thisPage()
  useHook('titleButton', hook)
  onMounted(() => {
    const { pressed } = page
    page.pressed = undefined
    if (pressed !== undefined) hook(pressed)
  })
}

/** Asked at each back of the user. True holds the page open: it then deals with the wish itself. */
export function onUserBack(hold: () => boolean | Promise<boolean>) {
  const page = thisPage()
  page.holdBack = hold
  onUnmounted(() => {
    if (page.holdBack === hold) page.holdBack = undefined // and not what has taken its place
  })
}

/**
 * Opens a page that chooses or writes something, hands over what it starts with, and promises the last answer that this
 * very page gave by the time it has gone, or nothing.
 */
export async function ask<T>(path: PagePath, query?: QueryInput, given?: unknown): Promise<T | undefined> {
  const page = await openPage(path, query, given)
  if (!page) return
  page.left?.(undefined) // a second tap's question takes the place of the first
  return new Promise((done) => {
    page.left = (answer) => done(answer as T | undefined)
  })
}
