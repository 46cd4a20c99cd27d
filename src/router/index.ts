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
/**
 * Resolves to a function that loads a page's code, or to undefined if there is no such page. For the tabs, that doesn't
 * wait for the list of all pages.
 */
async function findPage(path: string): Promise<(() => Promise<PageFile>) | undefined> {
  // Nearly every start shows the workbench, so its code comes with the app's own.
  if (path === HOME) return async () => ({ default: Workbench })
  const load = async () => (await fileOf(path))!()
  if (tabs.some((one) => one.path === path)) return load
  return fileOf(path).then(
    (file) => file && load,
    () => load, // without network, the page's frame shows the failure
  )
}

/** Loads the pages that most users open next, one by one, while the user looks at the first page. */
export async function fetchNextPages() {
  await topPage()?.drawn
  for (const path of [...tabs.map((one) => one.path), '/pagesTask/detail/detail']) {
    await wait(500)
    await fileOf(path)
      .then((file) => file?.())
      .catch(() => {}) // the page loads when it is opened
  }
}

export const LOGIN = '/pagesTeam/login/index'
const PUBLIC = ['/pagesTeam/login/', '/pagesTeam/user/forgetPwd', '/pagesA/webView', '/pages/vornel/easypaywx']

/** Resolves to undefined if a page may open, or to the sign-in page's path if the user must sign in first. */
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
    return LOGIN // the sign-in page tries again, unless the service has refused the token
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
