// A review begins: who acts at which step is settled there.
import { aiEmployeeIds } from '../company'
import { atWork, superiorOf } from '../people'
import type { World } from '../world'
import type { Review, StoredStep, StoredTemplate } from './record'

type Begun = Pick<Review, 'employeeId' | 'examinerId'>
/**
 * Gives the ids of those who act at a step, as the company stands when the review begins. An empty
 * list makes newReview leave the step out.
 */
function peopleAt(world: World, { type, executorType }: StoredStep, { employeeId, examinerId }: Begun) {
  const employee = world.people.find(({ id }) => id === employeeId)!
  const superior = superiorOf(world, employeeId)
  if (type === 'peer') {
    // The superior is no peer, nor are the AI employees. Only the employee's first department
    // counts for finding colleagues.
    const left = [employeeId, superior, ...aiEmployeeIds]
    const [department = -1] = employee.departmentIds
    const others = atWork(world).filter(({ departmentIds }) => departmentIds.includes(department))
    return others.map(({ id }) => id).filter((id) => !left.includes(id))
  }
  if (type === 'self' || executorType === 'employee') return [employeeId]
  // superiorOf gives an empty string where there is nobody, so the examiner steps in, as for any
  // other executor type.
  return [(executorType === 'directSupervisor' && superior) || examinerId]
}

export function newReview(
  world: World,
  template: StoredTemplate,
  given: Begun & Pick<Review, 'id' | 'name' | 'creatorId' | 'planStartTime' | 'planEndTime' | 'startedAt'>,
): Review {
  const steps = template.process.stepList
    .filter(({ enabled }) => enabled)
    .map((step) => ({ type: step.type, peopleIds: peopleAt(world, step, given) }))
  // The template is copied deeply, so later edits to the company's one don't reach a running
  // review. Steps without people are dropped: self, peer, supervisor becomes self, supervisor for
  // someone without colleagues, and at counts in this shortened list.
  return {
    ...given,
    template: { ...structuredClone(template), id: `${given.id}-template` },
    changedAt: given.startedAt,
    steps: steps.filter(({ peopleIds }) => peopleIds.length),
    at: 0,
    isCancelled: false,
    completedAt: 0,
    sheets: [],
    adjustments: {
      selfTotalCalibrationAdjust: 0,
      peerTotalCalibrationAdjust: 0,
      supervisorTotalCalibrationAdjust: 0,
    },
    note: '',
    signature: '',
    appeals: [],
    reminded: [],
  }
}
