import { showModal } from '@/platform/dialogs'
import { hideKeyboard } from '@/platform/keyboard'
import { onUserBack } from '@/platform/pages/page'

/** Once `until` has ended, such as the save that was under way, there is nothing left to ask. */
export const askToDrop = (until?: Promise<unknown>) => showModal({ content: '放弃已输入的内容？', until })

/** The page's typed text is given up only on request. `isTyped` tells whether there is any, and may first save it. */
export const askBeforeLeaving = (isTyped: () => boolean | Promise<boolean>) =>
  onUserBack(async () => {
    hideKeyboard() // a field that is left tells its whole text
    return (await isTyped()) && !(await askToDrop())
  })
