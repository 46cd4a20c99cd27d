/*
 * Tests a back that comes while a page is still being made. The `find` given to `startPages` waits
 * for "/late" and "/web" until `arrive` is called, which leaves a gap for the back. Each case
 * starts with "/record" on top of "/home".
 */
import { beforeAll, beforeEach, expect, test } from 'vitest'
import type { PagePath } from './options'
import { ask } from './page'
import { openAddress, relaunch, replacePage, stack, startPages, stopBack, userBack } from './stack'

const HOME = '/home' as PagePath
const LATE = '/late' as PagePath
/** Lets the page come that is on its way. */
let arrive = () => {}
const shownElsewhere: unknown[] = []

beforeAll(() =>
  startPages({
    pages: [{ path: '/web', mayShowElsewhere: true }],
    defaults: {},
    tabs: [HOME],
    home: HOME,
    async find(path) {
      if (path === LATE || path === '/web') await new Promise<void>((done) => (arrive = done))
      return async () => ({ default: {}, showElsewhere: (query) => !!shownElsewhere.push(query) })
    },
    guard: async () => undefined,
    onMissing: () => {},
    onFirstBack: () => {},
  }),
)
beforeEach(async () => {
  await relaunch(HOME)
  await openAddress('/record')
})

const open = () => openAddress(LATE)
function openBesideUpload() {
  // Registered before the stop of the page on its way. `openDialog` takes the last match, so this
  // one must not be called.
  stopBack(() => expect.fail('the back means the upload'))
  return open()
}
test.each([
  ['is opened', open, ['/home', '/record']],
  ['is asked', () => ask(LATE), ['/home', '/record']],
  ['is opened while something is uploaded', openBesideUpload, ['/home', '/record']],
  ['may be shown by another app', () => openAddress('/web'), ['/home', '/record']],
  ['takes the place of the one in front', () => replacePage(LATE), ['/home']],
])('a back means the page that is on its way, which doesn’t come: one that %s', async (_, start, left) => {
  // `start` registers its stop before it first waits, so the back can follow at once.
  const started = start()
  await userBack()
  expect(await started).toBeUndefined()
  arrive()
  // Lets the promises released by `arrive` run, so that a page wrongly added would be seen in
  // `stack`.
  await new Promise((done) => setTimeout(done))
  expect(stack.map(({ path }) => path)).toEqual(left)
  expect(shownElsewhere).toEqual([])
})
