import { request } from '@/service/request'

/** What a company proves itself with. The three pictures are addresses. */
export interface VerificationForm {
  /** Empty until the service has a record. */
  id: string
  name: string
  /** 1 a company, 2 an individual business. */
  enterpriseType: number
  authName: string
  authIdNum: string
  phone: string
  licence: string
  /** The business licence. */
  img: string
  /** The ID card's side with the national emblem. */
  idCardZImgId: string
  /** The ID card's side with the portrait. */
  idCardFImgId: string
}

export interface Verification {
  id: string
  enterpriseName: string
  enterpriseType: number
  trueName: string
  identityNum: string
  phone: string
  enterpriseLicense: string
  licenseImg: string
  idCardImgZ: string
  idCardImgF: string
  /** -1 refused, 0 under review, 1 verified. */
  status: number
  noPassReasons?: string | null
}

/** No record: the company has never applied. */
export const getInfo = () =>
  request<Verification | null | undefined>('/enterprise/authentication/info', {}, '正在加载...')
export const submit = (data: VerificationForm) => request('/enterprise/authentication/Add', { data })
