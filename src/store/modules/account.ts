import { defineStore } from 'pinia'
import * as userApi from '@/api/user'
import { openPage, stack } from '@/platform/pages/stack'
import { guid } from '@/service/ids'
import { answerOf } from '@/service/request'

const WIZARD = '/pagesTeam/user/reg/reg'

/** Opens the wizard for a user without a team. Waits for the app's first page, which would drop the wizard. */
const openWizard = () =>
  setTimeout(() => {
    if (!stack.length) openWizard()
    else if (!stack.some((page) => page.path === WIZARD)) openPage(WIZARD, { step: 1 })
  }, 200)

/** Counts the calls for the user's record. The answers to all calls up to `outdated` are ignored. */
let asked = 0
let outdated = 0

export const useAccount = defineStore('account', {
  state: () => ({
    /** The signed-in user; none until loaded. */
    userInfo: undefined as userApi.UserRecord | undefined,
    userConfig: {
      enableUploadDouShopData: false,
      enableBatchImportApply: false,
      needEnterpriseAuthentic: false,
    } as userApi.UserConfig,
  }),
  actions: {
    /** Sets the user; if undefined, the next page loads him. Answers on their way are about the former user or team. */
    setUserInfo(userInfo: userApi.UserRecord | undefined) {
      outdated = asked
      this.userInfo = userInfo
    },
    /** Loads the user's record. Rejects with the answer if the service refuses. The user's settings may come later. */
    async getUserInfo({ authFailureRedirect = true } = {}) {
      const mine = ++asked
      const coming = userApi.getUserInfo({ authFailureRedirect })
      this.getUserConfig() // a sign-in that has ended opens the sign-in page by itself
      const answer = await coming
      if (answer.statusCode !== 100 || mine <= outdated) throw answer
      const isNews = this.userInfo?.enterpriseId !== guid // a user who has left the wizard stays out of it
      this.userInfo = answer.data
      if (answer.data.enterpriseId === guid && isNews) openWizard()
      return answer.data
    },
    /** Loads the user's settings. Without an answer the former ones stay. */
    async getUserConfig() {
      const { statusCode, data } = await answerOf(userApi.getUserConfig())
      if (statusCode === 100) this.userConfig = data
    },
  },
})
