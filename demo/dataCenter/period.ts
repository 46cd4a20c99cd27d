// Whom a dashboard is about, and the days that it tells of.
import { atWorkSince, staffOf } from '../people'
import { dayNumber, dayOf, startOf, weekday } from '../time'
import type { World } from '../world'
import type { Screen } from './screens'

/** The first day of the range that a day lies in: today, or since the beginning of the week, month, quarter or year. */
export function beginOf(dataType: number, day: number) {
  const [year, month] = dayOf(startOf(day)).split('-').map(Number) as [number, number]
  const first = (ofMonth: number) => dayNumber(Date.UTC(year, ofMonth - 1, 1, 12))
  return [day, day - weekday(day), first(month), first(month - ((month - 1) % 3)), first(1)][dataType] ?? day
}

const asked = (from: number, to: number) => {
  const [startTime = '', endTime = ''] = [from, to].map((day) => dayOf(startOf(day)))
  return { startTime, endTime }
}
export function periodsOf({ dataType }: Pick<Screen, 'dataType'>) {
  const today = dayNumber(Date.now())
  const begin = beginOf(dataType, today)
  return {
    now: asked(begin, today),
    before: asked(beginOf(dataType, begin - 1), begin - 1),
    /** For what is drawn day by day: a line needs more than one. */
    days: asked(Math.min(begin, today - 6), today),
  }
}
export type Asked = ReturnType<typeof asked>
export const shortDay = (day: string) => day.slice(5).replace('-', '/')

export function staffFor(world: World, { departmentId }: Pick<Screen, 'departmentId'>) {
  const all = atWorkSince(world)
  return Number(departmentId) ? staffOf(world, departmentId, all) : all
}
/** The departments right below the company. */
export const mainDepartments = ({ departments }: World) => departments.filter(({ parentId }) => parentId === 1)

const WEEKDAYS = '一二三四五六日'
export function todayInWords() {
  const date = dayOf(Date.now())
  const [year, month, day] = date.split('-')
  const week = `星期${WEEKDAYS[weekday(dayNumber(Date.now()))]}`
  return { date, week, nowDateStr: `${year}年${month}月${day}日 ${week}` }
}
