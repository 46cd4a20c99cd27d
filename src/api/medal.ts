import { type Empty, request } from '@/service/request'

/** What medals and achievements are listed by. */
export interface Category {
  id: string
  name: string
}
/** The category of what the user has won. */
export const OWN = '11111111-1111-1111-1111-111111111111'

export interface Condition {
  remark: string
  /** 1 once the user meets it. */
  progress: number
}
/** With its picture's address. */
interface Granted {
  id: string
  img: string
}
export interface Reward {
  score: number
  /** By medals. */
  achievementIds?: Granted[]
  /** By achievements. */
  medalIds?: Granted[]
  welfareIds?: Granted[]
}

/** What a medal and an achievement have in common. */
export interface Honour {
  id: string
  name: string
  imgUrl: string
  remark: string
  /** 0 not gained, 1 gained and waiting to be received, 2 received. */
  receiveStatus: number
  /** The award that waits to be received. */
  receiveId: string
  getTime: string
}

export interface Medal extends Honour {
  /** Awarded to departments. */
  isDepartment: boolean
  /** The service awards it to whoever meets its conditions. */
  isAuto: boolean
  ruleList: Condition[]
  /** So many of the conditions suffice; 0 asks for all. */
  ruleMatchMode: number
  reward: Reward
  /** Who is told of an award, unless the awarder chooses otherwise. */
  bulletinType?: number
  noticeUserList: { id: string; name: string; img: string }[]
  /** In the lists of the wall: whether and how often the user has won it. */
  isGet?: boolean
  count?: number
}

type Winner = { id?: string; name: string; headImg: string }
/** One award of a medal to one winner. */
export interface MedalAward {
  id: string
  name: string
  imgUrl: string
  medalRemark: string
  isAuto: boolean
  rewardTime: string
  rewardPerson: Winner
  issuePerson: Winner
}

const NOBODY = { name: '', headImg: '' }
export const EMPTY_HONOUR = { name: '', imgUrl: '', remark: '', receiveStatus: 0, receiveId: '', getTime: '' }
const EMPTY: Empty<Medal> = { ...EMPTY_HONOUR, ruleList: [], reward: { score: 0 }, noticeUserList: [] }

export const getCategories = () => request<Category[]>('/medal/categoryList', { empty: [] })
/** `top`: only so many. `onlyEnablePublish`: only those that the user may award. */
export const getList = (data: { categoryId?: string; top?: number; onlyEnablePublish: boolean }) =>
  request<Medal[]>('/medal/getList', { data, empty: [EMPTY] })
export const getOwn = () => request<Medal[]>('/medal/userMedalList', { empty: [EMPTY] })
/** What the user has gained and not yet received. */
export const getWaiting = () => request<Medal[]>('/medal/getWaitList', { empty: [EMPTY] })
export const getDetail = (data: { id: string }) => request<Medal>('/medal/detail', { data, empty: EMPTY })
export const getAward = (data: { id: string }) =>
  request<MedalAward>('/medal/receivedetail', {
    data,
    empty: { name: '', imgUrl: '', rewardTime: '', rewardPerson: NOBODY, issuePerson: NOBODY },
  })
export const getShareImg = (data: { id: string }) => request<{ url: string }>('/medal/shareImg', { data, empty: {} })
/** `id` is the medal's `receiveId`. */
export const receive = (data: { id: string }, loadingText?: string) => request('/medal/receive', { data }, loadingText)

export const getPermission = () => request<{ publish: boolean }>('/medal/permission', { empty: {} })
/** `noticeType`: who is told, as `bulletinType`. */
export const publish = (data: {
  medalId: string
  noticeType: number
  remark: string
  userIds: string[]
  depIds: string[]
  noticeUserIds: string[]
}) => request('/medal/publish', { data })
