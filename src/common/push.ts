import { watchEffect } from 'vue'
import { emit } from '@/platform/events'
import { onPush, showNotification } from '@/platform/push'
import { store } from '@/store'
import { noticeJump } from './noticeJump'

declare module '@/platform/events' {
  interface AppEvents {
    /** Count again what the badges of the tabs and of the app's icon show. */
    updateBadge: undefined
  }
}

/** Pushes that the user must acknowledge on the workbench, by type and what happened, and the kind of question there. */
const TO_CONFIRM: Record<string, number> = { 'workReport 8': 1, 'honourMsgNotice 9': 2, 'achievementMsgNotice 20': 4 }

function readFields(value: unknown): Record<string, unknown> {
  try {
    const read = typeof value === 'string' ? JSON.parse(value) : value
    return typeof read === 'object' && read !== null ? read : {}
  } catch {
    return {}
  }
}

/** The service's fields lie in a payload, as JSON or not, or beside it. */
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

/** Begins once somebody is signed in: before that nobody has agreed to be known to a push service. */
export function installPushListeners() {
  let listening = false
  watchEffect(() => {
    if (listening || !store.token) return
    listening = true
    listen()
  })
}
