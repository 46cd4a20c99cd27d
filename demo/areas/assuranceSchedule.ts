// The duty schedule, and shifts that go from one colleague to another.
import { area, type Call, find, ok, stop } from '../answer'
import {
  conflictOf,
  handOver,
  maySwap,
  onDuty,
  PLACE,
  planOf,
  relieve,
  shiftOf,
  slotsOf,
  slotView,
  slotWith,
  standIns,
} from '../assurance/schedule'
import { plain } from '../changes'
import { notify } from '../messages'
import { chosenPerson } from '../people'

/**
 * Stops the call where the slot is gone, so callers can use the result without a check.
 */
const slotFor = ({ world }: Call, id: string) => slotWith(world, id) ?? stop('该班次不存在或已调整')

type Swap = Record<'scheduleId' | 'assignmentId' | 'memberUserId', string>
/**
 * Preview and confirmation both go through here, so the confirmation checks everything afresh and
 * doesn't rely on what the preview found. The schedule may have changed between the two.
 */
function wanted({ scheduleId, assignmentId, memberUserId }: Swap, call: Call) {
  const slot = slotFor(call, scheduleId)
  if (!maySwap(slot, call.me.id)) stop('该班次不能换班，请刷新后查看')
  const duty = find(onDuty(slot), assignmentId, '值班人已变更，请刷新后重试')
  const taken = '该同事不能接这个班'
  const next = find(standIns(call.world, slot), chosenPerson(call.world, memberUserId, taken).id, taken)
  // A conflict doesn't stop the swap. The preview shows it as a warning, and the confirmation
  // ignores it.
  const conflict = conflictOf(call.world, slot, next.id)
  return { slot, duty, next, conflict, before: call.world.people.find(({ id }) => id === duty.userId)?.name ?? '' }
}

export default area(
  {
    '/assuranceTask/schedule/calendar': ({ month }: { month: string }, call) =>
      ok(slotsOf(call.world, month).map((slot) => slotView(slot, call))),
    '/assuranceTask/schedule/detail': ({ id }: { id: string }, call) => ok(slotView(slotFor(call, id), call)),
    '/assuranceTask/shift/dutyUserSelectList': ({ scheduleId }: { scheduleId: string }, call) =>
      ok(standIns(call.world, slotFor(call, scheduleId)).map(({ id, name }) => ({ id, name }))),
    '/assuranceTask/schedule/swapPreview': (asked: Swap, call) => {
      // Only describes the swap; the slot is changed in swapConfirm alone.
      const { slot, next, conflict, before } = wanted(asked, call)
      return ok({
        currentDutyUserName: before,
        memberUserName: next.name,
        resultText: `${slot.day} ${slot.shift} 由${before}改为${next.name}`,
        conflictText: conflict ? `${next.name}当天已有${planOf(conflict).name}（${conflict.shift}）` : '',
      })
    },
    '/assuranceTask/schedule/swapConfirm': (asked: Swap, call) => {
      const { slot, duty, next } = wanted(asked, call)
      const { world, me } = call
      // Comes before the messages, so that the loop below reads who is on duty after the change.
      // The newcomer is skipped there, having been told already in words of his own.
      handOver(slot, duty, next.id)
      const shift = shiftOf(slot)
      const tell = (id: string, text: string) =>
        notify(world, [id], { about: 'dutyShift', id: slot.id, text, from: me, place: PLACE })
      tell(next.id, `把${shift} 换给了您`)
      tell(duty.userId, `把您的${shift} 换给了${plain(next.name)}`)
      // Whoever is on duty with them knows who comes.
      for (const { userId } of onDuty(slot))
        if (userId !== next.id) tell(userId, `把${shift} 换给了${plain(next.name)}`)
      return ok(null, `已换班给${next.name}`)
    },
  },
  { tick: relieve },
)
