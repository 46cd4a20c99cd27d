// Who does what in the payroll.
import { type Call, stop } from '../answer'
import type { Person } from '../company'
import { type Message, notify } from '../messages'
import { atWork, departmentsOf, isAdministrator, leads } from '../people'
import type { World } from '../world'

const isFinance = (world: World, me: Person) => departmentsOf(world, me).some(({ name }) => name === '财务部')
/** Keeps schemes and batches, and answers appeals. */
export const keepsPay = (world: World, me: Person) => isAdministrator(me) || isFinance(world, me)
const mayApprove = (world: World, me: Person) => keepsPay(world, me) && leads(world, me)
/** Nobody decides on what is his own, where somebody else can. */
const decides = (may: typeof keepsPay) => (world: World, me: Person, ownerId?: string) =>
  may(world, me) && (me.id !== ownerId || !atWork(world).some((one) => one.id !== me.id && may(world, one)))
/** On batches, by who has submitted them, and on appeals. */
export const approves = decides(mayApprove)
export const answers = decides(keepsPay)

/** Tells those of them who fit what waits for them. */
export function askKeepers(
  { world, me }: Pick<Call, 'world' | 'me'>,
  message: Pick<Message, 'id' | 'text' | 'place'>,
  fits: typeof keepsPay = keepsPay,
) {
  const to = atWork(world).filter((one) => fits(world, one))
  notify(
    world,
    to.map(({ id }) => id),
    { ...message, about: 'publication', from: me },
  )
}

export function needKeeper({ world, me }: Pick<Call, 'world' | 'me'>) {
  if (!keepsPay(world, me)) stop('您没有工资管理权限')
}
