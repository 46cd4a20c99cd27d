import { ref, shallowRef, watch } from 'vue'
import type { StatisticsQuery } from '@/api/statistics'
import { askDepartments } from '@/common/ask'
import { getPermissionValue } from '@/common/mapp/checks'
import { onTitleButton, usePage } from '@/platform/pages/page'
import { store } from '@/store'
import { lastDayOf, periodsOfToday, THIS_MONTH } from './periods'

/** Whom the page's figures are about, and when: the title's button chooses the one, the tabs the other. */
export function useAsked({ untilToday = false } = {}) {
  const periods = periodsOfToday()
  const period = ref(THIS_MONTH)
  const { start: startTime, end } = periods[THIS_MONTH]!
  const { userId = '', trueName = '' } = store.userInfo ?? {}
  const endTime = untilToday ? end : lastDayOf('month')
  const query = shallowRef<StatisticsQuery>({ userId, type: 0, startTime, endTime, depId: '' })
  const change = (changed: Partial<StatisticsQuery>) => {
    query.value = { ...query.value, ...changed }
  }
  watch(period, (at) => {
    const { start: startTime, end: endTime } = periods[at]!
    change({ startTime, endTime })
  })

  const { setTitleButtons } = usePage()
  const mayChoose = getPermissionValue('Statistics_View') > 0
  let name = trueName
  const showName = () => setTitleButtons([{ text: name, select: mayChoose }])
  showName()
  onTitleButton(async () => {
    if (!mayChoose) return
    const chosen = query.value.type === 1 ? [{ id: query.value.depId, name }] : []
    const [answer] = (await askDepartments({ chosen, multiple: false, type: 'getUserByPermission' })) ?? []
    if (!answer) return
    name = answer.name
    showName()
    change(answer.type === 0 ? { type: 1, depId: answer.id } : { type: 0, userId: answer.id })
  })

  return { periods, period, query }
}
