import type { PagePath } from '@/platform/pages/options'

/** One line of a card: a name, its value, and whether to mark the line as a warning. */
export type CardLine = readonly [name: string | undefined, text: string | number | null | undefined, alarms?: boolean]

/** What a list shows of a record, and the page that a tap opens. */
export interface Card {
  title: string
  /** An amount, beside the title. */
  amount?: string
  status?: string | null
  tone?: 'success' | 'warning' | 'danger'
  /** Makes the state stand out, as the record is active or waits for the user. */
  isActive?: boolean
  /** The value that the user looks for first, with its name. */
  figure?: [name: string, text: string]
  text?: string
  lines?: CardLine[]
  /** The page that a tap opens. Without one, the card holds buttons of its own. */
  page?: PagePath
  query?: Record<string, string>
  /** The value that the page is opened with, beside its query. */
  given?: unknown
}
