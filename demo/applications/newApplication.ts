// How applications for points begin, whoever or whatever applies.
import { atWork, superiorOf } from '../people'
import { nextNumber, type World } from '../world'
import { type Application, UNKNOWN } from './samples'
import { applications } from './store'

/** Who can't decide on it: whom it is about, and whoever has applied, where there is anybody else. */
export function barredFrom(world: World, { userId, applicantId }: Pick<Application, 'userId' | 'applicantId'>) {
  const concerned = [userId, applicantId]
  return atWork(world).some(({ id }) => !concerned.includes(id)) ? concerned : [userId]
}

type Given = Pick<Application, 'userId' | 'applicantId' | 'score' | 'detail'> & Partial<Application>
export function newApplication(world: World, given: Given) {
  const all = applications(world)
  const application: Application = {
    ...UNKNOWN,
    id: crypto.randomUUID(),
    serialNum: `GX${String(nextNumber(world, 'application', all.length)).padStart(6, '0')}`,
    examinerId: superiorOf(world, given.userId, barredFrom(world, given)),
    time: Date.now(),
    ...given,
  }
  all.unshift(application)
  return application
}
