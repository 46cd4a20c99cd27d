import type { ReasonAction } from '@/api/reason'
import type { Attachment } from '@/api/res'
import { openPage } from '@/platform/pages/stack'
import type { Envelope } from '@/service/request'

export interface ReasonRequest {
  type: ReasonAction
  /** The record that the action changes. */
  businessId: string
  /** The page's title. */
  msg?: string
  /** What the reason is called, such as "理由". */
  remark: string
  isMust?: boolean
  /** An earlier reason, to be edited. */
  content?: string
  files?: Attachment[]
  /** Has the action rest on what the user has read of the record: `asRead`. */
  guard?: (post: () => Promise<Envelope>) => () => Promise<Envelope>
}

/**
 * Lets the user give the reason for a refusal, an appeal or the like, and carries the action out. Afterwards the pages
 * that show the record hear of it by the events of its area.
 */
export const openReasonForm = (wanted: ReasonRequest) => openPage('/pagesTeam/common/refuse/refuse', {}, wanted)
