// Who signs in, where that account works, and how it gets into a company.
import { createHash } from 'node:crypto'
import type { LoginResult } from '../src/api/account'
import { refuse, remove } from './answer'
import { plain } from './changes'
import { type Account, association, newPerson, type Person } from './company'
import { type Message, notify } from './messages'
import { atWork } from './people'
import { settingsOf } from './settings'
import { dayOf, HOUR } from './time'
import { userRecord } from './userRecord'
import { type Host, isLobby, records, type World } from './world'

export const md5 = (text: string) => createHash('md5').update(text).digest('hex')

interface Place {
  world: World
  me: Person
}
/** Where an account may work, the present company first. Who is frozen or has left finds no place there. */
export function placesOf({ accounts, worlds }: Host, accountId?: string): Place[] {
  const account = accounts.find(({ id }) => id === accountId)
  const places = worlds.flatMap((world) =>
    world.people.filter((one) => one.id === accountId && [0, 1].includes(one.status)).map((me) => ({ world, me })),
  )
  const isPresent = ({ world }: Place) => world.company.id === account?.companyId
  return places.sort((one, other) => Number(isPresent(other)) - Number(isPresent(one)))
}
const lobbyOf = (host: Host) => host.worlds.find(isLobby)!

export function addAccount(host: Host, phone: string, given: Partial<Person> = {}): Account {
  const account = { id: given.id ?? crypto.randomUUID(), phone, password: '', companyId: '' }
  host.accounts.push(account)
  lobbyOf(host).people.push({ ...newPerson(account, `用户${phone.slice(-4)}`), status: 0, ...given })
  return account
}

/** Who waits to be let into a company, with what its administrators say. */
export interface Application {
  id: string
  account: Account
  name: string
  /** Where an invitation leads. */
  departmentId?: number
  time: number
  /** When the company decides by itself, if no administrator can. */
  due: number
  refusal?: string
}
const NEWCOMERS = ['苏小满', '顾北辰', '江晚晴']
export const applications = records<Application>('joinApplications', ({ host }) =>
  NEWCOMERS.map((name, at) => {
    const account = addAccount(host, `1370000000${at + 1}`, { id: `newcomer-${at + 1}`, name })
    const time = Date.now() - (at + 1) * 7 * HOUR
    return { id: `application-${at + 1}`, account, name, time, due: Number.POSITIVE_INFINITY }
  }),
)
/** What an account has applied for. */
export const applied = ({ worlds }: Host, { id }: Pick<Account, 'id'>) =>
  worlds
    .flatMap((world) => applications(world).map((application) => ({ world, application })))
    .find(({ application }) => application.account.id === id)

/** How long a company without an administrator who is signed in takes to decide. */
const PATIENCE = 60000
/** Applies to a company, in place of any other. */
export function apply(world: World, account: Account, name: string, departmentId?: number) {
  const before = applied(world.host, account)
  if (before) remove(applications(before.world), before.application)
  const time = Date.now()
  const id = crypto.randomUUID()
  applications(world).push({ id, account, name, departmentId, time, due: time + PATIENCE })
  askAdministrators(world, { id, text: `${plain(name)}申请加入团队，请审核`, place: '“团队管理”的“新申请”' })
}
/** What only they decide, and no list of pending work holds. */
export const askAdministrators = (world: World, message: Omit<Message, 'about'>) =>
  notify(
    world,
    administrators(world).map(({ id }) => id),
    { ...message, about: 'publication' },
  )
const administrators = (world: World) => atWork(world).filter(({ roleIds }) => roleIds.includes('role-admin'))
/** Somebody who tries the app alone gets into a company too. */
export function decideDue(world: World) {
  const signedIn = new Set(world.host.tokens.values())
  if (administrators(world).some(({ id }) => signedIn.has(id))) return
  // The association takes nobody new this year.
  for (const one of applications(world).filter(({ due, refusal }) => refusal === undefined && due <= Date.now()))
    if (world.company.id === association.id) one.refusal = '今年的名额已满。'
    else admit(world, one)
}

/** The account works here from now on. */
export function enter(world: World, account: Account, name: string, given: Partial<Person> = {}) {
  const { people, departments, host, company } = world
  const place = { departmentIds: departments.slice(0, 1).map(({ id }) => id), joinedDate: dayOf(Date.now()) }
  for (const list of [people, lobbyOf(host).people]) {
    const before = list.find(({ id }) => id === account.id)
    if (before) remove(list, before)
  }
  people.push({ ...newPerson(account, name), ...place, ...given })
  account.companyId = company.id
}
export function admit(world: World, application: Application) {
  remove(applications(world), application)
  const invited = world.departments.filter(({ id }) => id === application.departmentId).map(({ id }) => id)
  enter(world, application.account, application.name, invited.length ? { departmentIds: invited } : {})
}

/** Signs somebody in on one more device. */
export function signIn(host: Host, account: Account) {
  const [place] = placesOf(host, account.id)
  if (!place) return refuse('您的账号已被冻结或已离职，请联系企业管理员')
  const token = crypto.randomUUID()
  if (!settingsOf(place.world, place.me).isLoginMultiDevice)
    for (const [old, id] of host.tokens) if (id === account.id) host.tokens.delete(old)
  host.tokens.set(token, account.id)
  const data: LoginResult = { token, userKey: md5(account.id), userInfo: userRecord(place.world, place.me) }
  const standing = !isLobby(place.world) ? 100 : applied(host, account) ? 107 : 106
  return { statusCode: standing, msg: '登录成功', data }
}
