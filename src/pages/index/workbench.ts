/*
 * Holds the state behind the workbench: what it shows, the badges it sets and the moments at which
 * it loads again. The first full refresh comes from the watcher on the user, once that user is let
 * in; later ones follow a pull, a change of team or a long absence. A short absence and events
 * from elsewhere load less. A full refresh loads the main parts at once and leaves confirmations,
 * standards and the look for a newer app to a timer.
 */
import { useDebounceFn, useTimeoutFn } from '@vueuse/core'
import { reactive, ref, watch } from 'vue'
import { getMySystemStandardExecuteInfo } from '@/api/standard'
import * as workbenchApi from '@/api/workbench'
import { askAhead } from '@/common/ahead'
import { useAnswer } from '@/common/answer'
import { BusinessType, onBusinessUpdate } from '@/common/businessUpdate'
import { setTabBarBadge } from '@/common/mapp/checks'
import { noticeJump } from '@/common/noticeJump'
import { handleQuickData } from '@/common/quickData'
import { upOperation } from '@/common/usage'
import { showModal, toast } from '@/platform/dialogs'
import { useEvent } from '@/platform/events'
import { onPageHide, onPageShow, onPullDownRefresh, usePage } from '@/platform/pages/page'
import { openAddress, openPage } from '@/platform/pages/stack'
import { setIconBadge } from '@/platform/push'
import { getStorage, removeStorage } from '@/platform/storage'
import type { Envelope } from '@/service/request'
import { store } from '@/store'

/**
 * Adds to the interface of the events module, so that useEvent knows these names and what each
 * carries.
 */
declare module '@/platform/events' {
  interface AppEvents {
    /** The user belongs to another team now. */
    switchTeamSuccess: undefined
    /** Opens a page on top of the workbench; its address is URI-encoded. */
    redirectTo: { url: string }
  }
}

/**
 * Five minutes in milliseconds; an absence of exactly this length still counts as short.
 */
const LONG_AWAY = 300000

/**
 * Named once, so that asking ahead and the later load put the same question, for the first 10
 * rows.
 */
const getRewards = () => workbenchApi.getWaitRewardTasks({ offset: 0, limit: 10 })
export const askWorkbenchAhead = () =>
  askAhead([
    workbenchApi.getIconButtonList,
    workbenchApi.getWeekTaskReview,
    workbenchApi.getWeekScoreReview,
    workbenchApi.getReceiveCount,
    getRewards,
  ])

/** The workbench asks often and by itself: only of what the service refuses some questions tell. */
const tellRefusal = ({ statusCode, msg }: { statusCode: number; msg: string }) => statusCode > 100 && toast(msg)
/**
 * Joins a question with the way its answer is read. Unless a caller passes tellRefusal, a refusal
 * stays silent. The reactive wrapper lets refs in the result be read without .value.
 */
const useShown = <T, Row, Shown>(
  ask: () => Promise<Envelope<T, Row>>,
  read: (answer: Envelope<T, Row>) => Shown,
  tell: typeof tellRefusal = () => false,
) => reactive(useAnswer(ask, read, tell))

function useCounts() {
  const waiting = useShown(workbenchApi.getReceiveCount, ({ data: { waitCount, taskCount } }) => {
    setIconBadge(waitCount)
    setTabBarBadge(0, waitCount)
    setTabBarBadge(1, taskCount)
  })
  // The count is the second part of url, split at "|": "a|7" gives 7. Without a number there the
  // badge keeps what it shows, rather than being cleared.
  const unread = useShown(workbenchApi.getNoticeCount, ({ url = '' }) => {
    const count = Number.parseInt(url.split('|')[1] ?? '', 10)
    if (!Number.isNaN(count)) setTabBarBadge(2, count)
  })
  return () => Promise.all([waiting.load(), unread.load()])
}

/** What the workbench shows, and when it asks for it again. */
export function useWorkbench() {
  const page = usePage()
  const tiles = useShown(workbenchApi.getIconButtonList, ({ data }) => data.custom.map(handleQuickData))
  const tasks = useShown(workbenchApi.getWeekTaskReview, ({ data: { chartData } }) => ({
    days: chartData.xAxisData,
    series: [
      { name: '已完成', data: chartData.completeData, color: '#1bc8b4' },
      { name: '未完成', data: chartData.noCompleteData, color: '#4892e1' },
    ],
  }))
  const scores = useShown(workbenchApi.getWeekScoreReview, ({ data: { chartData } }) => ({
    days: chartData.xAxisData,
    series: [
      { name: '任务贡献', data: chartData.taskScore, color: '#1bc8b4' },
      { name: '汇报贡献', data: chartData.reportScore, color: '#4892e1' },
      { name: '其他', data: chartData.otherScore, color: '#e7a71c' },
    ],
  }))
  const rewards = useShown(getRewards, ({ total, data }) => (total > 0 ? data : []), tellRefusal)
  onBusinessUpdate({ businessType: BusinessType.task, module: 'rewardTask' }, rewards.load, rewards.load)
  const confirmWork = useShown(workbenchApi.getConfirmWork, ({ data }) => store.work.setConfirmWork(data), tellRefusal)
  const standards = useShown(getMySystemStandardExecuteInfo, ({ data }) => data)
  const getCount = useCounts()
  /** Grows with each look for a newer version of the app. */
  const updateChecks = ref(0)

  // Starting it again before it fires begins the 500 ms anew, so refreshes in quick succession end
  // in one run.
  const afterwards = useTimeoutFn(
    () => {
      confirmWork.load()
      standards.load()
      updateChecks.value += 1
    },
    500,
    { immediate: false },
  )
  // The lighter load, used after a short absence; it leaves out the rewards and all that waits for
  // the timer.
  const catchUp = () => Promise.all([tiles.load(), tasks.load(), scores.load(), getCount()])

  useTimeoutFn(() => store.config.getAppConfig().catch(() => {}), 500)

  // A missing user or status counts as 0, that is, not let in.
  const isLetIn = () => (store.userInfo?.status ?? 0) > 0
  // Set by the first refresh that gets through. Without it the deep watcher below would start a
  // full refresh at each change to the user, including those that a refresh itself may cause by
  // loading the user again.
  let started = false
  async function refresh() {
    if (!isLetIn()) return
    started = true
    afterwards.start()
    await Promise.all([catchUp(), rewards.load()])
  }

  // Whether the company still lacks its authentication is read when the timer fires, not when it
  // starts, so a configuration that arrives within the 1500 ms counts.
  const clientPopupCheck = useTimeoutFn(
    async () => {
      if (!store.userConfig.needEnterpriseAuthentic) return
      const agreed = await showModal({ title: '提示', content: '您的企业尚未认证，是否前往认证？' })
      if (agreed) openPage('/pagesTeam/authentic/index')
    },
    1500,
    { immediate: false },
  )
  // Somebody whom the team has yet to let in sees the workbench fill as soon as that has happened.
  watch(
    () => store.userInfo,
    () => {
      if (started) return
      refresh()
      clientPopupCheck.start()
    },
    { deep: true, immediate: true },
  )

  const notice = getStorage<string>('notice_data')
  if (notice) {
    // Removed before the jump, so that the same notice doesn't lead away again next time. Of its
    // parts, as in "1|x|b7|n9", the second is skipped: type "1", business "b7", notice "n9".
    removeStorage('notice_data')
    const [type, , businessId, noticeId] = notice.split('|')
    noticeJump({ type, businessId, noticeId })
  }

  /** The user's points stand above the chart of where they come from: both tell the same. */
  const withUser = (load: () => unknown) => Promise.all([load(), store.account.getUserInfo().catch(() => {})])

  // Undefined until the page has been hidden once, so the first show loads nothing here and leaves
  // that to the watcher.
  let hiddenAt: number | undefined
  onPageHide(() => {
    hiddenAt = Date.now()
  })
  onPageShow(() => {
    if (!hiddenAt) return
    if (Date.now() - hiddenAt <= LONG_AWAY) return withUser(catchUp)
    upOperation(24, 1)
    return withUser(refresh)
  })
  onPullDownRefresh(() => withUser(refresh))

  // A hidden page can skip this, as coming back to it loads the tiles anyway.
  const renewTiles = () => page.isShown() && tiles.load()
  useEvent('quickTilesSaved', renewTiles)
  useEvent('updateBadge', getCount)
  // A burst of events ends in one load, 300 ms after the last of them.
  const renewSoon = useDebounceFn(() => isLetIn() && Promise.all([getCount(), renewTiles()]), 300)
  useEvent('updateBusinessData', renewSoon)
  useEvent('connected', renewSoon) // what was asked for before may have changed unheard
  // Forgetting the time of hiding keeps the next show from loading a second time what is refreshed
  // here for the new team.
  useEvent('switchTeamSuccess', () => {
    hiddenAt = undefined
    refresh()
  })
  useEvent('redirectTo', ({ url }) => openAddress(decodeURIComponent(url)))

  return { tiles, tasks, scores, rewards, standards, updateChecks }
}
