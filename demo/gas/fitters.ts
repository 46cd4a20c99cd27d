// Who goes to the customers, and from which office.
import type { Person } from '../company'
import { atWork } from '../people'
import type { World } from '../world'

export const OFFICES = [
  { id: 1, name: '城东办事处', asksToFollow: true },
  { id: 2, name: '城西办事处', asksToFollow: false },
]
/** Each with his offices. The first alone may add orders. */
const FITTERS: Record<string, number[]> = { 陈志远: [1, 2], 蔡明: [2], 丁一: [1] }

export const isFitter = ({ hasSamples }: World, { name }: Person) => hasSamples && name in FITTERS
export const fitters = (world: World) => atWork(world).filter((one) => isFitter(world, one))
export const officesOf = ({ name }: Person) => OFFICES.filter(({ id }) => FITTERS[name]?.includes(id))
export const officeOf = (id: unknown) => OFFICES.find((one) => String(one.id) === String(id))
export const mayAdd = (me: Person) => Object.keys(FITTERS)[0] === me.name
