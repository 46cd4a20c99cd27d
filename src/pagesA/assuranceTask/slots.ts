// How the duty schedule reads.
import type { DutySlot } from '@/api/assuranceTask'
import { formatAssuranceTaskDate } from './texts'

const currentOf = ({ assignments }: DutySlot) => (assignments ?? []).filter(({ isCurrent }) => isCurrent !== false)
export const peopleOf = (slot: DutySlot) =>
  currentOf(slot)
    .flatMap(({ userName }) => userName || [])
    .join('、') || '--'
const ON_DUTY = 1
/** Those whose duty somebody else can take over. */
export const onDuty = (slot: DutySlot) =>
  currentOf(slot).filter(({ assignmentRole }) => Number(assignmentRole) === ON_DUTY)
export const swapOf = ({ btnList, id }: DutySlot) => (id ? btnList?.find(({ name }) => name === 'swap') : undefined)

/** The days with their slots, in order. */
export function daysOf(slots: DutySlot[]): [day: string, slots: DutySlot[]][] {
  const days = new Map<string, DutySlot[]>()
  for (const slot of slots) {
    const day = formatAssuranceTaskDate(slot.dutyDate)
    days.set(day, [...(days.get(day) ?? []), slot])
  }
  return [...days].sort(([one], [other]) => (one < other ? -1 : 1))
}
