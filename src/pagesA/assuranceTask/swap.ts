/*
 * Keeps the state of handing a shift over and runs its requests in order: the detail of the row,
 * the people to choose from, a preview and the confirmation. Both requests at the end send the
 * same `wanted`, which follows the choice. A change of the choice drops the preview, and a refused
 * preview or confirmation loads the detail again and calls the caller's `reload`, so the next try
 * starts from the present state.
 */
import { computed, onUnmounted, reactive, ref, shallowRef, watch } from 'vue'
import {
  confirmScheduleSwap,
  type DutySlot,
  getScheduleDetail,
  getShiftDutyUserSelectList,
  previewScheduleSwap,
  type SwapPreview,
} from '@/api/assuranceTask'
import { telling, useAnswer } from '@/common/answer'
import { toast } from '@/platform/dialogs'
import { answerOf, outcomeOf } from '@/service/request'
import { store } from '@/store'
import { onDuty, swapOf } from './slots'
import { text } from './texts'

/** Hands a shift over to a colleague: whose, to whom, what that does, and then for good. */
export function useSwap(row: DutySlot, { reload, close }: { reload: () => unknown; close: () => void }) {
  const slot = shallowRef<DutySlot>()
  const choice = reactive({ assignmentId: '', memberUserId: '' })
  const preview = shallowRef<SwapPreview>()
  const busy = ref<'preview' | 'confirm'>()
  // Answers can come after the page has gone, and must not close whatever stands there by then.
  let isGone = false
  onUnmounted(() => {
    isGone = true
  })

  const people = useAnswer(
    () => answerOf(getShiftDutyUserSelectList({ scheduleId: row.id }), text('scheduleDutyUserLoadError')),
    ({ data }) => data.map(({ id, name }) => ({ value: id, label: name ?? '' })),
    ({ msg }) => toast(msg || text('scheduleDutyUserLoadError')),
  )
  async function load() {
    const answer = await telling(answerOf(getScheduleDetail({ id: row.id }), text('scheduleDetailError')), '')
    if (isGone) return
    if (answer.statusCode === 100) return take(answer.data ?? row)
    // Only a failed first load closes the page, since there is nothing to show yet.
    if (slot.value) return // what is shown stays
    toast(answer.msg)
    close()
  }
  async function take(now: DutySlot) {
    slot.value = now
    const duties = onDuty(now)
    // After a reload the chosen assignment is kept if it is still on duty. Otherwise the user's
    // own is taken, matched by name, then the first, then none. A new id here also drops the
    // preview through the watcher.
    if (!duties.some(({ id }) => id === choice.assignmentId)) {
      const own = duties.find(({ userName }) => userName === store.userInfo?.trueName)
      choice.assignmentId = (own ?? duties[0])?.id ?? ''
    }
    // The people are needed only where a swap is offered, and a list that has come once is not
    // loaded again.
    if (swapOf(now) && !people.shown.value) await people.load()
  }
  load()
  /** Somebody was quicker, or an answer got lost: it goes on from what is there now. */
  const renew = () => Promise.all([reload(), load()])

  // The preview belongs to the choice for which it was loaded.
  watch(choice, () => {
    preview.value = undefined
  })

  // The name is looked up for the chosen id, and is empty while the list is missing or doesn't
  // hold it.
  const wanted = computed(() => {
    const memberUserName = people.shown.value?.find(({ value }) => value === choice.memberUserId)?.label ?? ''
    return { scheduleId: row.id, ...choice, memberUserName }
  })
  async function look() {
    if (!choice.assignmentId || !choice.memberUserId) return void toast(text('scheduleSelectUser'))
    busy.value = 'preview'
    const asked = answerOf(previewScheduleSwap(wanted.value), text('schedulePreviewError'))
    const { statusCode, msg, data } = await telling(asked, '', text('schedulePreviewError'))
    busy.value = undefined
    if (statusCode === 100) preview.value = data ?? undefined
    else if (!isGone) {
      toast(msg)
      renew()
    }
    // `confirm` calls this when it has no preview, and learns from the returned value whether one
    // came.
    return preview.value
  }

  async function confirm() {
    // Without a preview it loads one first and goes straight on when that succeeds. It stops when
    // none came or the page has gone in the meantime.
    if (!preview.value && (!(await look()) || isGone)) return
    busy.value = 'confirm'
    const asked = outcomeOf(confirmScheduleSwap(wanted.value), text('scheduleConfirmError'))
    const { statusCode, msg } = await telling(asked, text('scheduleSwapSuccess'), text('scheduleConfirmError'))
    busy.value = undefined
    toast(msg)
    if (statusCode !== 100) return renew()
    // The shift has changed hands even if the page has gone, so `reload` runs in both cases.
    if (!isGone) close()
    reload()
  }

  return { slot, choice, people, preview, busy, look, confirm }
}
