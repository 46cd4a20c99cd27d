import { toRaw } from 'vue'
import { showActionSheet } from '@/platform/dialogs'
import { compared, differences } from './differences'
import type { Naming } from './form'
import { fill, type Texts, textsOf, valuesIn } from './formDraft'
import { merge, withSent } from './merge'

interface Begun {
  read: Texts
  /** Before the service had given anything. */
  blank: Texts
  rowNames: Naming[]
  /** What the user has sent last, while no answer has come: where that is stored by now, no colleague has changed it. */
  lost?: Texts
}

/** Two people have changed the same: 0 for the user's own, 1 for what stands there now, below 0 to look again. */
export const askWhose = (told: string[]) =>
  showActionSheet(['保存我填写的', '保留现在的'], ['您编辑期间，有人修改了同样的内容。', ...told].join('\n'))

/** The same for a single value, in words: asks nothing where nobody else has changed it. */
export function askWhoseValue(label: string, { read, typed, now }: Record<'read' | 'typed' | 'now', string>) {
  if (now === read || now === typed) return 0
  const values: [string, string][] = [
    ['现在', now],
    ['您填写的', typed],
  ]
  return askWhose([compared(label, values)])
}

/**
 * Before a record is stored whole: takes over what colleagues have changed since the user read it. Where both have changed
 * the same, he chooses. `take` fills the draft with what is stored now. Promises that as the form's new beginning, or
 * nothing where the user wants to look again.
 */
export async function catchUp(draft: object, { read, blank, rowNames, lost }: Begun, take: () => unknown) {
  const own = { ...toRaw(draft) }
  const typed = valuesIn(textsOf(draft))
  Object.assign(draft, valuesIn(blank))
  let stored: Texts
  try {
    await take()
    stored = textsOf(draft)
  } finally {
    Object.assign(draft, own) // also when the answer lacks what `take` needs
  }

  const now = valuesIn(stored)
  const known = lost ? withSent(valuesIn(read), valuesIn(lost), now) : valuesIn(read)
  const versions = [known, typed, now] as const
  const { merged, clashes } = merge(...versions)
  const choice = clashes.length ? await askWhose(differences(clashes, draft, rowNames)) : 0
  if (choice < 0) return
  await fill(draft, choice ? merge(...versions, 'now').merged : merged)
  return stored
}
