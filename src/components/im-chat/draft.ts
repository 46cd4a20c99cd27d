import { effectScope, onUnmounted, reactive, watch } from 'vue'
import { getStorage, removeStorage, setStorage } from '@/platform/storage'
import { store } from '@/store'
import type { ListedFile } from '../quor/attachments'
import { newUploads } from '../quor/uploads'

const blank = () => ({
  text: '',
  attachments: [] as ListedFile[],
  /** The ids of the people whom the comment mentions. */
  mentioned: [] as string[],
})
const drafts = new Map<string, ReturnType<typeof newDraft>>()

function newDraft(key: string) {
  const draft = reactive({ ...blank(), ...getStorage<object>(key) })
  const isBlank = () => !draft.text && !draft.attachments.length
  const scope = effectScope(true) // outlives the page, as a picture may still be on its way
  scope.run(() => watch(draft, () => (isBlank() ? removeStorage(key) : setStorage(key, draft)), { flush: 'sync' }))
  const pictures = newUploads((picture) => draft.attachments.push({ ...picture, mySelf: true }))
  return {
    draft,
    pictures,
    clear: () => Object.assign(draft, blank()),
    /** Called when the page has gone. Forgets the draft if it is empty. */
    rest() {
      if (!isBlank() || pictures.isBusy() || pictures.uploads.length) return
      scope.stop()
      drafts.delete(key)
    },
  }
}

/** Returns the comment that the user is writing on a record. It is kept until it is sent, even over a restart. */
export function useDraft(type: number, id: string) {
  const key = `comment_${store.userInfo?.userId}_${type}_${id}`
  const draft = drafts.get(key) ?? newDraft(key)
  drafts.set(key, draft)
  onUnmounted(draft.rest)
  return draft
}
