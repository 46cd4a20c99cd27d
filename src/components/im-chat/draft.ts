import { inject, reactive } from 'vue'
import { PAGE } from '@/platform/pages/page'
import type { ListedFile } from '../quor/attachments'

const blank = () => ({
  text: '',
  attachments: [] as ListedFile[],
  /** The ids of the people who will be told. */
  mentioned: [] as string[],
})
const drafts = new WeakMap<object, ReturnType<typeof blank>>()

/** The comment being written. It lives as long as its page, which may take the input away while it shows another tab. */
export function useDraft() {
  const page = inject(PAGE)!
  const draft = drafts.get(page) ?? reactive(blank())
  drafts.set(page, draft)
  return { draft, clear: () => Object.assign(draft, blank()) }
}
