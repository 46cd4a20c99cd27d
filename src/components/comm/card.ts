import type { PagePath } from '@/platform/pages/options'

/** One line of a card: a name and its value, and whether that is a cause for concern. */
export type CardLine = readonly [name: string | undefined, text: string | number | undefined, alarms?: boolean]

/** What a list shows of a record, and the page that a tap opens. */
export interface Card {
  title: string
  status?: string
  tone?: 'success' | 'warning' | 'danger'
  /** What the user looks for first. */
  figure?: [name: string, text: string]
  text?: string
  lines?: CardLine[]
  page: PagePath
  query?: Record<string, string>
  /** What that page starts from, beside its address. */
  given?: unknown
}
