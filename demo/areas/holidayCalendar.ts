/*
 * Answers a person's own attendance for a month they choose, and gives their profile a word on
 * whether they are at work or away at this moment. Both are read from the leave records at each
 * call, so nothing here needs updating when a leave is decided.
 */
import { area, ok, refuse } from '../answer'
import { TYPES } from '../holidays/leaves'
import { attendanceOf, granted } from '../holidays/month'
import { textOf } from '../time'

export default area(
  {
    '/user/userManage/workCalendar': ({ currentMonth = '' }: { currentMonth?: string }, { world, me }) =>
      /^\d{4}-\d{1,2}$/.test(currentMonth) ? ok(attendanceOf(world, me.id, currentMonth), '') : refuse('请选择月份'),
  },
  {
    /** Beside the company's name on the workbench. */
    profile: (world, { id, status }) => {
      const now = textOf(Date.now())
      // Compared as text in the form `textOf` gives. The start counts and the end does not, so a
      // leave that ends right now is over.
      const current = granted(world, id).find(({ startDate, endDate }) => startDate <= now && endDate > now)
      const workStatusStr = current ? `${TYPES[current.type]}中` : '在岗'
      return { workStatusStr: status === 1 ? workStatusStr : '' }
    },
  },
)
