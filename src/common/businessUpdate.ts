import { emit, useEvent } from '@/platform/events'
import { onPageShow, usePage } from '@/platform/pages/page'
import { store } from '@/store'
import type { BusinessUpdate } from '@/store/modules/businessUpdate'

export type { BusinessUpdate }

declare module '@/platform/events' {
  interface AppEvents {
    updateBusinessData: BusinessUpdate
  }
}

/** The kind of record that has changed. The event's `module` tells it more exactly. */
export enum BusinessType {
  message = 0,
  task = 1,
  note = 2,
  project = 4,
  target = 5,
  report = 6,
}

type Incoming = Partial<BusinessUpdate> & Record<string, unknown>
let made = 0

/**
 * Takes in every change of a record, whether it comes from the live connection or was made on this phone. Repeated and
 * outdated events are dropped; all others are emitted as `updateBusinessData`.
 */
export function receiveBusinessUpdate(incoming: Incoming | undefined, source: BusinessUpdate['source']) {
  const type = incoming?.businessType
  if (type === undefined || type === null || type === '') {
    console.debug('[BusinessUpdate][drop-invalid]', incoming)
    return
  }
  const text = (value: unknown) => (value === undefined || value === null ? undefined : String(value))
  const event = {
    ...incoming,
    eventId: text(incoming?.eventId) || `mobile-${Date.now()}-${++made}-${Math.random().toString(36).slice(2, 8)}`,
    source,
    businessId: text(incoming?.businessId),
    module: text(incoming?.module),
    operatorId: text(incoming?.operatorId) ?? (source === 'local' ? store.userInfo?.userId : undefined),
  } as BusinessUpdate
  if (store.businessUpdate.receive(event)) emit('updateBusinessData', event)
  return event
}

/** Tells other open pages what the user has just changed. Call it as soon as the service has accepted the change. */
export const publishLocalBusinessUpdate = (event: Incoming) => receiveBusinessUpdate(event, 'local')

export interface UpdateFilter {
  businessType?: number
  module?: string
  businessId?: string
}

/**
 * Follows the changes of the records that `filter` describes, as long as the page lives. While the page is shown, each
 * change calls `onChange`. `catchUp` is called after a lost connection, when the app comes back from the background,
 * and when the user returns to a page that has missed a change.
 */
export function onBusinessUpdate(
  filter: UpdateFilter,
  onChange: (event: BusinessUpdate) => unknown,
  catchUp: () => unknown,
) {
  const page = usePage()
  let missed = false
  let seen: number | undefined
  useEvent('updateBusinessData', (event) => {
    if (event.isLocalAck) return
    if (filter.businessType !== undefined && Number(event.businessType) !== filter.businessType) return
    if (filter.module && event.module !== filter.module) return
    if (filter.businessId && event.businessId !== filter.businessId) return
    if (page.isShown()) onChange(event)
    else missed = true
  })
  useEvent('reconnected', () => {
    if (page.isShown()) catchUp()
    else missed = true
  })
  onPageShow(() => {
    const { resumeVersion } = store.businessUpdate
    const due = missed || (seen !== undefined && seen !== resumeVersion)
    missed = false
    seen = resumeVersion
    if (due) catchUp()
  })
}
