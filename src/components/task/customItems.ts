/*
 * Turns the groups of fields from the service into form values, back into what is sent, and into
 * the form's validation rules. `itemsOf` brings each value into one shape first, and `valuesOf`
 * relies on that, as it only picks ids and values.
 */
import type { FieldRule } from 'vant'
import { type CustomField, type CustomFieldGroup, type CustomFieldValues, Kind } from '@/api/customField'
import { chosenIn } from './customFields'

function startOf(field: CustomField): CustomField {
  const { type, numberLimit } = field
  // The service may give a list as it is, and not as JSON.
  const value = typeof field.value === 'object' && field.value ? JSON.stringify(field.value) : field.value
  // Parsing and writing again leaves valid JSON in each case: '甲' or an empty value becomes '[]'.
  if (type === Kind.choices) return { ...field, value: JSON.stringify(chosenIn({ ...field, value }) ?? []) }
  if (type !== Kind.number || !numberLimit) return { ...field, value }
  const number = Number.parseFloat(String(value))
  return { ...field, value: Number.isNaN(number) ? '' : number }
}

/** The company's own items as a form starts with them. Lists stay JSON until they are sent. */
export const itemsOf = (groups?: CustomFieldGroup[] | null): CustomFieldGroup[] =>
  (groups ?? []).map((group) => ({ ...group, itemList: (group.itemList ?? []).map(startOf) }))

/**
 * Titles, types and limits are dropped; just the ids and the values go back.
 */
export const valuesOf = (groups: CustomFieldGroup[]): CustomFieldValues =>
  groups.map(({ id, itemList }) => ({ id, itemList: itemList.map(({ id, value }) => ({ id, value })) }))

export function rulesOf(field: CustomField): FieldRule[] {
  const { type, required, lengthLimit, maxLength = 0, numberLimit, minNumber = 0, maxNumber = 0 } = field
  const title = field.title ?? ''
  const rules: FieldRule[] = []
  if (required) rules.push({ required, message: `${title}不能为空` })
  if (lengthLimit && (type === Kind.line || type === Kind.text))
    rules.push({
      // Spreading counts code points, so an emoji stored as two UTF-16 units counts once, unlike
      // with `text.length`.
      validator: (text: string) => [...text].length <= maxLength,
      message: `${title}输入长度不能超过${maxLength}个字符`,
      trigger: 'onChange',
    })
  if (numberLimit && type === Kind.number)
    rules.push({
      // Number('') is 0 and would pass a range such as 0 to 10, hence the separate test for empty
      // text.
      validator: (text: string) => text !== '' && Number(text) >= minNumber && Number(text) <= maxNumber,
      message: `${title}的值大小应在${minNumber}~${maxNumber}之间`,
      trigger: 'onChange',
    })
  return rules
}
