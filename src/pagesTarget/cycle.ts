/*
 * Builds the form rows by which a target's cycle and the period within it are chosen, writing the
 * choice into a draft that the caller owns. The returned cycles start empty and are not filled
 * here; the type of the one that the draft names steers everything else. When that type changes,
 * the period is cut to fit it and the tree of periods loads again. The picker and the words of a
 * period both rest on that tree. A type without depth has no period to choose, and its row shows
 * the dates of the cycle instead.
 */
import { computed, shallowRef, watch } from 'vue'
import type { Period, PeriodNode, TargetCycle } from '@/api/target'
import * as targetApi from '@/api/target'
import type { FormRow } from '@/common/form'
import { cover, toast } from '@/platform/dialogs'
import { showFullScreen } from '@/platform/fullScreen'
import { answerOf } from '@/service/request'
import PeriodPicker from './components/PeriodPicker.vue'
import { columnsOf, cutTo, dayOf, depthOf, isWhole, NONE, wordsOf } from './period'

/** The part of a form that says when a target is to be reached. */
export interface CycleDraft {
  cycleId: string
  /** One at most, with the JSON of the period as its id. */
  period: { id: string; name: string }[]
}
export const periodIn = ({ period }: CycleDraft): Period => (period[0] ? JSON.parse(period[0].id) : NONE)

/** The rows for the cycle and the period. Another cycle keeps as much of the period as it has, and asks for the rest. */
export function useCycle(draft: CycleDraft) {
  const cycles = shallowRef<TargetCycle[]>([])
  const cycle = computed(() => cycles.value.find(({ id }) => id === draft.cycleId))
  const type = computed(() => cycle.value?.type)
  const tree = shallowRef<PeriodNode[]>([])

  function show(period: Period) {
    draft.period = period[0] ? [{ id: JSON.stringify(period), name: wordsOf(tree.value, period) }] : []
  }
  // Emptying the tree first keeps the picker from opening on the periods of another type. A type
  // without depth ends here, with the tree left empty.
  async function load() {
    tree.value = []
    const wanted = type.value
    if (!wanted || !depthOf(wanted)) return
    const { statusCode, msg, data } = await answerOf(targetApi.selectTime({ isCascader: true, type: wanted }))
    // The type may have changed during the request. That change has called load itself, so the
    // late answer is dropped without a word.
    if (wanted !== type.value) return
    if (statusCode !== 100 || !data.length) return toast((statusCode > 100 && msg) || '周期时间加载失败，请稍后重试')
    tree.value = data
    // The name of a period is read from the tree, so the period in the draft is named anew now
    // that the tree is there.
    show(periodIn(draft))
  }
  watch(type, () => {
    show(cutTo(type.value, periodIn(draft)))
    load()
  })

  async function choose() {
    // A load that failed leaves the tree empty, so a tap on the row tries once more. If it is
    // still empty, the draft stays as it is.
    if (!tree.value.length) await cover(load())
    if (!tree.value.length) return
    const depth = depthOf(type.value)
    const given = { columns: columnsOf(tree.value, depth), present: periodIn(draft).slice(0, depth) }
    const chosen = await showFullScreen<number[]>(PeriodPicker, given)
    // Places that the picker leaves out are filled from NONE, so a period keeps its full length
    // whatever the depth.
    if (chosen) show(NONE.map((none, at) => chosen[at] ?? none) as Period)
    return draft.period
  }

  const isMissing = () => !isWhole(type.value, periodIn(draft))
  const rows = (): FormRow<CycleDraft>[] => [
    {
      kind: 'choice',
      key: 'cycleId',
      label: '周期',
      hint: '选择周期',
      options: cycles.value.map(({ id, name }) => ({ value: id, label: name })),
    },
    {
      kind: 'chosen',
      key: 'period',
      label: '周期范围',
      hint: '选择范围',
      ask: choose,
      required: '请选择时间',
      fault: isMissing() && '请选择时间',
      when: depthOf(type.value),
    },
    {
      kind: 'fixed',
      label: '周期范围',
      text: cycle.value && `${dayOf(cycle.value.startDate)} ~ ${dayOf(cycle.value.endDate)}`,
      when: cycle.value && !depthOf(type.value),
    },
  ]
  return { cycles, rows, isMissing }
}
