import { computed, ref, watch } from 'vue'
import { type Duration, getDuration, type LeaveType } from '@/api/holiday'
import { answerOf, type Envelope } from '@/service/request'

const NONE: Duration = { duration: 0, day: 0, hour: 0 }

interface Dates {
  type: LeaveType
  startDate: string
  endDate: string
  /** What the member has set in place of the service's count. */
  own?: Duration
}

/** How long something takes from its start to its end: the service counts it anew whenever the draft's dates change. */
export function useLength(draft: Dates) {
  const counted = ref(NONE)
  /** Why the service gives no length for these dates. */
  const refusal = ref('')
  let newest: Promise<void>

  function count() {
    const { startDate: starTime, endDate: endTime, type } = draft
    const mine = answerOf(getDuration({ starTime, endTime, type })).then(({ statusCode, msg, data }) => {
      if (newest !== mine) return
      refusal.value = statusCode > 100 ? msg : ''
      counted.value = statusCode === 100 ? data : NONE // never that of other dates
    })
    newest = mine
  }
  watch(
    () => draft.type,
    () => {
      counted.value = NONE
    },
  )
  watch(
    () => [draft.type, draft.startDate, draft.endDate],
    () => {
      draft.own = undefined
      count()
    },
  )
  count()

  const length = computed({
    get: () => draft.own ?? counted.value,
    set: (own) => {
      draft.own = own
    },
  })
  return {
    refusal,
    length,
    /** Calls with the length that is shown, once that of the chosen dates is. */
    async send<T>(call: (length: Duration) => Promise<Envelope<T>>) {
      if (!draft.own) await newest
      return call(length.value)
    },
  }
}
