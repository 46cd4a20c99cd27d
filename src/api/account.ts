import { request } from '@/service/request'
import { EMPTY_USER, type UserRecord } from './user'

/** What every call that signs the user in answers. Codes: 100 with a team, 106 without one, 107 applied to join one. */
export interface LoginResult {
  token: string
  userKey: string
  userInfo: UserRecord
}

export const login = (
  data: { u: string; p: string; pushId: string; isCodeLogin: boolean; weChatCode: string },
  loadingText?: string,
) => request<LoginResult>('/user/account/login', { data, empty: { userInfo: EMPTY_USER } }, loadingText)
/** Codes: 100 the number is free, 102 it has an account. */
export const checkPhone = (data: { tel: string }) => request('/user/account/check', { data })
export const register = (data: { phone: string; code: string; pushId: string; inviteCode: string }) =>
  request<Partial<Omit<LoginResult, 'userInfo'>>>('/user/account/register', { data, mayBeNone: true }, '正在提交...')
/** Sets a new password for a user who has proved the phone number by an SMS code. */
export const editPwd = (data: { username: string; pwd: string; code: string }) =>
  request('/user/account/editPwd', { data })
export const logOut = (loadingText?: string) => request('/user/account/logOut', {}, loadingText)

/** Signs the user in to the web console that shows the scanned code. */
export const safeLogin = (data: { codeId: string }) => request('/user/userManage/safeLogin', { data })
export const safeCancel = (data: { codeId: string }) => request('/user/userManage/safeCancel', { data })
