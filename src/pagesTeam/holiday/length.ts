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
  let newest: Promise<Envelope<Duration>>

  function count() {
    const { startDate: starTime, endDate: endTime, type } = draft
    const mine = answerOf(getDuration({ starTime, endTime, type }))
    newest = mine
    mine.then(({ statusCode, msg, data }) => {
      if (newest !== mine) return
      refusal.value = statusCode > 100 ? msg : ''
      if (statusCode === 100) counted.value = data
    })
    return mine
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
  newest = count()

  return {
    refusal,
    length: computed({
      get: () => draft.own ?? counted.value,
      set: (length) => {
        draft.own = length
      },
    }),
    /** Calls with the length of the dates that are shown, and with none where the service doesn't count it. */
    async send<T>(call: (length: Duration) => Promise<Envelope<T>>) {
      if (draft.own) return call(draft.own)
      let answer = await newest
      if (!answer.statusCode) answer = await count()
      return call(answer.statusCode === 100 ? answer.data : NONE)
    },
  }
}
