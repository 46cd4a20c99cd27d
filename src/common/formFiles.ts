import { type InjectionKey, inject, onBeforeUnmount, provide } from 'vue'
import { toast } from '@/platform/dialogs'

/** Tells whether a list of attachments still has files that are being sent, or that couldn't be sent. */
type Owed = () => 'sending' | 'failed' | undefined
const FORM_FILES: InjectionKey<Set<Owed>> = Symbol('form files')

/** For a component that sends the files of the attachment lists inside it: tells whether all have been uploaded. */
export function useFormFiles() {
  const lists = new Set<Owed>()
  provide(FORM_FILES, lists)
  const owed = () => [...lists].map((list) => list())
  return {
    isPending: () => owed().some(Boolean),
    /** Whether all files have been uploaded. If not, the user is told. */
    isComplete() {
      const states = owed()
      if (states.includes('sending')) toast('附件正在上传，请稍候')
      else if (states.includes('failed')) toast('有附件上传失败，请重试或删除')
      return !states.some(Boolean)
    },
  }
}

/** Registers a list of attachments with the `useFormFiles` of a component around it. Returns whether there is one. */
export function joinForm(owed: Owed) {
  const lists = inject(FORM_FILES, undefined)
  lists?.add(owed)
  onBeforeUnmount(() => lists?.delete(owed))
  return !!lists
}
