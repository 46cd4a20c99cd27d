import { wait } from '@/common/submit'
import Workbench from '@/pages/index/index.vue'
import { askWorkbenchAhead } from '@/pages/index/workbench'
import { cover, showModal, toast } from '@/platform/dialogs'
import { quitApp } from '@/platform/lifecycle'
import type { PagePath } from '@/platform/pages/options'
import { type PageFile, startPages, topPage } from '@/platform/pages/stack'
import type { Tab } from '@/platform/pages/tabs'
import { store } from '@/store'
import { pages, windowDefaults } from './pages'

const pictures = import.meta.glob<string>('../assets/tabbar/*.svg', { eager: true, query: '?raw', import: 'default' })
const tab = (path: PagePath, text: string, picture: number): Tab => ({
  path,
  text,
  icon: pictures[`../assets/tabbar/tabbar_${picture}.svg`]!,
  selectedIcon: pictures[`../assets/tabbar/tabbar_${picture}a.svg`]!,
})
export const tabs = [
  tab('/pages/index/index', '工作台', 1),
  tab('/pages/task/index', '任务', 2),
  tab('/pages/notice/index', '消息', 4),
  tab('/pages/user/index', '我的', 5),
]

const HOME = tabs[0]!.path

const fileOf = async (path: string) => (await import('./files')).files[`..${path}.vue`]
/** Answers what fetches a page, or nothing for one that isn't built yet. A tab opens without a look at the list. */
async function findPage(path: string): Promise<(() => Promise<PageFile>) | undefined> {
  // Nearly every start shows the workbench: it comes with the app, in place of after it.
  if (path === HOME) return async () => ({ default: Workbench })
  const load = async () => (await fileOf(path))!()
  if (tabs.some((one) => one.path === path)) return load
  return fileOf(path).then(
    (file) => file && load,
    () => load, // without network the page tells so itself
  )
}

/** What most users open next is fetched while they look at the first page, one after the other. */
export async function fetchNextPages() {
  await topPage()?.drawn
  for (const path of [...tabs.map((one) => one.path), '/pagesTask/detail/detail']) {
    await wait(500)
    await fileOf(path)
      .then((file) => file?.())
      .catch(() => {}) // it is fetched when it is opened
  }
}

export const LOGIN = '/pagesTeam/login/index'
const PUBLIC = ['/pagesTeam/login/', '/pagesTeam/user/forgetPwd', '/pagesA/webView', '/pages/vornel/easypaywx']

/** Lets a page change through once the user is known, or sends the user to the sign-in page. */
async function guard(path: string): Promise<PagePath | undefined> {
  const { config, account, aiEmployee } = store
  if (!config.deviceId) await config.getDeviceId()
  if (!config.version) await config.getVersion()
  if (PUBLIC.some((one) => path.startsWith(one))) return
  if (!config.token || !config.userKey) return LOGIN
  aiEmployee.loadIfNeeded()
  if (account.userInfo) return
  if (path === HOME) askWorkbenchAhead()
  try {
    await cover(account.getUserInfo({ authFailureRedirect: false }), '加载中...')
    aiEmployee.loadIfNeeded({ force: true })
  } catch {
    return LOGIN // the token is kept unless the service refused it: that page tries again
  }
}

export const startRouter = () =>
  startPages({
    pages,
    defaults: windowDefaults,
    tabs: tabs.map((one) => one.path),
    home: HOME,
    find: findPage,
    guard,
    onMissing: () => toast('该功能正在建设中'),
    onFirstBack: async () => {
      if (await showModal({ title: '提示', content: '您确定要退出应用吗？' })) quitApp()
    },
  })
