import { defineStore } from 'pinia'
import * as userApi from '@/api/user'
import { openPage, stack } from '@/platform/pages/stack'
import { guid } from '@/service/ids'
import { answerOf } from '@/service/request'

const WIZARD = '/pagesTeam/user/reg/reg'

/** For a user without a team. Waits for the first page, which drops all that was opened before it. */
const openWizard = () =>
  setTimeout(() => {
    if (!stack.length) openWizard()
    else if (!stack.some((page) => page.path === WIZARD)) openPage(WIZARD, { step: 1 })
  }, 200)

/** How often the user's record was asked for, and which question was the last of which nothing is to be heard any more. */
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
    /** Without a user the next page that opens loads him. What was asked for before is about the former one, or team. */
    setUserInfo(userInfo: userApi.UserRecord | undefined) {
      outdated = asked
      this.userInfo = userInfo
    },
    /** Rejects with the answer when the service refuses the user. The user's settings follow; nobody waits for them. */
    async getUserInfo({ authFailureRedirect = true } = {}) {
      const mine = ++asked
      const coming = userApi.getUserInfo({ authFailureRedirect })
      this.getUserConfig() // a sign-in that has ended opens the sign-in page by itself
      const answer = await coming
      if (answer.statusCode !== 100 || mine <= outdated) throw answer
      const isNews = this.userInfo?.enterpriseId !== guid // who has left the wizard stays out of it
      this.userInfo = answer.data
      if (answer.data.enterpriseId === guid && isNews) openWizard()
      return answer.data
    },
    /** Without an answer the former settings stay. */
    async getUserConfig() {
      const { statusCode, data } = await answerOf(userApi.getUserConfig())
      if (statusCode === 100) this.userConfig = data
    },
  },
})
