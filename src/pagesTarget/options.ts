import { reactive } from 'vue'
import * as targetApi from '@/api/target'
import type { Choice } from '@/common/fields'
import { toast } from '@/platform/dialogs'
import { answerOf } from '@/service/request'

type Named = { value: number; name: string }
export const choicesOf = (list?: Named[] | null): Choice[] =>
  (list ?? []).map(({ name: text, value }) => ({ text, value }))

/** What the company lets a target's fields hold, by its own names. */
export function useOptions() {
  const options = reactive({ levels: [], ranges: [], lights: [], priorities: [] } as Record<
    'levels' | 'ranges' | 'lights' | 'priorities',
    Choice[]
  >)
  async function load() {
    const [init, edit] = await Promise.all([answerOf(targetApi.createInit()), answerOf(targetApi.editInit())])
    if (edit.statusCode === 100)
      options.priorities = edit.data.priorityList.map(({ label: text, value }) => ({ text, value }))
    if (init.statusCode !== 100) return
    const { level, visibleRangeList, confidenceIndicatorList } = init.data
    options.levels = choicesOf(level)
    options.ranges = choicesOf(visibleRangeList)
    options.lights = choicesOf(confidenceIndicatorList)
  }
  load()

  return {
    options,
    /** Those of one field. Where they couldn't be loaded, the user hears so, and they are asked for again. */
    async need(field: keyof typeof options) {
      if (!options[field].length) await load()
      if (!options[field].length) toast('选项加载失败，请稍后重试')
      return options[field]
    },
  }
}
export type Options = ReturnType<typeof useOptions>
