// Two people have changed the same: the user says whose is to stay.
import { showActionSheet } from '@/platform/dialogs'
import { compared } from './differences'

/** 0 for the user's own, 1 for what stands there now, below 0 to look again. */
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
