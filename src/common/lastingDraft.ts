import { watch } from 'vue'
import { askUser } from '@/platform/dialogs'
import { usePage } from '@/platform/pages/page'
import { getStorage, removeStorage, setStorage } from '@/platform/storage'
import { fill, isSame, type Values, valuesOf } from './draft'
import { ownKey } from './ownKey'

interface Kept {
  values: Values
  asks: unknown
}

/**
 * Keeps a long form on the phone, which may end the app while the camera is open. `record` names what the form is about.
 */
export function useLastingDraft(draft: object, record: string) {
  const { path, close } = usePage()
  const place = ownKey(`draft ${path} ${record}`)
  /** What the form begins with. Nothing is kept before, nor once the form is over. */
  let begun: Kept | undefined
  // `JSON.parse` is much quicker than another walk through the reactive draft.
  watch(
    () => JSON.stringify(draft),
    (text) => {
      if (!begun) return
      const values = JSON.parse(text)
      if (isSame(values, begun.values)) removeStorage(place)
      else setStorage(place, { ...begun, values })
    },
  )

  function end() {
    begun = undefined
    removeStorage(place)
  }
  return {
    /**
     * The form stands there, and can be sent. The user may want back what he filled in earlier, unless the form asks for
     * something else by now.
     */
    async begin(asks: unknown) {
      const kept = getStorage<Kept>(place)
      const values = valuesOf(draft)
      if (kept && isSame(kept.asks, asks)) {
        const content = '恢复您上次填写的内容？'
        const isWanted = await askUser({ content, confirmText: '恢复', cancelText: '不恢复' })
        if (isWanted === undefined) return close() // a back decides nothing
        if (isWanted) await fill(draft, kept.values)
        else end()
      } else end()
      begun = { values, asks }
    },
    /** The form is sent, given up, or can't be sent any more. */
    end,
    isKeeping: () => !!begun,
  }
}
