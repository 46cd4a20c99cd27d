import { type Ref, ref, watch } from 'vue'
import type { Label } from '@/api/label'
import { askDepartments, askMembers, type MemberPick } from '@/common/ask'
import { askLabels } from '@/common/askLabels'

export interface Option {
  label: string
  value: string | number
}

/** The type of each kind of field's value. */
interface Values {
  text: string
  /** YYYY-MM-DD */
  date: string
  /** The first and the last day, or a single one. */
  range: string[]
  people: MemberPick[]
  departments: { id: string; name: string }[]
  labels: Label[]
}

/** Options of `askDepartments` that say which departments it offers. */
interface DepartmentScope {
  type: string
  value?: string
  remembers?: boolean
}

interface Base {
  title: string
  /** Shown while nothing is chosen. By default it is "请选择" and the title. */
  placeholder?: string
  /** Returns new values for other fields when the user changes this one. */
  sets?: (value: never) => object
  /** Returns what the values of other fields change in this one, or false to hide it. */
  depends?: (filter: Record<string, unknown>) => { options?: Option[] } | false
}
export type FilterField = Base &
  (
    | { kind: 'choice'; options: Option[] }
    | {
        kind: keyof Values
        multiple?: boolean
        /** Which departments are offered. */
        scope?: DepartmentScope
        /** The first and the last day that a range can include. */
        within?: [from: string, to: string]
      }
  )
/** The fields of a filter, by the names of their values. */
export type FilterFields = Record<string, FilterField>

export type ValueOf<Field> = Field extends { options: { value: infer Value }[] }
  ? Value
  : Field extends { kind: infer Kind extends keyof Values }
    ? Values[Kind]
    : never
export type Filter<Fields> = { [name in keyof Fields]: ValueOf<Fields[name]> }

export const emptyOf = (field: FilterField) => {
  if (field.kind === 'choice') return field.options[0]?.value
  return field.kind === 'text' || field.kind === 'date' ? '' : []
}
/** Returns a filter in which each choice has its first option, and all other fields are empty. */
export const noFilter = <Fields extends FilterFields>(fields: Fields) =>
  Object.fromEntries(Object.entries(fields).map(([name, field]) => [name, emptyOf(field)])) as Filter<Fields>

export const isChosen = (field: FilterField, value: unknown) => JSON.stringify(value) !== JSON.stringify(emptyOf(field))

/** The kinds of fields whose value is chosen on another page. */
export const ASKS: Partial<
  Record<FilterField['kind'], (chosen: never, more: { multiple: boolean; scope?: DepartmentScope }) => Promise<unknown>>
> = {
  people: (chosen: MemberPick[], { multiple }) => askMembers({ chosen, multiple, mode: 'task' }),
  departments: (chosen: Values['departments'], { multiple, scope }) => askDepartments({ chosen, multiple, ...scope }),
  labels: (chosen: Label[]) => askLabels(chosen),
}

/** Keeps the user's choices in `draft` until he confirms them. `answer` then copies them to `filter`. */
export function useFilterDraft<Fields extends FilterFields>(fields: Fields, filter: Ref<Filter<Fields>>) {
  const draft = ref<Record<string, unknown>>({ ...filter.value })
  // The draft takes over values that the page itself changes in `filter`, such as a keyword, and keeps the rest.
  watch(filter, (now: Record<string, unknown>, before: Record<string, unknown>) => {
    const changed = Object.entries(now).filter(([name, value]) => value !== before[name])
    draft.value = { ...draft.value, ...Object.fromEntries(changed) }
  })
  const answer = () => {
    filter.value = { ...draft.value } as Filter<Fields>
  }
  return {
    draft,
    answer,
    change(name: string, value: unknown) {
      draft.value = { ...draft.value, [name]: value, ...fields[name]?.sets?.(value as never) }
    },
    reset(answers = true) {
      draft.value = noFilter(fields)
      if (answers) answer()
    },
  }
}
