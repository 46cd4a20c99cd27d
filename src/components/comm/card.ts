import type { PagePath } from '@/platform/pages/options'

/** One line of a card: a name and its value, and whether that is a cause for concern. */
export type CardLine = readonly [name: string | undefined, text: string | number | null | undefined, alarms?: boolean]

/** What a list shows of a record, and the page that a tap opens. */
export interface Card {
  title: string
  /** How much of it there is. */
  amount?: string
  status?: string | null
  tone?: 'success' | 'warning' | 'danger'
  /** This one is on, or waits for the user: its state stands out. */
  isActive?: boolean
  /** What the user looks for first. */
  figure?: [name: string, text: string]
  text?: string
  lines?: CardLine[]
  /** Without one, what can be done stands on the card. */
  page?: PagePath
  query?: Record<string, string>
  /** What that page starts from, beside its address. */
  given?: unknown
}
