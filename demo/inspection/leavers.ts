// Inspections and plans go on without those who have left the company.
import type { Unfinished } from '../area'
import type { Person } from '../company'
import type { World } from '../world'
import type { Inspection, Plan } from './record'
import { isOpen, type Part, personIn } from './steps'
import { inspections, plans } from './store'

const PARTS: [part: Part, kind?: Unfinished['kind']][] = [
  ['executor', 'toDo'],
  ['superintendent'],
  ['auditor', 'toCheck'],
]
const heldIn = (one: Inspection | Plan, about: Unfinished['about'], { id }: Person) =>
  PARTS.filter(([part]) => personIn(one, part) === id).map(([part, kind]): Unfinished => {
    const except = part === 'auditor' ? [one.executorId] : []
    const give = (to: string) => {
      one[`${part}Id`] = to
    }
    return { about, id: one.id, title: one.title, kind, except, give }
  })

export const heldBy = (world: World, person: Person) => [
  ...plans(world).flatMap((plan) => heldIn(plan, 'inspectionPlan', person)),
  ...inspections(world)
    .filter(isOpen)
    .flatMap((one) => heldIn(one, 'inspectionTask', person)),
]
