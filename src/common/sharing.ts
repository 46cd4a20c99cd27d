// Describes how one kind of record is shared, for `<sharer-list>` and `<add-sharers>`.
import type { ChangedSharer, FormerSharers, NewSharers, Right, Rights, Sharer } from '@/api/sharing'
import type { PagePath } from '@/platform/pages/options'
import type { Envelope } from '@/service/request'

export interface Sharing {
  /** The rights that a sharer can get, with their labels, in the order of the check boxes. */
  rights: { right: Right; text: string }[]
  /** The order in which a sharer's rights are listed, if it isn't that of `rights`. */
  order?: Right[]
  /** A sharer with every right is shown with 所有权限, as the owner is. */
  sumsUp?: boolean
  /** The title above the check boxes for new sharers. `short` leaves out the 可 of their labels. */
  title: string
  short?: boolean
  /** The page with `<add-sharers>`. It is opened with the query of the page with `<sharer-list>`. */
  page: PagePath
  /** The `mode` of `askMembers`, which tells among whom the user chooses. */
  mode?: string
  load: (data: { id: string }) => Promise<Envelope<Sharer[]>>
  add: (data: NewSharers) => Promise<Envelope>
  change: (data: ChangedSharer) => Promise<Envelope>
  cancel: (data: FormerSharers) => Promise<Envelope>
  /** The question before somebody is removed from the sharers. */
  question?: string
  /** Tells other pages that the sharers of the record `id` have changed. */
  onChange?: (id: string) => unknown
}

/** Every right of this kind of record, and whether the sharer has it. */
export const rightsOf = ({ rights }: Sharing, sharer: Rights = {}): Rights =>
  Object.fromEntries(rights.map(({ right }) => [right, !!sharer[right]]))

/** All that a sharer may do, in words. */
export function wordsOf({ rights, order = rights.map(({ right }) => right), sumsUp }: Sharing, sharer: Sharer) {
  const allowed = order.filter((right) => sharer[right])
  if (sharer.isCreater || (sumsUp && allowed.length === order.length)) return '所有权限'
  return ['可查看', ...allowed.map((right) => rights.find((one) => one.right === right)?.text)].join(',')
}
