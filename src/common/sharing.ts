// What the two pages about the sharers of a record need to know of its kind: `<sharer-list>` and `<add-sharers>` show them.
import type { ChangedSharer, FormerSharers, NewSharers, Right, Rights, Sharer } from '@/api/sharing'
import type { PagePath } from '@/platform/pages/options'
import type { Envelope } from '@/service/request'

export interface Sharing {
  /** What can be allowed, with the words for it, in the order of the check boxes. */
  rights: { right: Right; text: string }[]
  /** In which order a sharer's are read, where it is another one. */
  order?: Right[]
  /** Who has every right reads as the owner does. */
  sumsUp?: boolean
  /** Above the check boxes for new sharers. `short` leaves out the 可 there. */
  title: string
  short?: boolean
  /** The page with `<add-sharers>`. It is opened with the query of the page with `<sharer-list>`. */
  page: PagePath
  /** Among whom people are chosen, as with `askMembers`. */
  mode?: string
  load: (data: { id: string }) => Promise<Envelope<Sharer[]>>
  add: (data: NewSharers) => Promise<Envelope>
  change: (data: ChangedSharer) => Promise<Envelope>
  cancel: (data: FormerSharers) => Promise<Envelope>
  /** Asked before a sharing ends. */
  question?: string
  /** Tells other pages. */
  onChange?: (id: string) => unknown
}

/** Each right of this kind, allowed or not. */
export const rightsOf = ({ rights }: Sharing, sharer: Rights = {}): Rights =>
  Object.fromEntries(rights.map(({ right }) => [right, !!sharer[right]]))

/** All that a sharer may do, in words. */
export function wordsOf({ rights, order = rights.map(({ right }) => right), sumsUp }: Sharing, sharer: Sharer) {
  const allowed = order.filter((right) => sharer[right])
  if (sharer.isCreater || (sumsUp && allowed.length === order.length)) return '所有权限'
  return ['可查看', ...allowed.map((right) => rights.find((one) => one.right === right)?.text)].join(',')
}
