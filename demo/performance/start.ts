// Somebody starts reviews.
import { type Call, find, ok, refuse } from '../answer'
import { note } from '../changes'
import { atWork, chosenPerson, need, superiorOf } from '../people'
import { momentOf } from '../time'
import { newReview } from './newReview'
import { MANAGE, passOn } from './pass'
import { reviews } from './reviews'
import { templates } from './templates'
import { withLibrary } from './templateViews'

interface Started {
  name: string
  templateId: string
  employeeIds?: string[]
  planStartTime: string
  planEndTime: string
}
export function start({ templateId, employeeIds = [], ...form }: Started, call: Call) {
  const { world, me } = call
  // All checks come before the loop, so a refused request leaves no review behind.
  need(call, MANAGE, '您没有发起考核的权限')
  const template = find(templates(world), templateId, '绩效表不存在或已被删除')
  if (!template.status) return refuse('该绩效表已停用')
  // Only people still at work are kept; other ids are dropped, and the number in the answer counts
  // those who remain.
  const staff = atWork(world).filter(({ id }) => employeeIds.includes(id))
  if (!staff.length) chosenPerson(world, employeeIds[0], '请至少选择一名被考核人')
  // Cuts the seconds off: '2026-05-04 09:00:00' becomes '2026-05-04 09:00'.
  const [planStartTime, planEndTime] = [form.planStartTime.slice(0, 16), form.planEndTime.slice(0, 16)]
  // Put as a negation so that a time that comes out as NaN is refused as well.
  if (!(momentOf(planStartTime) < momentOf(planEndTime))) return refuse('计划结束时间须晚于开始时间')
  for (const { id: employeeId } of staff) {
    const review = newReview(world, withLibrary(world, template), {
      id: crypto.randomUUID(),
      name: form.name.trim() || `${template.title}-绩效考核`,
      employeeId,
      creatorId: me.id,
      examinerId: employeeId === me.id ? superiorOf(world, me.id) : me.id,
      planStartTime,
      planEndTime,
      startedAt: Date.now(),
    })
    // Goes to the front because the list is kept latest first.
    reviews(world).unshift(review)
    note(call, review.id, { action: '发起', title: '发起了考核' })
    passOn(world, review, me)
  }
  return ok(null, `已为${staff.length}名员工发起考核`)
}
