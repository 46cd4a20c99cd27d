import { emit } from '@/platform/events'

/** An application has changed: lists and its own page follow. */
export function tellChange() {
  emit('holidayListRefresh')
  emit('timeEditrefresh')
}
