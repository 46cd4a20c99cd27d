import { type Ref, ref, watch } from 'vue'
import type { Label } from '@/api/label'
import { askDepartments, askMembers, type MemberPick } from '@/common/ask'
import { askLabels } from '@/common/askLabels'

export interface Option {
  label: string
  value: string | number
}

/** What each kind of field holds. */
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

/** As the department picker knows it. */
interface DepartmentScope {
  type: string
  value?: string
  remembers?: boolean
}

interface Base {
  title: string
  /** Stands there while nothing is chosen; "请选择" and the title by default. */
  placeholder?: string
  /** What follows for other fields when the user changes this one. */
  sets?: (value: never) => object
  /** What the other fields change in this one; false: there is no such row. */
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
        /** The first and the last day that a range can reach to. */
        within?: [from: string, to: string]
      }
  )
/** The rows of a filter popup, by the names of what they hold. */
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
/** Each choice on its first option, and nothing anywhere else. */
export const noFilter = <Fields extends FilterFields>(fields: Fields) =>
  Object.fromEntries(Object.entries(fields).map(([name, field]) => [name, emptyOf(field)])) as Filter<Fields>

export const isChosen = (field: FilterField, value: unknown) => JSON.stringify(value) !== JSON.stringify(emptyOf(field))

/** The kinds that other pages choose. */
export const ASKS: Partial<
  Record<FilterField['kind'], (chosen: never, more: { multiple: boolean; scope?: DepartmentScope }) => Promise<unknown>>
> = {
  people: (chosen: MemberPick[], { multiple }) => askMembers({ chosen, multiple, mode: 'task' }),
  departments: (chosen: Values['departments'], { multiple, scope }) => askDepartments({ chosen, multiple, ...scope }),
  labels: (chosen: Label[]) => askLabels(chosen),
}

/** What is chosen waits here until the user asks for it. */
export function useFilterDraft<Fields extends FilterFields>(fields: Fields, filter: Ref<Filter<Fields>>) {
  const draft = ref<Record<string, unknown>>({ ...filter.value })
  // What the host changes, such as a keyword of its own, is changed here too; the rest of the draft stays.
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
