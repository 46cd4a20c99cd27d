import { showModal } from '@/platform/dialogs'
import { hideKeyboard } from '@/platform/keyboard'
import { onUserBack } from '@/platform/pages/page'

export const askToDrop = () => showModal({ content: '放弃已输入的内容？' })
/** Asks whether to leave while the form is being sent. The question closes once the answer has come. */
export const askToGoAhead = (until: Promise<unknown>) =>
  showModal({
    content: '正在提交，内容可能已经送达。现在离开，稍后会告诉您结果。',
    confirmText: '离开',
    cancelText: '继续等待',
    until,
  })

/** Asks before a back drops typed text. `isTyped` tells whether there is any, and may save it first. */
export const askBeforeLeaving = (isTyped: () => boolean | Promise<boolean>) =>
  onUserBack(async () => {
    hideKeyboard() // a field that is left tells its whole text
    return (await isTyped()) && !(await askToDrop())
  })
