// A form that a button of a record has opened can ask the record whether it still has that button.
import { inject } from 'vue'
import { PAGE } from '@/platform/pages/page'
import type { Page } from '@/platform/pages/stack'
import type { Envelope } from '@/service/request'

type Check = () => Promise<Envelope<unknown>>
const checks = new WeakMap<Page, Check>()

export function openedBy(check: Check | undefined, page: Page | undefined) {
  if (page && check) checks.set(page, check)
}

/** Refused where the record has moved on; nothing where no record's button has opened the page. */
export function useGrant() {
  const page = inject(PAGE)
  return () => (page && checks.get(page))?.()
}
