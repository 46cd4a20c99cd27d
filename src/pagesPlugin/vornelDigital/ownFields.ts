import { computed, shallowReactive } from 'vue'
import { type DictionaryType, getDictionaryItem } from '@/api/vornelDigital'
import { dateOf } from '@/common/date'
import type { FormRow, Option } from '@/common/form'
import { toast } from '@/platform/dialogs'
import { answerOf } from '@/service/request'
import type { OwnCard, OwnField } from './kinds/kind'

/** The lists of choices that the service keeps: nothing until one has come, and null where it couldn't be had. */
export function useDictionaries(types: DictionaryType[]) {
  const lists = shallowReactive(new Map<DictionaryType, Option[] | null>())
  async function load(type: DictionaryType, loadingText?: string) {
    const { statusCode, msg, data } = await answerOf(getDictionaryItem({ type }, loadingText))
    // Records say them as texts, or as numbers.
    if (statusCode === 100)
      lists.set(
        type,
        data.map(({ text, value }) => ({ label: text, value: String(value) })),
      )
    else {
      lists.set(type, null)
      if (loadingText !== undefined) toast(msg || '加载失败')
    }
  }
  for (const type of new Set(types)) load(type)

  /** For a row that lets choose one of them. */
  return (type: DictionaryType, value: string) => {
    const options = lists.get(type)
    return {
      options: options ?? undefined,
      shown: options === undefined ? '' : value,
      ...(options === null && { hint: '加载失败，点击重试', retry: () => load(type, '加载中...') }),
    }
  }
}

/** The cards of a form for what only a kind of order has. */
export function useOwnCards(cards: OwnCard[], values: Record<string, string>) {
  const all = cards.flatMap(({ fields }) => fields)
  const choices = useDictionaries(all.flatMap((field) => (field.kind === 'dictionary' ? field.type : [])))
  function rowOf(field: OwnField): FormRow<Record<string, string>> {
    if (field.kind === 'day') {
      const { yearsBack, ...row } = field
      return { ...row, kind: 'date', mode: 'date', minDate: dateOf().subtract(yearsBack, 'years').ms }
    }
    if (field.kind !== 'dictionary') return field
    const { type, ...row } = field
    return { ...row, ...choices(type, values[field.key] ?? ''), kind: 'choice' }
  }
  return computed(() => cards.map(({ title, fields }) => ({ title, rows: fields.map(rowOf) })))
}
