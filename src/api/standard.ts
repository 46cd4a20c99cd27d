import { type Envelope, request } from '@/service/request'
import type { ListedFile } from './res'

/** How far the user has come with a standard of the company in its present cycle. */
export interface ExecuteInfo {
  cycleStr: string
  /** What is asked, and the share of it that is met, from 0 to 1. */
  itemList: { ask: string; progress: number }[]
  reward: number
  deduct: number
}

/** A behaviour that earns or costs points. */
export interface ContributionStandard {
  id: string
  code?: string
  /** Its category; in some lists by the second name. */
  typeNameStr: string
  typeName?: string
  /** The behaviour. */
  active: string
  remark?: string
  /** It gives exactly `score` points, otherwise any number from `minScore` to `maxScore`. */
  isFixed: boolean
  score: number
  minScore: number
  maxScore: number
  isTop?: boolean
  /** The user likes it. */
  isGood?: boolean
  attaList?: ListedFile[] | null
}

/** What the company expects of everybody. Nobody applies for its points: the service counts them. */
export interface SystemStandard {
  id: string
  code?: string
  /** Its category. */
  typeName: string
  /** The behaviour. */
  name: string
  /** Its points, in words. */
  remark?: string
  attaList?: ListedFile[] | null
}

/** Who likes a standard of either kind and who doesn't, after the user has said so. */
export interface PraiseChange {
  isGood: boolean
  goodCount: number
  isBad: boolean
  badCount: number
}
export interface Praise {
  good: boolean
  goodCount: number
  bad: boolean
  badCount: number
  /** How often it was looked at. */
  browseCount: number
}

export interface StandardComment {
  trueName: string
  headImg: string
  addTime: string
  contents: string
}

/** A member as printed codes name them. */
export interface PresetPerson {
  id: string
  name?: string
  trueName?: string
  img?: string | null
  headImg?: string | null
}
/** What an application begins with that a printed code has opened. */
export interface StandardPreset {
  standardItemList: ContributionStandard[]
  objectUserList: PresetPerson[]
  notifyUserList: PresetPerson[]
  isAnonymous: boolean
}

interface Search {
  limit: number
  offset: number
  key: string
  typeIds: string[]
}
type WithId = { id: string }
const NO_POINTS = { score: 0, minScore: 0, maxScore: 0 }

/** `orderByCount`: which use brings the most used to the top: 1 tasks, 2 reports, 3 projects; 0 none. */
export const getStandardItemList = (data: Search & { orderByCount: number }) =>
  request<null, ContributionStandard>('/score/standard/list', { data })
export const getStandardItemDetail = (data: WithId) =>
  request<ContributionStandard>('/score/standard/detail', { data, empty: NO_POINTS })
/** Pins the standard, or no longer. */
export const setTopStatus = (data: WithId) => request('/score/standard/SetTopStatus', { data })

export const getSystemStandardItemList = (data: Search) =>
  request<null, SystemStandard>('/score/systemStandard/list', { data })
export const getSystemStandardDetail = (data: WithId) =>
  request<SystemStandard>('/score/systemStandard/detail', { data, empty: {} })
export const getMySystemStandardExecuteInfo = () =>
  request<ExecuteInfo[]>('/score/systemStandard/myExecuteInfo', { data: {}, empty: [{ itemList: [] }] })

/** Type 1 likes a standard, 2 dislikes it; the same again takes it back. `para` says as JSON what has become of it. */
export const setScorePraise = (data: { id: string; type: 1 | 2 }): Promise<Envelope & { para?: string }> =>
  request('/score/score/add', { data })
export const getPraise = (data: WithId) => request<Praise>('/score/score/detail', { data, empty: {} })
/** The user has looked at the standard. */
export const addBrowse = (data: WithId) => request('/score/score/addBrowse', { data })
export const getComments = (data: WithId) => request<StandardComment[]>('/score/comment/detail', { data, empty: [] })
export const addComment = (data: { id: string; content: string }) => request('/score/score/addComment', { data })

export const checkStandardQrCode = (data: WithId, loadingText?: string) =>
  request('/qrCode/standard/check', { data }, loadingText)
export const getStandardQrCodeDetail = (data: WithId) =>
  request<StandardPreset>('/qrCode/standard/detail', {
    data,
    empty: { standardItemList: [NO_POINTS], objectUserList: [], notifyUserList: [], isAnonymous: false },
  })
export const checkStandardItemQrCode = (data: WithId, loadingText?: string) =>
  request('/score/standard/check', { data }, loadingText)
