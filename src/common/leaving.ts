import { showModal } from '@/platform/dialogs'
import { hideKeyboard } from '@/platform/keyboard'
import { onUserBack } from '@/platform/pages/page'

export const askToDrop = () => showModal({ content: '放弃已输入的内容？' })
/** What was typed is on its way. Once it has been answered, there is nothing left to ask. */
export const askToGoAhead = (until: Promise<unknown>) =>
  showModal({
    content: '正在提交，内容可能已经送达。现在离开，稍后会告诉您结果。',
    confirmText: '离开',
    cancelText: '继续等待',
    until,
  })

/** The page's typed text is given up only on request. `isTyped` tells whether there is any, and may first save it. */
export const askBeforeLeaving = (isTyped: () => boolean | Promise<boolean>) =>
  onUserBack(async () => {
    hideKeyboard() // a field that is left tells its whole text
    return (await isTyped()) && !(await askToDrop())
  })
