/** What people may do with a record that somebody shares with them, beside looking at it. */
export type Right = 'isPermitEdit' | 'isPermitDelete' | 'isPermitSend' | 'isPermitDown'
export type Rights = { [right in Right]?: boolean }

export interface Sharer extends Rights {
  id: string
  trueName: string
  depName?: string | null
  img?: string
  /** Since when, as the service words it. */
  time?: string
  /** Whose record it is: he or she may do everything. */
  isCreater?: boolean
}

/** The ids are a list, as JSON. */
export type NewSharers = { id: string; userIds: string } & Rights
export type ChangedSharer = { id: string; userId: string } & Rights
export interface FormerSharers {
  id: string
  userIds: string
}
