// What forms are made of: a draft that holds what the user fills in, and a table of rows, one for each field.
import { type ComputedRef, computed, toRaw } from 'vue'
import type { ListedFile } from '@/api/res'
import type { askMembers, MemberPick } from './ask'

export interface Option {
  label: string
  value: string | number
  /** Of its words once it is chosen. */
  colour?: string
}

/** The fields of the draft that hold such a value. */
type Of<Draft, Value> = { [Key in keyof Draft]-?: Draft[Key] extends Value ? Key : never }[keyof Draft] & string

interface Common {
  label?: string
  /** Stands there while nothing is given. */
  hint?: string
  /** Whether the form has such a row at all. */
  when?: unknown
  /** Marks the row. What the user is told while it is empty; without words the service decides. */
  required?: string | boolean
  /** What else is wrong with the value. */
  fault?: string | false
  /** A figure below it is refused. */
  least?: number
}

type Named = { id: string; name: string }
type Ask = (chosen: Named[]) => Promise<Named[] | undefined>

/** `focus`: the form opens with the cursor in it. `hideSpeech`: it takes no dictation. */
type Typed = { maxlength?: number; readonly?: boolean; focus?: boolean; hideSpeech?: boolean }

type Kinds<Draft> =
  | { kind: 'fixed'; text: string | number | null | undefined }
  | ({ kind: 'text'; key: Of<Draft, string>; type?: 'tel' | 'email' | 'password' } & Typed)
  /** Grows with its text; `count` shows how much is left, `height` is the least. */
  | ({ kind: 'long'; key: Of<Draft, string>; count?: boolean; height?: number } & Typed)
  /** `inputmode`: `text` for a keyboard with a minus. */
  | ({ kind: 'number'; key: Of<Draft, string | number>; unit?: string; inputmode?: 'text' } & Typed)
  /** A figure that can also be moved by one, within its ends. */
  | {
      kind: 'stepper'
      key: Of<Draft, number | '' | null | undefined>
      unit?: string | null
      min?: number
      max?: number
      /** Without decimals. */
      whole?: boolean
    }
  /** `from`: where the choice begins while there is none. `minDate` as with `<select-date>`. `shown`: how it reads. */
  | { kind: 'date'; key: Of<Draft, string>; mode?: 'date'; from?: string | null; minDate?: number; shown?: string }
  /** Without `options` they have yet to come. `shown`: how a choice reads that isn't among them. */
  | {
      kind: 'choice'
      key: Of<Draft, Option['value']>
      options: Option[] | undefined
      shown?: string
      /** They couldn't be had: a tap asks for them again. */
      retry?: (() => unknown) | undefined
    }
  /** The same, all to be seen. Several can be chosen where the draft holds a list. */
  | { kind: 'chips'; key: Of<Draft, Option['value'] | Option['value'][]>; options: Option[] }
  | { kind: 'switch'; key: Of<Draft, boolean> }
  | ({ kind: 'people'; key: Of<Draft, MemberPick[]> } & Omit<Partial<Parameters<typeof askMembers>[0]>, 'chosen'>)
  | { kind: 'departments'; key: Of<Draft, Named[]>; multiple?: boolean; title?: string }
  /** Records that a page of their own lets choose. `unit`: how several are counted. */
  | { kind: 'chosen'; key: Of<Draft, Named[]>; ask: Ask; multiple?: boolean; unit?: string }
  | { kind: 'files'; key: Of<Draft, ListedFile[]> }

export type FormRow<Draft> = Common & Kinds<Draft>

/** What a field is called, and what its codes stand for. */
export interface Naming {
  key?: string
  label?: string
  kind?: string
  options?: Option[]
}
const tables = new WeakMap<object, ComputedRef<Naming[]>[]>()
/** The rows of all tables of a draft, for whoever tells the user of its fields. */
export const rowsFor = (draft: object) => (tables.get(toRaw(draft)) ?? []).flatMap(({ value }) => value)

/** The table of a form. It is read anew with every change, so that a row may depend on the others. */
export function formTable<Draft extends object>(
  draft: Draft,
  rows: () => FormRow<Draft>[],
): ComputedRef<FormRow<Draft>[]> {
  const table = computed(rows)
  tables.set(toRaw(draft), [...(tables.get(toRaw(draft)) ?? []), table])
  return table
}
