import { type CustomField, Kind } from '@/api/customField'

/** A change that the host saves, and then says whether that worked. */
export interface CustomFieldEdit {
  value: { id: string; groupId: string; value: string | number }
  success: () => void
  error: () => void
}

/** The chosen positions; nothing where none was ever chosen. */
export function chosenIn({ type, value }: CustomField): number[] | undefined {
  if (type === Kind.choice) {
    const position = Number.parseInt(String(value), 10)
    return Number.isNaN(position) ? undefined : [position]
  }
  try {
    const list: unknown = typeof value === 'object' ? value : JSON.parse(String(value)) // the service gives either
    return Array.isArray(list) ? list.map(Number) : undefined
  } catch {
    return undefined
  }
}

export function textOf(field: CustomField): string {
  const { type, value, data } = field
  if (type === Kind.choice || type === Kind.choices) {
    const chosen = chosenIn(field) ?? []
    return (data ?? [])
      .filter((option) => chosen.includes(option.value))
      .map((option) => option.text)
      .join(' ')
  }
  const number = type === Kind.number ? Number.parseFloat(String(value)) : Number.NaN
  return String(Number.isNaN(number) ? (value ?? '') : number)
}

/** Whether somebody who can't change the field has anything to read in it. */
export function isFilled(field: CustomField): boolean {
  if (field.type === Kind.number) return !!Number.parseFloat(String(field.value))
  if (field.type === Kind.choice || field.type === Kind.choices) return !!chosenIn(field)
  return field.type === Kind.files ? !!field.attachs?.length : !!field.value
}
