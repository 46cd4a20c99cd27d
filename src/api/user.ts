import { request } from '@/common/request'

export interface UserRecord {
  userId: string
  /** The nil identifier while the user has no team. */
  enterpriseId: string
  /** The name of the current team. */
  enterprise: string
  /** Above 0: an active member. */
  status: number
  trueName: string
  headImg: string
  phone: string
  email: string
  /** The personal signature. */
  description: string
  depList: { id: string; name: string }[]
  /** The codes of the applications that the company has switched on. */
  appList: string[]
  dataPermission: { name: string; value: number }[]
  isManager: boolean
  isSetPassword: boolean
  showPreSalesService: boolean
  designName: string
  designLevel: number
  positionName: string
  shortName: string
  score: number
  likeCount: number
}

export interface UserConfig {
  enableUploadDouShopData: boolean
  enableBatchImportApply: boolean
  needEnterpriseAuthentic: boolean
}

type Redirect = { authFailureRedirect?: boolean }

export const getUserInfo = ({ authFailureRedirect }: Redirect = {}) =>
  request<UserRecord>('/user/userManage/getProfile', { authFailureRedirect })
export const getUserConfig = ({ authFailureRedirect }: Redirect = {}) =>
  request<UserConfig>('/user/userManage/config', { authFailureRedirect })
export const getAiEmployeeIds = () =>
  request<string[]>('/user/userManage/getAiEmployeeIds', { data: {}, authFailureRedirect: false })
