// The kits of WeChat and QQ, and of a push service. A deployment brings what it has of them along as a plugin of the
// shell, named "Vendors", with these methods: all of a kit, or none.
import { Capacitor, type PluginListenerHandle, registerPlugin } from '@capacitor/core'

export interface WeChatUser {
  openId: string
  unionId: string
  nickName: string
  headImg: string
}

export interface ShareTarget {
  provider: 'weixin' | 'qq'
  /** One person, or everybody who knows the user. */
  scene?: 'WXSceneSession' | 'WXSceneTimeline'
  /** 2 for a picture. */
  type: number
}

export interface PushMessage {
  title?: string
  /** What the service put into it. */
  data: unknown
}

interface Vendors {
  /** Lets the user agree in WeChat's own app. */
  signIn: (options: { provider: 'weixin' }) => Promise<{ code: string }>
  getUserInfo: (options: { provider: 'weixin' }) => Promise<WeChatUser>
  /** The picture lies on the phone. */
  share: (options: ShareTarget & { title?: string; imageUrl?: string }) => Promise<void>
  /** From now on pushes reach this phone, under the id that it promises. */
  registerPush: () => Promise<{ clientId: string }>
  /** `push` has reached the open app, which the kit leaves to show it; `pushTap` was tapped, and waits for a listener. */
  addListener: (event: 'push' | 'pushTap', listener: (push: PushMessage) => void) => Promise<PluginListenerHandle>
}

/** While nobody but developers sees the app in a browser, the demo service plays WeChat there. */
const demo = {
  signIn: async () => ({ code: 'demo' }),
  getUserInfo: async () => (await (await fetch('/res/comm/comm/weChatUser')).json()).data,
}

/** What WeChat lets its mini programs do. The app is none of them: only the demo service plays one. */
export const miniProgram = import.meta.env.APP_GALLERY
  ? {
      signIn: demo.signIn,
      /** Promises WeChat's own word for it: `requestPayment:ok`. */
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
/** Whether the deployment has brought the kit that does this. */
export function hasVendor(method: Exclude<keyof Vendors, 'addListener'>) {
  if (!Capacitor.isNativePlatform()) return !!import.meta.env.APP_GALLERY && method in demo
  const plugin = (Capacitor as Shell).PluginHeaders?.find(({ name }) => name === 'Vendors')
  return !!plugin?.methods.some(({ name }) => name === method)
}
