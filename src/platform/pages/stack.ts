// The stack of open pages. The browser's history only holds one guard entry. When the browser or the phone goes back,
// the entry is restored at once, and `userBack` decides what happens.
import { type Component, nextTick, reactive, shallowReactive, shallowRef } from 'vue'
import { type Query, type QueryInput, readAddress, writeAddress } from './address'
import { focusDialog } from './focus'
import type { PageEntry, PagePath, TitleButton, WindowOptions } from './options'

type Hooks = {
  show: () => unknown
  hide: () => unknown
  pullDownRefresh: () => unknown
  reachBottom: () => unknown
  scroll: (top: number) => unknown
  titleButton: (index: number) => unknown
}

export interface Page {
  id: number
  path: string
  query: Query
  /** The value that the page was opened with, beside its query. */
  given?: unknown
  /** The page's component. There is none until its code has come, or if that has failed. */
  content: { view?: Component; failed: boolean }
  /** Resolves when the content is there, or has failed. */
  drawn: Promise<unknown>
  options: WindowOptions
  /** The title bar's present texts, which the page may change. */
  bar: { title: string; buttons: TitleButton[] }
  hooks: { [name in keyof Hooks]: Set<Hooks[name]> }
  /** The index of a title button that was tapped before the page had a hook for it. */
  pressed?: number
  refreshing: { value: boolean }
  /** Whether the page is on top, and the app in the foreground. */
  shown: boolean
  /** Whether the user or the page itself has closed it. Not set if it was dropped with all others. */
  closed?: boolean
  /** Called when the user wants back. Returns true if the page stays open and deals with that itself. */
  holdBack?: () => boolean | Promise<boolean>
  answer?: unknown
  left?: (answer: unknown) => void
}

export interface PageFile {
  default: Component
  /** For pages with the option `mayShowElsewhere`. Returns true if another app opens in place of the page. */
  showElsewhere?: (query: Query) => boolean
}

export interface Settings {
  pages: PageEntry[]
  defaults: WindowOptions
  tabs: PagePath[]
  home: PagePath
  /** Resolves to a function that loads the page's code, or to undefined if there is no such page. */
  find: (path: string) => Promise<(() => Promise<PageFile>) | undefined>
  /** Called before a page is made. If it resolves to a path, that page is opened instead. */
  guard: (path: string) => Promise<PagePath | undefined>
  onMissing: (path: string) => void
  onFirstBack: () => void
}

export const stack = shallowReactive<Page[]>([])
const still = matchMedia('(prefers-reduced-motion: reduce)')
/** How the last change of the stack is animated. */
export const motion = shallowRef<'page' | 'none'>('none')
const SLIDE = 300
/** The time, by `performance.now()`, until which a closed page slides away. */
let leavesUntil = 0
let foreground = true
const changing = new Map<string, Promise<Page | undefined>>()
let settings: Settings
let made = 0
let launches = 0

export const topPage = (): Page | undefined => stack[stack.length - 1]
const isTab = (path: string) => settings.tabs.some((tab) => tab === path)

export function callHooks<N extends keyof Hooks>(page: Page | undefined, name: N, ...values: Parameters<Hooks[N]>) {
  return Promise.all([...(page?.hooks[name] ?? [])].map((hook) => (hook as (...v: unknown[]) => unknown)(...values)))
}

export function pressTitleButton(page: Page, index: number) {
  if (page.hooks.titleButton.size) callHooks(page, 'titleButton', index)
  else page.pressed = index
}

export const framePainted = () => new Promise<void>((done) => requestAnimationFrame(() => setTimeout(done)))

/**
 * Puts the page's component into `content`, and resolves to whether its code has come. Waits for `frame` first, so that
 * the user sees the empty frame at once.
 */
async function draw(content: Page['content'], code: Promise<PageFile>, frame?: Promise<void>) {
  await frame
  try {
    content.view = (await code).default
    return true
  } catch (error) {
    console.debug('draw', error)
    content.failed = true
    return false
  }
}

/** Loads a page again whose content has failed. */
export async function drawAgain(page: Page) {
  page.content.failed = false
  const load = await settings.find(page.path)
  if (!load || (await draw(page.content, load()))) return
  // Some browsers never load code again that has failed once: then the whole app is reloaded. That needs the network,
  // as the browser's own error page would otherwise take the app's place.
  if ((await answers('/')) && page === topPage()) startAnew()
}

const answers = (address: string) =>
  fetch(address, { cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  )

/** Reloads the app with the pages that are open. Pages that were given a value, or must answer, can't be restored. */
function startAnew() {
  const alone = stack.filter(({ given, left }) => given === undefined && !left)
  const [first = settings.home, ...beneath] = alone.map(({ path, query }) => writeAddress(path, query)).reverse()
  history.replaceState({ guard: true, beneath }, '', first)
  location.reload()
}

async function makePage(address: string, more?: QueryInput, isWanted = () => true): Promise<Page | undefined> {
  const { path, query } = readAddress(address, more)
  const load = await settings.find(path)
  if (!load) {
    settings.onMissing(path)
    return
  }
  const code = load()
  code.catch(() => {}) // the page's frame shows the failure
  const instead = await settings.guard(path)
  if (instead) return topPage()?.path === instead ? undefined : makePage(instead, {}, isWanted)
  const options = { ...settings.defaults, ...settings.pages.find((page) => page.path === path) }
  const { showElsewhere } = (options.mayShowElsewhere && (await code.catch(() => undefined))) || {}
  if (isWanted() && showElsewhere?.(query)) return
  const content = shallowReactive({ failed: false })
  return {
    id: ++made,
    path,
    query,
    content,
    drawn: draw(content, code, stack.length ? framePainted() : undefined),
    options,
    bar: reactive({
      title: options.navigationBarTitleText ?? '',
      buttons: ((options.titleNView || undefined)?.buttons ?? []).map((button) => ({ ...button })),
    }),
    refreshing: reactive({ value: false }),
    shown: false,
    hooks: {
      show: new Set(),
      hide: new Set(),
      pullDownRefresh: new Set(),
      reachBottom: new Set(),
      scroll: new Set(),
      titleButton: new Set(),
    },
  }
}

const showAddress = () => {
  const page = topPage()
  if (page) history.replaceState({ guard: true }, '', writeAddress(page.path, page.query))
}

/** Changes the query with which a reload of the app opens the page. */
export function setQuery(page: Page, query: QueryInput) {
  page.query = readAddress(page.path, query).query
  showAddress()
}

function setShown(page: Page | undefined, shown: boolean) {
  if (!page || page.shown === shown) return
  page.shown = shown
  callHooks(page, shown ? 'show' : 'hide')
}

async function change(how: typeof motion.value, edit: () => void) {
  const before = [...stack]
  const shown = topPage()
  motion.value = still.matches ? 'none' : how
  edit()
  if (motion.value === 'page' && stack.length < before.length) leavesUntil = performance.now() + SLIDE
  const now = topPage()
  if (shown !== now) {
    setShown(shown, false)
    showAddress()
  }
  for (const page of before) if (!stack.includes(page)) page.left?.(page.answer)
  await nextTick()
  if (now === topPage()) setShown(now, foreground)
}

/** Tells screen readers that another page is about to open. */
function tellChanging() {
  document.body.ariaBusy = String(changing.size > 0)
}

/** Runs a change of the stack. If the same one is still under way, it was a second tap, and nothing new begins. */
function once(how: string, address: string, query: QueryInput | undefined, run: () => Promise<Page | undefined>) {
  const key = JSON.stringify([how, address, query])
  const running =
    changing.get(key) ??
    run().finally(() => {
      changing.delete(key)
      tellChanging()
    })
  changing.set(key, running)
  tellChanging()
  return running
}

/** Makes a page. If the user goes back before it is ready, calls `instead` and resolves to undefined. */
const unlessBack = (make: (isWanted: () => boolean) => Promise<Page | undefined>, instead = () => {}) =>
  new Promise<Page | undefined>((done, fail) => {
    let isWanted = true
    const giveUp = () => {
      isWanted = false
      release()
      done(undefined)
      instead()
    }
    const release = stopBack(giveUp, () => {})
    make(() => isWanted)
      .then(done, fail)
      .finally(release)
  })

/** Opens a page on top, and resolves to it; to undefined if that fails, or if the user has gone back meanwhile. */
export const openPage = (path: PagePath, query?: QueryInput, given?: unknown) => openAddress(path, query, given)

/** Like `openPage`, for an address that isn't known beforehand, such as one from the service. It may hold a query. */
export function openAddress(address: string, query?: QueryInput, given?: unknown): Promise<Page | undefined> {
  const { path } = readAddress(address)
  if (isTab(path)) return showTab(path)
  return once('open', address, query, async () => {
    const page = await unlessBack((isWanted) => makePage(address, query, isWanted))
    if (page) page.given = given
    if (page) await change('page', () => stack.push(page))
    return page
  })
}

/** Replaces the page on top by another one. If the user goes back meanwhile, the page on top closes, too. */
export function replacePage(path: PagePath, query?: QueryInput) {
  const old = topPage()
  return once('replace', path, query, async () => {
    const page = await unlessBack(
      (isWanted) => makePage(path, query, isWanted),
      () => closePage(old),
    )
    const at = old ? stack.indexOf(old) : -1
    if (page) await change('none', () => (at < 0 ? stack.push(page) : stack.splice(at, 1, page)))
    return page
  })
}

/** Drops all pages, the tabs' pages too, and opens this one. */
export const relaunch = (path: PagePath, query?: QueryInput) => startOver(path, query)

function startOver(address: string, query?: QueryInput) {
  return once('relaunch', address, query, async () => {
    const page = await makePage(address, query)
    if (!page) return
    launches++
    await change('none', () => stack.splice(0, stack.length, page))
    return page
  })
}

/** Shows a tab's page as the user has left it. Drops the pages that lie on top of the tabs. */
export const switchTab = (path: PagePath) => showTab(path)

function showTab(path: string) {
  return once('tab', path, undefined, async () => {
    const page = stack.find((one) => one.path === path) ?? (await makePage(path))
    if (!page) return
    const others = stack.filter((one) => isTab(one.path) && one.path !== path)
    await change('none', () => stack.splice(0, stack.length, ...others, page))
    return page
  })
}

/** Closes a page, even if others lie on top of it. Does nothing if it is a tab's page, or has already gone. */
export async function closePage(page = topPage()) {
  if (!page || !stack.includes(page) || isTab(page.path)) return
  page.closed = true
  if (stack.length > 1) await change('page', () => stack.splice(stack.indexOf(page), 1))
  else await relaunch(settings.home)
}

const backStops: { page?: Page; instead: () => void }[] = []
/**
 * Call this when a dialog opens. The dialog gets the focus, and the user's back calls `instead`. Call the returned
 * function when it closes: `giveBack` returns the focus. Pass an empty `giveBack` if no dialog opens.
 */
export function stopBack(instead: () => void, giveBack = focusDialog()) {
  const stop = { page: topPage(), instead }
  backStops.push(stop)
  return () => {
    const at = backStops.indexOf(stop)
    if (at < 0) return
    backStops.splice(at, 1)
    giveBack()
  }
}
/** Returns the open dialog. One on a page beneath doesn't count: it waits while the user chooses something for it. */
const openDialog = () => backStops.findLast(({ page }) => !page || page === topPage() || !stack.includes(page))

/** Puts the guard entry on top of the history, also after a web page inside the app has left entries of its own. */
export function guardHistory() {
  history.replaceState({}, '')
  history.pushState({ guard: true }, '')
}

/** Returns whether there is no page to go back to: the user's back would leave the app. */
export const isFirst = (page = topPage()) => !page || stack.length === 1 || isTab(page.path)

/** Called when the user wants back: by the phone, the browser, the title bar or a swipe, which never leaves the app. */
export async function userBack(how?: 'swipe' | Event) {
  if (performance.now() < leavesUntil) return // a second tap, while the page slides away
  const dialog = openDialog()
  if (dialog) return dialog.instead()
  const page = topPage()
  if (!page || (await page.holdBack?.())) return
  if (!isFirst(page)) await closePage(page)
  else if (how !== 'swipe') settings.onFirstBack()
}

/** Called when the app goes to the background, and when it comes back. */
export function setForeground(now: boolean) {
  foreground = now
  setShown(topPage(), now)
}

export async function startPages(given: Settings) {
  settings = given
  const address = location.pathname + location.search
  const { path } = readAddress(address)
  const known = path !== '/' && (await settings.find(path))
  const beneath: string[] = history.state?.beneath ?? [settings.home]
  if (!history.state?.guard) guardHistory()
  addEventListener('popstate', () => {
    if (history.state?.guard) return
    history.pushState({ guard: true }, '')
    showAddress()
    userBack()
  })
  await startOver(known ? address : settings.home)
  const first = topPage()
  if (first && (isTab(first.path) || first.path !== path)) return
  // After a link or a reload, `beneath` goes under the page, unless the user has started over meanwhile.
  const linked = launches
  for (const one of beneath) {
    const page = await makePage(one)
    if (launches !== linked || stack.some(({ path }) => isTab(path))) return
    if (page?.path === readAddress(one).path) stack.unshift(page)
  }
}
