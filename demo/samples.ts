import { idOf } from './company'
import type { MessageKind, Sent } from './messages'
import { lately } from './time'

type Told = [when: number, about: MessageKind, id: string, text: string, from?: string, operator?: number]
/** What the first user was told, whom the samples are about; `when` as for `lately`. */
export const sampleMessages =
  (...list: Told[]) =>
  (): Sent[] =>
    list.map(([when, about, id, text, from, operator]) => {
      return { to: [idOf('陈志远')], time: lately(when), about, id, text, from, operator }
    })
