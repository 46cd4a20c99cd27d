/*
 * Fetches the app's settings and public contact data, runs the SMS code exchange with its picture
 * captcha, and posts debug texts and usage events. For a code, `checkSmsCaptchaRequired` comes
 * first; if it asks for a captcha, `createSmsCaptcha` gives the picture and a `captchaId`, and
 * `verifySmsCaptcha` trades that id and the user's clicks for a `captchaPassToken`, which goes
 * into `sendCode`. Nothing is stored between these calls, so the caller carries the id and the
 * token from one to the next.
 */
import { request } from '@/service/request'

export interface AppConfig {
  appName: string
  enableApp: boolean
  /** Some services say here what `enableApp` says. */
  mobileSettings?: { enableApp?: boolean } | null
  enableQQShare: boolean
  enableWechatShare: boolean
  enableWeChatLogin?: boolean
  /** Shows the invitation code at registration. */
  isMainSite?: boolean
  serviceProtocol?: string
  secretProtocol?: string
  /** The web console's address. */
  oaDomain?: string
}

/** What an SMS code is for: 0 registration, 1 and 2 passwords, 5 change of phone, 10 sign-in. */
export type SmsCodeType = 0 | 1 | 2 | 5 | 10 | 11

export interface SmsCaptchaChallenge {
  captchaId: string
  instruction: string
  imageBase64: string
  width?: number
  height?: number
}

export const getAppConfig = () => request<AppConfig>('/comm/comm/AppConfig', { empty: {} })
/**
 * `captchaPassToken` is left out when no captcha was needed. `phone` and `type` are the same pair
 * that the captcha check and its verification take.
 */
export const sendCode = (data: { phone: string; type: SmsCodeType; captchaPassToken?: string }, loadingText?: string) =>
  request('/comm/comm/sendCode', { data }, loadingText)
export const checkSmsCaptchaRequired = (data: { phone: string; type: SmsCodeType }) =>
  request<{ needCaptcha: boolean }>('/comm/comm/checkSmsCaptchaRequired', { data, empty: {} })
export const createSmsCaptcha = () => request<SmsCaptchaChallenge>('/comm/comm/createSmsCaptcha', { empty: {} })
export const verifySmsCaptcha = (data: { captchaId: string; phone: string; type: SmsCodeType; clicks: string }) =>
  request<{ captchaPassToken: string }>('/comm/comm/verifySmsCaptcha', { data, empty: {} })

export const getDemandList = () => request<{ id: string; name: string }[]>('/comm/comm/demandList', { empty: [] })
export const getPreSalesService = () =>
  request<{ qrCodeUrl: string; weWorkUrl: string }>('/comm/comm/preSalesService', { empty: {} })

export const sendDebug = (data: { text: string }) => request('/comm/comm/debug', { data })
export const addBuryingPoint = (data: {
  platformType: 3
  moduleType: number
  operateType: number
  userId: string
  enterpriseId: string
  dataParam?: string
}) => request('/Comm/Statistics/AddBuryingPoint', { data })
