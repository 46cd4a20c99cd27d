import type { ReasonAction } from '@/api/reason'
import type { Attachment } from '@/api/res'
import { openPage } from '@/platform/pages/stack'

export interface ReasonRequest {
  type: ReasonAction
  /** The record that the action changes. */
  businessId: string
  /** The page's title. */
  msg?: string
  /** The label of the reason, such as "理由". */
  remark: string
  isMust?: boolean
  /** An earlier reason, to be edited. */
  content?: string
  files?: Attachment[]
}

/**
 * Lets the user give the reason for a refusal, an appeal or the like, and carries out the action. Events then tell the
 * pages that show the record.
 */
export const openReasonForm = (wanted: ReasonRequest) => openPage('/pagesTeam/common/refuse/refuse', {}, wanted)
