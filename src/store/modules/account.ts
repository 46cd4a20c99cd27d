import { defineStore } from 'pinia'
import * as userApi from '@/api/user'
import { guid } from '@/common/ids'
import { openPage, stack } from '@/platform/pages/stack'

const WIZARD = '/pagesTeam/user/reg/reg'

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
    setUserInfo(userInfo: userApi.UserRecord | undefined) {
      this.userInfo = userInfo
    },
    /** Loads the user with the user's settings. Rejects with the answer when the service refuses the user. */
    async getUserInfo({ authFailureRedirect = true } = {}) {
      const answer = await userApi.getUserInfo({ authFailureRedirect })
      if (answer.statusCode !== 100) throw answer
      this.userInfo = answer.data
      if (answer.data.enterpriseId === guid)
        setTimeout(() => {
          if (!stack.some((page) => page.path === WIZARD)) openPage(WIZARD, { step: 1 })
        }, 200)
      await this.getUserConfig({ authFailureRedirect })
      return answer.data
    },
    /** Without an answer the former settings stay; only a sign-in failure (below 100) rejects. */
    async getUserConfig({ authFailureRedirect = true } = {}) {
      try {
        const { statusCode, data } = await userApi.getUserConfig({ authFailureRedirect })
        if (statusCode === 100) this.userConfig = data
      } catch (error) {
        const code = (error as { statusCode?: unknown }).statusCode
        if (typeof code === 'number' && code < 100) throw error
      }
    },
  },
})
