import { askToDrop } from '@/common/leaving'
import { wait } from '@/common/submit'
import { cover } from '@/platform/dialogs'
import { hideKeyboard } from '@/platform/keyboard'
import { onUserBack } from '@/platform/pages/page'

/** For a page that saves while one writes: a request at a time, and a question before a back drops what isn't saved. */
export function useTurns(isUnsaved: () => boolean) {
  let running: Promise<unknown> = Promise.resolve()

  async function mayLeave() {
    hideKeyboard() // a field that is left is saved
    // On a bad network the user isn't kept for longer.
    if (isUnsaved()) await cover(Promise.race([running, wait(3000)]), '正在保存...', { holdsBack: true })
    return !isUnsaved() || askToDrop()
  }
  onUserBack(async () => !(await mayLeave()))

  return {
    mayLeave,
    /** Acts once everything before has ended. */
    inTurn<T>(act: () => Promise<T>): Promise<T> {
      const done = running.then(act)
      running = done.catch(() => {})
      return done
    },
  }
}
