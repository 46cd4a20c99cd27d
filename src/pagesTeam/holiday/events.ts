import { emit } from '@/platform/events'

/** An approver has decided on an application: lists and its own page follow. */
export function tellDecided() {
  emit('holidayListRefresh')
  emit('timeEditrefresh')
}
