// What the page of a record is made of: a table of its fields. `edits` has what the kinds of fields have in common.
import type { Label } from '@/api/label'
import type { ScoreParts, WorkingHoursData } from '@/api/task'
import type { Once } from './submit'

interface Asked<Kind, Answer> {
  kind: Kind
  title?: string
  /** Of the button that answers; 确定 by default. */
  confirmText?: string
  save: (answer: Answer) => Promise<boolean>
}
/** A text or a figure to type. */
export interface Typed {
  value?: string | number
  /** Stands in the empty field. */
  hint?: string
  unit?: string
  maxlength?: number
  /** Says how long the text is. */
  count?: boolean
  /** Has no line breaks: the keyboard's confirm key saves it. */
  line?: 'text' | 'email'
  /** What the answer will bring about. */
  warning?: string
  /** What the user is told who has typed nothing. Without it an empty answer will do. */
  required?: string
}
/** One of several figures that are asked together. */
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
/** What the calculator of contribution points starts from, and what it proposes. */
export interface Points {
  score?: number | string
  difficulty?: number
  priority?: number
  workingHoursData?: WorkingHoursData | null
}

/** What a pop-up on the page asks. A typed answer stays there until `save` has promised that it was accepted. */
export type Question =
  | (Asked<'text' | 'number', string> & Typed)
  | (Asked<'figures', number[]> & { figures: Figure[] })
  | (Asked<'choice', string> & { value?: string | number; choices: Choice[] })
  | (Asked<'priority', string> & { value?: string | number })
  /** A moment, or with `mode` a day. `minDate` as with `<select-date>`. */
  | (Asked<'date', string> & { value?: string | number; mode?: 'date'; minDate?: number })
  | (Omit<Asked<'points', string>, 'save'> & {
      value?: string | number
      points?: Points
      save: (score: string, points?: Points) => Promise<boolean>
    })

/** One edit, as the service takes it, and what it makes of the record. */
export interface Change<T> {
  type: number
  content?: string
  /** What some edits take beside their content. */
  checkerType?: number
  auditScore?: number | string
  depId?: string | number
  extra?: string | number
  /** Covers the page until the answer is there. */
  loadingText?: string
  /** What the user is told without network. */
  offline?: string
  /** For an edit that adds something. */
  once?: Once
  shows?: Partial<T>
}

/** What an edit may do with the page. */
export interface Editor<T> {
  ask: (question: Question) => void
  save: (change: Change<T>) => Promise<boolean>
  /** Takes over what has been saved already. */
  show: (changed: Partial<T>) => void
  /** The record as it stands by now, where colleagues may have changed it since the edit began. */
  latest?: () => Promise<T>
}
export type Edit<T> = (record: T, editor: Editor<T>) => unknown

/** A person, project or task in a row. */
export interface Item<T> {
  id: string
  name: string
  headImg?: string
  /** How it stands with it, and what the user learns of that by a tap. */
  mark?: { text: string; title: string; about: string }
  /** How the user takes it away, after a question if there is one. */
  removal?: Change<T> & { question?: string }
}

/** One row. The functions say how its value looks; the first that is there counts. */
export interface Field<T> {
  label: string
  required?: boolean
  icon?: string
  /** Stands under the label. */
  about?: string
  /** Explains the row when the user asks. */
  help?: string
  /** Whether the record has such a row at all. */
  when?: (record: T) => unknown
  text?: (record: T) => string | number | false | null | undefined
  items?: (record: T) => Item<T>[]
  priority?: (record: T) => number | undefined
  labels?: (record: T) => Label[] | null | undefined
  points?: (record: T) => number | ScoreParts | null | undefined
  /** A switch, which the edit turns. */
  isOn?: (record: T) => boolean | undefined
  /** Whether the value is a cause for concern. */
  alarms?: (record: T) => boolean
  /** What is about to become of the value. */
  note?: (record: T) => string | false | null | undefined
  /** Asks for a value, where the user may give one. */
  hint?: string
  /** Whether the user may edit; without it everybody may. */
  can?: (record: T) => boolean
  edit?: Edit<T>
}

export const scoreOf = (score?: number | string | ScoreParts | null) =>
  (typeof score === 'object' ? score?.score : score) ?? 0
export const unitOf = (hours?: WorkingHoursData | null) => (hours?.unit === 1 ? '小时' : '天')
