// Inspections and plans go on without those who have left the company.
import type { Unfinished } from '../area'
import type { Person } from '../company'
import type { World } from '../world'
import type { Inspection, Plan } from './record'
import { isOpen, type Part, personIn, STATES } from './steps'
import { inspections, plans } from './store'

const KINDS = { executor: 'toDo', superintendent: undefined, auditor: 'toCheck' } as const
const PARTS: Part[] = ['executor', 'superintendent', 'auditor']

const heldIn = (one: Inspection | Plan, about: Unfinished['about'], { id }: Person, parts = PARTS) =>
  parts
    .filter((part) => personIn(one, part) === id)
    .map((part): Unfinished => {
      // Nobody judges his own inspection.
      const except = part === 'executor' ? [one.superintendentId, personIn(one, 'auditor')] : [one.executorId]
      const give = (to: string) => {
        one[`${part}Id`] = to
      }
      return { about, id: one.id, title: one.title, kind: KINDS[part], except, give }
    })

/** What the inspector has reported stays his, until it is his turn again. */
const partsToDo = ({ submittedAt, status }: Inspection) =>
  PARTS.filter((part) => part !== 'executor' || !submittedAt || STATES[status]?.[1] === 'executor')

export const heldBy = (world: World, person: Person) => [
  ...plans(world).flatMap((plan) => heldIn(plan, 'inspectionPlan', person)),
  ...inspections(world)
    .filter(isOpen)
    .flatMap((one) => heldIn(one, 'inspectionTask', person, partsToDo(one))),
]
