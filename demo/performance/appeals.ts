// An employee doesn't agree with a result.
import type { AppealAction } from '../../src/api/performance'
import { type Call, ok, refuse, stop } from '../answer'
import { note } from '../changes'
import { adjust } from './moves'
import { passOn, tell } from './pass'
import { known, mayAppeal, openAppeal, reviews } from './reviews'

/**
 * The new appeal is added open and leaves the result untouched until resolve answers it. An empty
 * or blank reason is refused.
 */
export function appeal({ assessmentId, appealReason }: { assessmentId: string; appealReason: string }, call: Call) {
  const review = known(assessmentId, call)
  const reason = appealReason.trim()
  if (!reason) return refuse('请填写申诉理由')
  if (!mayAppeal(review, call.me)) return refuse('该考核当前不能申诉')
  review.appeals.push({ id: crypto.randomUUID(), reason, time: Date.now(), isClosed: false })
  note(call, review.id, { action: '申诉', title: '对结果提出了申诉' })
  tell(call.world, review, [review.examinerId], '有新的申诉待处理')
  return ok(null, '申诉已提交')
}

interface Answer {
  appealId: string
  action: AppealAction
  resolveComment: string
  scores?: Record<string, string>[]
}
const TOLD: Record<AppealAction, string> = {
  reject: '申诉已驳回',
  modify: '已根据申诉调整结果',
  interview: '考核官将就申诉与您面谈',
}

/**
 * The review is found through its open appeal. All checks come before the first change, and
 * adjust, which may still end the call, runs before the appeal is closed, so wrong figures leave
 * it open.
 */
export function resolve({ appealId, action, resolveComment, scores }: Answer, call: Call) {
  const { world, me } = call
  const review = reviews(world).find((one) => openAppeal(one)?.id === appealId) ?? stop('该申诉不存在或已处理')
  if (review.examinerId !== me.id) return refuse('只有考核官可以处理申诉')
  const comment = resolveComment.trim()
  if (!comment) return refuse('请填写处理说明')
  // Only the table's own keys count, so an inherited name such as "toString" is no action.
  if (!Object.hasOwn(TOLD, action)) return refuse('请选择处理方式')
  if (action === 'modify') adjust(review, scores?.[0])
  // After an interview is announced the appeal stays open, so it can still be rejected or lead to
  // a change.
  if (action !== 'interview') openAppeal(review)!.isClosed = true
  note(call, review.id, { action: '处理', title: '处理了申诉' })
  tell(world, review, [review.employeeId], `${TOLD[action]}：${comment}`)
  if (action === 'modify') {
    // With the steps self, supervisor, result, the review returns to index 2 to be confirmed anew.
    // Without a result step it is set past the last one, and passOn completes it again.
    const confirmation = review.steps.findIndex(({ type }) => type === 'result')
    review.at = confirmation < 0 ? review.steps.length : confirmation
    // The former confirmation was given for the old figures, so its sheet goes, and the signature
    // and completion time with it.
    review.sheets = review.sheets.filter(({ type }) => type !== 'result')
    Object.assign(review, { signature: '', completedAt: 0 })
    passOn(world, review, me)
  }
  return ok(null, '处理成功')
}
