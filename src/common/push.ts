import { watchEffect } from 'vue'
import { emit } from '@/platform/events'
import { onPush, showNotification } from '@/platform/push'
import { store } from '@/store'
import { noticeJump } from './noticeJump'

declare module '@/platform/events' {
  interface AppEvents {
    /** Asks for new counts for the badges on the tabs and on the app's icon. */
    updateBadge: undefined
  }
}

/**
 * Pushes that the user must acknowledge on the workbench: by type and `operator`, the `type` of the entry in
 * `confirmWork` that asks him.
 */
const TO_CONFIRM: Record<string, number> = { 'workReport 8': 1, 'honourMsgNotice 9': 2, 'achievementMsgNotice 20': 4 }

function readFields(value: unknown): Record<string, unknown> {
  try {
    const read = typeof value === 'string' ? JSON.parse(value) : value
    return typeof read === 'object' && read !== null ? read : {}
  } catch {
    return {}
  }
}

/** Reads the service's fields. They are in `payload`, which may be JSON, or beside it. */
function readNotice(data: unknown) {
  const outer = readFields(data)
  const fields = { ...outer, ...readFields(outer.payload) }
  const text = (name: string) => (fields[name] ? String(fields[name]) : undefined)
  return {
    type: text('type'),
    operator: text('operator') ?? text('operate'),
    businessId: text('businessId'),
    noticeId: text('noticeId'),
    contents: text('contents'),
  }
}

const listen = () =>
  onPush({
    tap(data) {
      emit('updateBadge')
      if (store.token) noticeJump(readNotice(data))
    },
    receive({ title = '', data }) {
      const notice = readNotice(data)
      const { type, operator, businessId, contents } = notice
      if (!contents || !store.token) return
      const question = TO_CONFIRM[`${type} ${operator}`]
      if (question && businessId)
        store.work.setConfirmWork([...store.confirmWork, { id: businessId, type: question, businessId }])
      showNotification(title, contents, notice).catch((error) => console.debug('showNotification', error))
    },
  })

/** Begins to listen once somebody has signed in. Until then, nobody has agreed to be known to a push service. */
export function installPushListeners() {
  let listening = false
  watchEffect(() => {
    if (listening || !store.token) return
    listening = true
    listen()
  })
}
