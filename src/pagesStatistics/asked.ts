/*
 * Holds the query that the statistics pages ask with, and changes it from two sides. The tabs set
 * `period`, whose watcher writes the new days; the title's button opens the choice of a person or
 * department, and `show` writes the answer to both title and query. It starts with the user's own
 * figures for this month.
 */
import { ref, shallowRef, watch } from 'vue'
import { type StatisticsQuery, Whose } from '@/api/statistics'
import { askDepartments } from '@/common/ask'
import { isMe } from '@/common/isMe'
import { getPermissionValue } from '@/common/mapp/checks'
import { offerWayBack } from '@/common/wayBack'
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
  const query = shallowRef<StatisticsQuery>({ userId, type: Whose.person, startTime, endTime, depId: '' })
  const change = (changed: Partial<StatisticsQuery>) => {
    // A `shallowRef` notices only a new object, so a change written into the old one would go
    // unseen.
    query.value = { ...query.value, ...changed }
  }
  watch(period, (at) => {
    const { start: startTime, end: endTime } = periods[at]!
    change({ startTime, endTime })
  })

  const { setTitleButtons } = usePage()
  const mayChoose = getPermissionValue('Statistics_View') > 0
  // The query holds just the id of a department; its name is kept here so that `choose` can hand
  // both over as the present choice.
  let name = ''
  function show(shown: string, changed: Partial<StatisticsQuery> = {}) {
    name = shown
    setTitleButtons([{ text: name, select: mayChoose }])
    change(changed)
  }
  show(trueName)
  async function choose() {
    const chosen = query.value.type === Whose.department ? [{ id: query.value.depId, name }] : []
    const [answer] =
      (await askDepartments({ chosen, multiple: false, type: 'getUserByPermission', remembers: true })) ?? []
    // Without an answer, title and query stay as they are.
    if (!answer) return
    const { id, name: shown, isDepartment } = answer
    // The id of the other kind stays in the query, so `type` has to be read first to know which
    // one counts.
    show(shown, isDepartment ? { type: Whose.department, depId: id } : { type: Whose.person, userId: id })
  }
  onTitleButton(() => {
    if (!mayChoose) return
    // Whoever looks at their own figures goes straight to the choice; for others, the way back to
    // the own figures is offered beside it.
    const isOwn = query.value.type === Whose.person && isMe(query.value.userId)
    return isOwn ? choose() : offerWayBack('我的统计', () => show(trueName, { type: Whose.person, userId }), choose)
  })

  return { periods, period, query }
}
