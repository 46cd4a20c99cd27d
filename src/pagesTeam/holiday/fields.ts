/*
 * Turns an application into a title and a list of labelled rows. Each row carries functions that
 * take the application: for its text or items, for whether it shows, and for whether and how it is
 * edited.
 */
import type { LeaveDetail } from '@/api/holiday'
import type { Field } from '@/common/fields'
import { $app } from '@/common/mapp'
import { openPage } from '@/platform/pages/stack'
import { store } from '@/store'
import { lengthText, spanOf, wordOf } from './leave'

/** Who applies for what, and when. */
export const titleOf = ({ user, startDate, endDate, typeStr }: LeaveDetail) =>
  `${user?.name ?? ''}申请${spanOf(startDate, endDate, '至')}${typeStr ?? ''}`

/**
 * The service decides by the buttons it sends; without a list nothing can be edited.
 */
export const mayEdit = ({ operateBtns }: LeaveDetail) => !!operateBtns?.some(({ name }) => name === 'edit')

/** The rows of an application; their names follow its type. */
export function fieldsOf({ type }: LeaveDetail): Field<LeaveDetail>[] {
  const word = wordOf(type)
  // Never for overtime, type 1. Read when the rows are built, not when they are shown.
  const leads = type !== 1 && store.userInfo?.leadOfDepartment
  return [
    { label: '提交时间', text: ({ addTime }) => $app.formatTime(addTime) },
    {
      label: `${word}时间`,
      text: ({ startDate, endDate }) => spanOf(startDate, endDate),
      can: mayEdit,
      edit: ({ id, startDate, endDate }) => openPage('/pagesTeam/holiday/timePicker', { id, startDate, endDate }),
    },
    { label: `${word}时长`, text: ({ duration }) => lengthText(duration) },
    {
      label: '托管人',
      // Needs both a department lead and a trustee with a name.
      when: ({ trustee }) => leads && trustee?.name,
      items: ({ trustee }) => [{ id: '', name: trustee?.name ?? '', headImg: trustee?.headImg }],
    },
    {
      label: '驳回原因',
      when: ({ status, overruleReason }) => status === -1 && overruleReason,
      text: ({ overruleReason }) => overruleReason,
    },
    { label: '评定原因', when: ({ judge }) => judge?.reason, text: ({ judge }) => judge?.reason },
  ]
}
