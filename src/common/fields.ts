// Types for the table of fields that a record's page shows. `edits` has the usual ways to edit a field.
import type { Label } from '@/api/label'
import type { ScoreParts, WorkingHoursData } from '@/api/task'

interface Asked<Kind, Answer> {
  kind: Kind
  title?: string
  /** The text of the confirm button; 确定 by default. */
  confirmText?: string
  save: (answer: Answer) => Promise<boolean>
}
/** Options for an answer that the user types. */
export interface Typed {
  value?: string | number
  /** The placeholder. */
  hint?: string
  unit?: string
  maxlength?: number
  /** Shows the length of the text. */
  count?: boolean
  /** The text has a single line, and the keyboard's confirm key saves it. */
  line?: 'text' | 'email'
  /** Tells the user what his answer will bring about. */
  warning?: string
  /** Shown if the user confirms an empty field. Without this text, an empty answer is accepted. */
  required?: string
}
/** One of the numbers that a question asks for. */
export interface Figure {
  before?: string
  value: number
  unit: string
  min?: number
  max?: number
}
export interface Choice {
  text: string
  value: string | number
}
/** What the calculator of contribution points starts with, and what it proposes. */
export interface Points {
  score?: number | string
  difficulty?: number
  priority?: number
  workingHoursData?: WorkingHoursData | null
}

/** A question in a pop-up on the page. If the answer is typed, the pop-up stays open until `save` resolves to true. */
export type Question =
  | (Asked<'text' | 'number', string> & Typed)
  | (Asked<'figures', number[]> & { figures: Figure[] })
  | (Asked<'choice', string> & { value?: string | number; choices: Choice[] })
  | (Asked<'priority', string> & { value?: string | number })
  /** Asks for a date with its time, or with `mode` for a date alone. `minDate` is that of `<select-date>`. */
  | (Asked<'date', string> & { value?: string | number; mode?: 'date'; minDate?: number })
  | (Omit<Asked<'points', string>, 'save'> & {
      value?: string | number
      points?: Points
      save: (score: string, points?: Points) => Promise<boolean>
    })

/** One edit: what is sent to the service, and in `shows` the record's fields as they are after the edit. */
export interface Change<T> {
  type: number
  content?: string
  /** Some edits need more than `content`: these are sent as well. */
  checkerType?: number
  auditScore?: number | string
  depId?: string | number
  extra?: string | number
  /** Shown over the page until the answer has come. */
  loadingText?: string
  /** Shown if the service can't be reached. */
  offline?: string
  shows?: Partial<T>
}

/** What a field's `edit` can do on the page. */
export interface Editor<T> {
  ask: (question: Question) => void
  save: (change: Change<T>) => Promise<boolean>
  /** Shows a change that has already been saved. */
  show: (changed: Partial<T>) => void
  /** Loads the record again, for an edit that sends values of colleagues along. Resolves to undefined if that fails. */
  latest?: () => Promise<T | undefined>
}
export type Edit<T> = (record: T, editor: Editor<T>) => unknown

/** A person, project or task in a row. */
export interface Item<T> {
  id: string
  name: string
  headImg?: string
  /** A tag that shows the item's state. A tap on it opens `about`, under `title`. */
  mark?: { text: string; title: string; about: string }
  /** The change that removes the item. If there is a `question`, the user is asked first. */
  removal?: Change<T> & { question?: string }
}

/** One row of the table. The value is given by one of the functions from `text` to `isOn`. */
export interface Field<T> {
  label: string
  required?: boolean
  icon?: string
  /** A line under the label. */
  about?: string
  /** An explanation, which a tap on the question mark shows. */
  help?: string
  /** Whether the row is shown. By default it is. */
  when?: (record: T) => unknown
  text?: (record: T) => string | number | false | null | undefined
  items?: (record: T) => Item<T>[]
  priority?: (record: T) => number | undefined
  labels?: (record: T) => Label[] | null | undefined
  points?: (record: T) => number | ScoreParts | null | undefined
  /** Shows a switch, which `edit` turns. */
  isOn?: (record: T) => boolean | undefined
  /** Whether the value is shown as a warning. */
  alarms?: (record: T) => boolean
  /** A line under the value, such as a new value that somebody has asked for. */
  note?: (record: T) => string | false | null | undefined
  /** Shown in place of an empty value. */
  hint?: string
  /** Whether the user may edit the field. By default he may. */
  can?: (record: T) => boolean
  edit?: Edit<T>
}

export const scoreOf = (score?: number | string | ScoreParts | null) =>
  (typeof score === 'object' ? score?.score : score) ?? 0
export const unitOf = (hours?: WorkingHoursData | null) => (hours?.unit === 1 ? '小时' : '天')
