import type { Application } from '@/api/scoreApply'
import { isMe } from '@/common/isMe'
import type { ReasonRequest } from '@/common/reasonForm'
import { parseHtml } from '@/common/richText/dom'

/** What stands in HTML, as it can be typed. */
const wordsOf = (html: string) => parseHtml(html.replace(/<br\s*\/?>|<\/(p|div|li)>/gi, '\n')).textContent.trim()

const REJECTED = { title: '驳回原因', by: 'examerId', type: 'editScoreReject', remark: '原因' } as const
const APPEALED = { title: '申诉原因', by: 'userId', type: 'editScoreAppal', remark: '原因' } as const
const REASONS: Record<number, typeof REJECTED | typeof APPEALED> = { [-1]: REJECTED, 3: APPEALED, [-3]: APPEALED }

/** Why it stands as it does, and the edit for whoever has said so. */
export function reasonOf(application: Application) {
  const { id: businessId, status, noPassReason } = application
  const reason = REASONS[status]
  if (!reason || !noPassReason) return
  const { title, by, type, remark } = reason
  const edit: ReasonRequest = {
    type,
    businessId,
    msg: `修改${title}`,
    remark,
    isMust: true,
    content: wordsOf(noPassReason),
  }
  return { title, content: noPassReason, edit: isMe(application[by]) ? edit : undefined }
}
