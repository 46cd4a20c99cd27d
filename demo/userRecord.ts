/*
 * Puts together what the app learns of a user from the person's own data, the company and the
 * points earned. Most fields are read straight from `world` and `person`; rights, departments and
 * leadership are asked of the helpers in `people`. Other areas add their part through
 * `shared('profile')`, and their answers are laid over the rest at the end.
 */
import type { UserRecord } from '../src/api/user'
import type { Person } from './company'
import { departmentsOf, leads, portrait, rightsOf } from './people'
import { pointsOf, sum, thisWeek } from './points'
import { shared } from './shares'
import { isLobby, type World } from './world'

const APPLICATIONS = [
  'App_Task',
  'App_WorkingHours',
  'App_Reward',
  'App_Report',
  'App_Score',
  'App_ChatAI',
  'App_Note',
  'App_Disk',
  'App_Project',
  'App_Target',
  'App_Medal',
  'App_Honor',
  'App_Achievement',
  'App_Rank',
  'App_Welfare',
  'App_Salary',
  'App_Performance',
  'App_Holiday',
  'App_EmployeeInterview',
  'App_EquipmentInspection',
  'App_Transport',
  'App_DataCenter',
  'App_AssuranceTask',
  'App_VornelDigital',
]

/** What the service tells a user about him- or herself. */
export function userRecord(world: World, person: Person): UserRecord & { leadOfDepartment: boolean } {
  const { company } = world
  const [monday] = thisWeek()
  // Both scores ask for the same person's points; `weekScore` merely adds the start of the week as
  // `from`.
  const own = { userId: person.id }
  // The shared answers must stay last: a key they bring replaces the one above, and among
  // themselves the later answer wins. `Object.assign` skips null and undefined, so an area may
  // have nothing to say.
  return {
    userId: person.id,
    enterpriseId: company.id,
    enterprise: company.name,
    shortName: company.shortName,
    status: person.status,
    trueName: person.name,
    headImg: portrait(person),
    phone: person.account.phone,
    email: person.email,
    description: person.description,
    // Who belongs to the company alone has no department to show.
    depList: departmentsOf(world, person).flatMap(({ id, name, parentId }) => (parentId ? { id, name } : [])),
    appList: isLobby(world) ? [] : APPLICATIONS,
    dataPermission: rightsOf(world, person),
    isManager: leads(world, person),
    leadOfDepartment: leads(world, person),
    isSetPassword: person.account.password !== '',
    showPreSalesService: false,
    positionName: person.position,
    score: sum(pointsOf(world, own)),
    weekScore: sum(pointsOf(world, { ...own, from: monday })),
    designName: '',
    designLevel: 1,
    likeCount: 0,
    honourCount: 0,
    ...Object.assign({}, ...shared('profile').map((ask) => ask(world, person))),
  }
}
