/*
 * Works out how long a leave lasts: both times are parsed, a fault reported by faultOf is refused,
 * and otherwise the hours counted for the given leave type go through lengthOf.
 */
import type { LeaveType } from '../../src/api/holiday'
import { area, ok, refuse } from '../answer'
import { faultOf, hoursBetween, lengthOf } from '../holidays/hours'
import { momentOf } from '../time'

export default area({
  '/user/nonWorking/duration': ({ starTime, endTime, type }: Record<string, string>) => {
    const [from, to] = [momentOf(starTime), momentOf(endTime)]
    const fault = faultOf(from, to)
    return fault ? refuse(fault) : ok(lengthOf(hoursBetween(from, to, Number(type) as LeaveType)), '')
  },
})
