/*
 * Signs a user in through WeChat and, if no account is known for that user, leads on to binding a
 * phone number. The platform supplies a code and the user's profile; the service gets the
 * profile's ids with the push id, and its status decides between signing in and the binding page.
 * The code is not sent from here but left for the caller.
 */
import { ref } from 'vue'
import type { LoginResult } from '@/api/account'
import { $app } from '@/common/mapp'
import { useSubmit, wait } from '@/common/submit'
import { isIos } from '@/platform/device'
import { showModal } from '@/platform/dialogs'
import { openPage } from '@/platform/pages/stack'
import { getPushClientId } from '@/platform/push'
import { hasVendor, vendors, type WeChatUser } from '@/platform/vendors'
import { request } from '@/service/request'
import { settings } from '@/service/settings'
import { store } from '@/store'

/** Nobody has an account with this WeChat user yet: `data.id` is what a phone number can be bound to. */
const UNBOUND = 101

const weChatLogin = (data: WeChatUser & { pushId: string; appType: 4 }) =>
  request<LoginResult & { id: string }>('/user/account/weChatLogin', { data }, '正在登录...')
export const weChatBinding = (data: { id: string; phone: string; code: string }) =>
  request<LoginResult>('/user/account/weChatBinding', { data }, '正在绑定...')

export const offersWeChat = () =>
  !!store.appConfig.enableWeChatLogin && !isIos() && store.appDomain !== settings.vornelDomain && hasVendor('signIn')

/** Signs in with WeChat. The code that its last attempt left goes along with a sign-in by phone. */
export function useWeChat() {
  const weChatCode = ref('')
  const { submit } = useSubmit({
    changesNothing: true,
    accepted: [100, UNBOUND, 106, 107],
    offline: '微信快捷登录失败',
  })
  // Needed besides useSubmit, because the WeChat steps and the push id come before submit. It is
  // set before the first await, so a second tap is dropped.
  let busy = false

  // Yields nothing after a failure, of which the user has then been told; enter stops there.
  async function askWeChat() {
    try {
      weChatCode.value = (await vendors.signIn({ provider: 'weixin' })).code
      return await vendors.getUserInfo({ provider: 'weixin' })
    } catch (error) {
      // An error's message is not enumerable and would be missing from the JSON, so it is copied
      // by hand.
      const content = JSON.stringify({ ...(error as Error), message: (error as Error).message })
      await showModal({ title: '提示', content, showCancel: false })
    }
  }

  async function enter() {
    const user = await askWeChat()
    if (!user) return
    const { openId, unionId, nickName, headImg } = user
    const pushId = await getPushClientId()
    await submit(
      () => weChatLogin({ openId, unionId, nickName, headImg, pushId, appType: 4 }),
      async (answer) => {
        if (answer.statusCode === UNBOUND) return openPage('/pagesTeam/login/bindPhone', { bindId: answer.data.id })
        $app.loginSuccessAfter(answer)
        await wait(2000) // until the next page is there
      },
    )
  }

  async function signInWithWeChat() {
    if (busy) return
    busy = true
    await enter().finally(() => {
      busy = false
    })
  }

  return { weChatCode, signInWithWeChat }
}
