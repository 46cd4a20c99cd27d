// A stack of live pages. The browser's history holds one guard entry and nothing else: a browser's back, or the
// phone's, puts it back at once and means "the user wants back".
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
  /** What the asking page handed over, beside the address. */
  given?: unknown
  /** What stands in the page's frame: nothing until its code is there, nor when it can't be drawn. */
  content: { view?: Component; failed: boolean }
  /** Kept when the content stands, or has failed. */
  drawn: Promise<unknown>
  options: WindowOptions
  /** The bar as it reads now; the page may change it while it runs. */
  bar: { title: string; buttons: TitleButton[] }
  hooks: { [name in keyof Hooks]: Set<Hooks[name]> }
  /** The title button that was tapped before the page could hear of it. */
  pressed?: number
  refreshing: { value: boolean }
  /** On top, with the app in the foreground. */
  shown: boolean
  /** By its user or by itself. One that is dropped with all others isn't. */
  closed?: boolean
  /** A page that holds the user's back answers true and deals with it by itself. */
  holdBack?: () => boolean | Promise<boolean>
  answer?: unknown
  left?: (answer: unknown) => void
}

export interface PageFile {
  default: Component
  /** Of a page with the option `mayShowElsewhere`. True: another app shows what was asked for, and no page opens here. */
  showElsewhere?: (query: Query) => boolean
}

export interface Settings {
  pages: PageEntry[]
  defaults: WindowOptions
  tabs: PagePath[]
  home: PagePath
  /** Answers what fetches a page's code; nothing where there is no such page. */
  find: (path: string) => Promise<(() => Promise<PageFile>) | undefined>
  /** Runs before every change. An address in answer is opened instead. */
  guard: (path: string) => Promise<PagePath | undefined>
  onMissing: (path: string) => void
  onFirstBack: () => void
}

export const stack = shallowReactive<Page[]>([])
const still = matchMedia('(prefers-reduced-motion: reduce)')
/** How the last change moves on the screen. */
export const motion = shallowRef<'page' | 'none'>('none')
const SLIDE = 300
/** Until then a page slides away. */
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
 * Fills the frame, and says whether the code has come. The frame itself waits neither for the code nor for the time that
 * the content takes.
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

/** For a page that could not be drawn. */
export async function drawAgain(page: Page) {
  page.content.failed = false
  const load = await settings.find(page.path)
  if (!load || (await draw(page.content, load()))) return
  // Some browsers never ask again for code that has failed to come. The app is left for that only when it can come back:
  // without network, the browser's own error page would take its place.
  if ((await answers('/')) && page === topPage()) startAnew()
}

const answers = (address: string) =>
  fetch(address, { cache: 'no-store' }).then(
    ({ ok }) => ok,
    () => false,
  )

/** Loads the app again with the pages that are open. One that was handed values, or has to answer, can't be among them. */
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
  code.catch(() => {}) // told in the page's frame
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

/** What a reload of the app opens the page with, from now on. */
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

/** Whoever has the screen read out hears that another page is about to stand there. */
function tellChanging() {
  document.body.ariaBusy = String(changing.size > 0)
}

/** The same change asked for again while it is under way is a second tap, not a second page. */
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

/** Makes a page, unless the user wants back before it is there: that back means it. */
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

/**
 * Opens a page on top. The promise is kept when it stands; it gives nothing when the page can't be opened, or the user has
 * gone back meanwhile.
 */
export const openPage = (path: PagePath, query?: QueryInput, given?: unknown) => openAddress(path, query, given)

/** The same for an address that nobody can check beforehand, such as one from the service. It may bring its own query. */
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

/** Puts a page in the place of the one on top. Who goes back meanwhile is done with both. */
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

/** Drops the whole stack, tab pages too, and starts again with this page. */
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

/** Shows a tab page as it was left; what lies on top of the tabs is closed. */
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

/** Closes this page wherever it stands by now; does nothing once it has gone. */
export async function closePage(page = topPage()) {
  if (!page || !stack.includes(page) || isTab(page.path)) return
  page.closed = true
  if (stack.length > 1) await change('page', () => stack.splice(stack.indexOf(page), 1))
  else await relaunch(settings.home)
}

const backStops: { page?: Page; instead: () => void }[] = []
/**
 * While a dialog is open, it has the focus and the user's back means it. Call what this returns when it closes. What opens
 * no dialog has no focus to give back.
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
/** The open dialog, unless it waits on a page beneath while the one on top chooses something for it. */
const openDialog = () => backStops.findLast(({ page }) => !page || page === topPage() || !stack.includes(page))

/** Puts the guard entry on top again, where a web page shown inside the app has left entries of its own. */
export function guardHistory() {
  history.replaceState({}, '')
  history.pushState({ guard: true }, '')
}

/** Back means leaving the app, or nothing. */
export const isFirst = (page = topPage()) => !page || stack.length === 1 || isTab(page.path)

/** The user's back, from the phone, the browser or the title bar's arrow. A swipe never leaves the app. */
export async function userBack(how?: 'swipe' | Event) {
  if (performance.now() < leavesUntil) return // the second tap on a page that is leaving
  const dialog = openDialog()
  if (dialog) return dialog.instead()
  const page = topPage()
  if (!page || (await page.holdBack?.())) return
  if (!isFirst(page)) await closePage(page)
  else if (how !== 'swipe') settings.onFirstBack()
}

/** The app went to the background or came back. */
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
  // A link or a reload opens its page with the workbench beneath, unless the user has started over meanwhile.
  const linked = launches
  for (const one of beneath) {
    const page = await makePage(one)
    if (launches !== linked || stack.some(({ path }) => isTab(path))) return
    if (page?.path === readAddress(one).path) stack.unshift(page)
  }
}
