import { type InjectionKey, inject, onBeforeUnmount, provide } from 'vue'
import { toast } from '@/platform/dialogs'

/** What a list of attachments still owes. */
type Owed = () => 'sending' | 'failed' | undefined
const FORM_FILES: InjectionKey<Set<Owed>> = Symbol('form files')

/** For whatever sends the files of the attachment lists in it: none may be missing. */
export function useFormFiles() {
  const lists = new Set<Owed>()
  provide(FORM_FILES, lists)
  const owed = () => [...lists].map((list) => list())
  return {
    isPending: () => owed().some(Boolean),
    /** Whether all files are there. If not, the user is told. */
    isComplete() {
      const states = owed()
      if (states.includes('sending')) toast('附件正在上传，请稍候')
      else if (states.includes('failed')) toast('有附件上传失败，请重试或删除')
      return !states.some(Boolean)
    },
  }
}

/** For a list of attachments. Answers whether a form minds it. */
export function joinForm(owed: Owed) {
  const lists = inject(FORM_FILES, undefined)
  lists?.add(owed)
  onBeforeUnmount(() => lists?.delete(owed))
  return !!lists
}
