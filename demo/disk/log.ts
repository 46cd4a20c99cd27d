import type { Call } from '../answer'
import { note, plain } from '../changes'
import type { Item } from './item'

/** Under which id the records of a disk are kept. The company has one disk, everybody else his or her own. */
export const logOf = ({ disk, ownerId }: Pick<Item, 'disk' | 'ownerId'>) =>
  disk === 2 ? 'disk-2' : `disk-1-${ownerId}`
/** What somebody has done with things that others share. */
export const logOfShared = (userId: string) => `disk-3-${userId}`

/** Writes down what was done with something: for the disk where it lies, and for whom it was shared with. */
export function log(call: Call, item: Item, action: string, what = action) {
  const entry = { action, title: `${what}了${item.fileId ? '文件' : '文件夹'}「${plain(item.title)}」` }
  note(call, logOf(item), entry)
  if (item.disk === 1 && item.ownerId !== call.me.id) note(call, logOfShared(call.me.id), entry)
}
