import { shallowRef } from 'vue'

/** The one row that shows its buttons. */
export const openedRow = shallowRef<symbol>()
