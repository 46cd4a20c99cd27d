import type { Component } from 'vue'
import Workbench from '@/pages/index/index.vue'
import { askWorkbenchAhead } from '@/pages/index/workbench'
import { hideLoading, showLoading, showModal, toast } from '@/platform/dialogs'
import { quitApp } from '@/platform/lifecycle'
import { startPages } from '@/platform/pages/stack'
import type { Tab } from '@/platform/pages/tabs'
import { store } from '@/store'
import { pages, windowDefaults } from './pages'

const files = import.meta.glob<{ default: Component }>([
  '../pages*/**/*.vue',
  '!../pages*/**/components/**',
  '!../pages/index/index.vue',
])
// Nearly every start shows it: it comes with the app, in place of after it.
files['../pages/index/index.vue'] = async () => ({ default: Workbench })
// One page for each shared component, with believable data, for people and for tests; no part of a release.
if (import.meta.env.APP_GALLERY) Object.assign(files, import.meta.glob('../gallery/**/*.vue'))

const pictures = import.meta.glob<string>('../assets/tabbar/*.svg', { eager: true, import: 'default' })
const tab = (path: string, text: string, picture: number): Tab => ({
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

export const LOGIN = '/pagesTeam/login/index'
const PUBLIC = ['/pagesTeam/login/', '/pagesTeam/user/forgetPwd', '/pagesA/webView', '/pages/vornel/easypaywx']

/** Lets a page change through once the user is known, or sends the user to the sign-in page. */
async function guard(path: string): Promise<string | undefined> {
  const { config, account, aiEmployee } = store
  if (!config.deviceId) await config.getDeviceId()
  if (!config.version) await config.getVersion()
  if (PUBLIC.some((one) => path.startsWith(one))) return
  if (!config.token || !config.userKey) return LOGIN
  aiEmployee.loadIfNeeded()
  if (account.userInfo) return
  if (path === tabs[0]!.path) askWorkbenchAhead()
  showLoading('加载中...')
  try {
    await account.getUserInfo({ authFailureRedirect: false })
    aiEmployee.loadIfNeeded({ force: true })
  } catch {
    return LOGIN // the token is kept unless the service refused it: that page tries again
  } finally {
    hideLoading()
  }
}

export const startRouter = () =>
  startPages({
    pages,
    defaults: windowDefaults,
    tabs: tabs.map((one) => one.path),
    home: tabs[0]!.path,
    load: (path) => files[`..${path}.vue`],
    guard,
    onMissing: () => toast('该功能正在建设中'),
    onLoadError: () => toast('网络错误'),
    onFirstBack: async () => {
      if (await showModal({ title: '提示', content: '您确定要退出应用吗？' })) quitApp()
    },
  })
