/*
 * Supplies the choices that the boards' labels offer and works out the department field from the
 * user's rights. The lists are fixed, whereas the field is built from the store at each call.
 */
import { getPermissionValue } from '@/common/mapp/checks'
import type { FilterField } from '@/components/comm/filterFields'
import { store } from '@/store'

/**
 * An option's value is its position, so a label put in between changes the values of those after
 * it. 今日内 stands third, which makes it 2, the value of TODAY.
 */
const choice = (title: string, ...labels: string[]) => ({
  kind: 'choice' as const,
  title,
  options: labels.map((label, value) => ({ label, value })),
})
export const ORDER = choice('排序', '按优先级', '按发送时间', '按截止时间', '按超期时间', '按贡献点')
export const TIME = choice('时间', '所有任务', '昨日内', '今日内', '明日内', '三天内', '本周内', '上周', '本月', '上月')
export const TODAY = 2
export const MODE = choice('模式', '负责人模式', '任务模式', '其他模式', '红绿灯模式')
export const STATE = choice(
  '状态',
  '所有任务状态',
  '我关注的任务',
  '执行超期的任务',
  '挂起的任务',
  '待开始的任务',
  '暂停的任务',
)

/** Whose tasks a board shows: those of any department, of the user's own, or the user's alone. */
export function departmentField() {
  // Above 1 the user may choose; 1 shows the first own department, anything else the user's name.
  const right = getPermissionValue('TaskBoard_View')
  const { depList = [], trueName } = store.userInfo ?? {}
  const own = right === 1 ? depList[0]?.name : trueName
  const scope = { type: 'selectDepByPermission', value: '1', remembers: true }
  const field = { kind: 'departments', title: '部门', scope, placeholder: right > 1 ? undefined : own } as const
  return { field: field satisfies FilterField, mayChoose: right > 1 }
}
