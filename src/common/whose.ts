// Asks the user whose value stays where two people have changed the same.
import { showActionSheet } from '@/platform/dialogs'
import { compared } from './differences'

/** 0 for the user's own value, 1 for the present one, below 0 if he wants to look first. */
export const askWhose = (told: string[]) =>
  showActionSheet(['保存我填写的', '保留现在的'], ['您编辑期间，有人修改了同样的内容。', ...told].join('\n'))

/** The same for a single value, given in words. Asks only if somebody else has changed it. */
export function askWhoseValue(label: string, { read, typed, now }: Record<'read' | 'typed' | 'now', string>) {
  if (now === read || now === typed) return 0
  const values: [string, string][] = [
    ['现在', now],
    ['您填写的', typed],
  ]
  return askWhose([compared(label, values)])
}
