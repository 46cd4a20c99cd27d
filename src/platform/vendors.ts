// The kits of WeChat and QQ, and of a push service. A deployment may add them to the shell, as a plugin named "Vendors"
// with the methods below. Of each kit it has all methods or none.
import { Capacitor, type PluginListenerHandle, registerPlugin } from '@capacitor/core'

export interface WeChatUser {
  openId: string
  unionId: string
  nickName: string
  headImg: string
}

export interface ShareTarget {
  provider: 'weixin' | 'qq'
  /** Shares with one person, or with all of the user's contacts. */
  scene?: 'WXSceneSession' | 'WXSceneTimeline'
  /** 2 for a picture. */
  type: number
}

export interface PushMessage {
  title?: string
  /** The data that the service has sent with the push. */
  data: unknown
}

interface Vendors {
  /** Opens WeChat's own app, where the user agrees to sign in. */
  signIn: (options: { provider: 'weixin' }) => Promise<{ code: string }>
  getUserInfo: (options: { provider: 'weixin' }) => Promise<WeChatUser>
  /** `imageUrl` is the address of a file on the phone. */
  share: (options: ShareTarget & { title?: string; imageUrl?: string }) => Promise<void>
  /** Registers this phone for pushes, and resolves to its id. */
  registerPush: () => Promise<{ clientId: string }>
  /**
   * `push`: a push has reached the open app, which must show it by itself. `pushTap`: the user has tapped a push. That
   * event waits until it has a listener.
   */
  addListener: (event: 'push' | 'pushTap', listener: (push: PushMessage) => void) => Promise<PluginListenerHandle>
}

/** Stands in for WeChat in a developer's browser, with answers of the demo service. */
const demo = {
  signIn: async () => ({ code: 'demo' }),
  getUserInfo: async () => (await (await fetch('/res/comm/comm/weChatUser')).json()).data,
}

/** Calls that WeChat offers only to its mini programs. The app isn't one, so they exist only with the demo service. */
export const miniProgram = import.meta.env.APP_GALLERY
  ? {
      signIn: demo.signIn,
      /** Resolves to WeChat's own word for the result, such as `requestPayment:ok`. */
      async requestPayment(order: Record<string, string>): Promise<string> {
        const body = new URLSearchParams(order)
        return (await (await fetch('/res/comm/comm/weChatPay', { method: 'POST', body })).json()).msg
      },
    }
  : undefined

export const vendors = registerPlugin<Vendors>('Vendors', import.meta.env.APP_GALLERY ? { web: demo } : {})

interface Shell {
  PluginHeaders?: { name: string; methods: { name: string }[] }[]
}
/** Returns whether the deployment has a kit with this method. */
export function hasVendor(method: Exclude<keyof Vendors, 'addListener'>) {
  if (!Capacitor.isNativePlatform()) return !!import.meta.env.APP_GALLERY && method in demo
  const plugin = (Capacitor as Shell).PluginHeaders?.find(({ name }) => name === 'Vendors')
  return !!plugin?.methods.some(({ name }) => name === method)
}
