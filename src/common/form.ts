// What forms are made of: a draft that holds what the user fills in, and a table of rows, one for each field.
import { type ComputedRef, computed } from 'vue'
import type { ListedFile } from '@/api/res'
import type { askMembers, MemberPick } from './ask'

export interface Option {
  label: string
  value: string | number
  /** The colour of the label once the option is chosen. */
  colour?: string
}

/** The names of the draft's fields whose values have the type `Value`. */
type Of<Draft, Value> = { [Key in keyof Draft]-?: Draft[Key] extends Value ? Key : never }[keyof Draft] & string

interface Common {
  label?: string
  /** The placeholder. */
  hint?: string
  /** If given, the row is shown only while this is truthy. */
  when?: unknown
  /** Marks the row as required. A text is shown if the field is empty; with `true`, the service decides. */
  required?: string | boolean
  /** Shown if anything else is wrong with the value. */
  fault?: string | false
  /** Smaller numbers are refused. */
  least?: number
}

type Named = { id: string; name: string }
type Ask = (chosen: Named[]) => Promise<Named[] | undefined>

/** `focus`: the form opens with the cursor in this field. `hideSpeech`: the field has no button for dictation. */
type Typed = { maxlength?: number; readonly?: boolean; focus?: boolean; hideSpeech?: boolean }

type Kinds<Draft> =
  | { kind: 'fixed'; text: string | number | null | undefined }
  | ({ kind: 'text'; key: Of<Draft, string>; type?: 'tel' | 'email' | 'password' } & Typed)
  /** A field that grows with its text. `count` shows the length of the text, `height` is the least height. */
  | ({ kind: 'long'; key: Of<Draft, string>; count?: boolean; height?: number } & Typed)
  /** `inputmode`: `text` for a keyboard with a minus. */
  | ({ kind: 'number'; key: Of<Draft, string | number>; unit?: string; inputmode?: 'text' } & Typed)
  /** A number with buttons for one more and one less, from `min` to `max`. */
  | {
      kind: 'stepper'
      key: Of<Draft, number | '' | null | undefined>
      unit?: string | null
      min?: number
      max?: number
      /** Without decimals. */
      whole?: boolean
    }
  /**
   * `from`: the date that the picker opens with while the field is empty. `minDate` is that of `<select-date>`.
   * `shown`: a text in place of the date.
   */
  | { kind: 'date'; key: Of<Draft, string>; mode?: 'date'; from?: string | null; minDate?: number; shown?: string }
  /** `options` is undefined until they have been loaded. `shown`: the text for a value that isn't among them. */
  | {
      kind: 'choice'
      key: Of<Draft, Option['value']>
      options: Option[] | undefined
      shown?: string
      /** Given if the options couldn't be loaded: a tap on the row loads them again. */
      retry?: (() => unknown) | undefined
    }
  /** A choice whose options are all in sight. If the draft's value is a list, several can be chosen. */
  | { kind: 'chips'; key: Of<Draft, Option['value'] | Option['value'][]>; options: Option[] }
  | { kind: 'switch'; key: Of<Draft, boolean> }
  | ({ kind: 'people'; key: Of<Draft, MemberPick[]> } & Omit<Partial<Parameters<typeof askMembers>[0]>, 'chosen'>)
  | { kind: 'departments'; key: Of<Draft, Named[]>; multiple?: boolean; title?: string }
  /** Records that the user chooses on another page, which `ask` opens. `unit` stands after the number of them. */
  | { kind: 'chosen'; key: Of<Draft, Named[]>; ask: Ask; multiple?: boolean; unit?: string }
  | { kind: 'files'; key: Of<Draft, ListedFile[]> }

export type FormRow<Draft> = Common & Kinds<Draft>

/**
 * Makes the table of a form. `rows` runs again after each change of the draft: a row may depend on other fields. The
 * draft itself is given for its type alone: each `key` must name one of its fields.
 */
export const formTable = <Draft extends object>(
  _: Draft,
  rows: () => FormRow<Draft>[],
): ComputedRef<FormRow<Draft>[]> => computed(rows)
