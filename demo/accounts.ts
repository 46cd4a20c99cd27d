// Who signs in, where that account works, and how it gets into a company.
import { createHash } from 'node:crypto'
import type { LoginResult } from '../src/api/account'
import { type Call, refuse, remove } from './answer'
import { type Account, association, newPerson, type Person } from './company'
import { type Message, notify } from './messages'
import { administrators } from './people'
import { settingsOf } from './settings'
import { dayOf, HOUR } from './time'
import { userRecord } from './userRecord'
import { type Host, isLobby, kept, records, type World } from './world'

export const md5 = (text: string) => createHash('md5').update(text).digest('hex')

interface Place {
  world: World
  me: Person
}
/** Where an account may work, the company that it was in last first. Who is frozen or has left finds no place there. */
export function placesOf({ accounts, worlds }: Host, accountId?: string): Place[] {
  const account = accounts.find(({ id }) => id === accountId)
  const places = worlds.flatMap((world) =>
    world.people.filter((one) => one.id === accountId && [0, 1].includes(one.status)).map((me) => ({ world, me })),
  )
  const isLast = ({ world }: Place) => world.company.id === account?.companyId
  return places.sort((one, other) => Number(isLast(other)) - Number(isLast(one)))
}
/** Whose phone asks, and in which company: it stays in its own, wherever others of the same person go. */
export function placeOf(host: Host, token: string): Place | undefined {
  const own = host.tokens.get(token)
  const places = placesOf(host, own?.userId)
  const place = places.find(({ world }) => world.company.id === own?.companyId) ?? places[0]
  if (own && place) own.companyId = place.world.company.id // who had no company has been let into one
  return place
}
/** This phone goes on in another company. */
export function moveTo({ host, company }: World, { token, me }: Pick<Call, 'token' | 'me'>) {
  const own = host.tokens.get(token)
  if (own) own.companyId = company.id
  me.account.companyId = company.id
}
/** Without the place of those who have no company. */
export const companiesOf = (host: Host, accountId: string) =>
  placesOf(host, accountId).flatMap(({ world }) => (isLobby(world) ? [] : world))
const lobbyOf = (host: Host) => host.worlds.find(isLobby)!

const wait = (host: Host, account: Account, name: string, given: Partial<Person> = {}) =>
  lobbyOf(host).people.push({ ...newPerson(account, name), status: 0, ...given })
export function addAccount(host: Host, phone: string, given: Partial<Person> = {}): Account {
  const account = { id: given.id ?? crypto.randomUUID(), phone, password: '', companyId: '' }
  host.accounts.push(account)
  wait(host, account, `用户${phone.slice(-4)}`, given)
  return account
}
/** Nobody signs in with it any more. */
export function removeAccount(host: Host, account: Account) {
  withdraw(host, account)
  remove(host.accounts, account)
  const { people } = lobbyOf(host)
  for (const one of people.filter(({ id }) => id === account.id)) remove(people, one)
  for (const [token, { userId }] of host.tokens) if (userId === account.id) host.tokens.delete(token)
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

/** Who was let in because he has applied. */
const admitted = kept('admitted', () => new Set<string>())
/** The company that has let in who has applied last. */
export const admittedTo = (host: Host, { id }: Pick<Account, 'id'>) =>
  companiesOf(host, id).find((world) => admitted(world).has(id))

/** Takes back what an account has applied for. */
export function withdraw(host: Host, account: Pick<Account, 'id'>) {
  for (const world of host.worlds) admitted(world).delete(account.id)
  const found = applied(host, account)
  if (found) remove(applications(found.world), found.application)
}

/** How long a company without an administrator who is signed in takes to decide. */
const PATIENCE = 60000
/** Applies to a company, in place of any other. */
export function apply(world: World, account: Account, name: string, departmentId?: number) {
  withdraw(world.host, account)
  const time = Date.now()
  const application = { id: crypto.randomUUID(), account, name, departmentId, time, due: time + PATIENCE }
  applications(world).push(application)
  askToLetIn(world, application, '请审核')
}
export function askToLetIn(world: World, { id, account, name }: Application, ask: string) {
  const from = { id: account.id, name }
  askAdministrators(world, { id, from, text: `申请加入团队，${ask}`, place: '“团队管理”的“新申请”' })
}
/** What only they decide, and no list of pending work holds. */
export const askAdministrators = (world: World, message: Omit<Message, 'about'>) =>
  notify(
    world,
    administrators(world).map(({ id }) => id),
    { ...message, about: 'publication' },
  )
/** Somebody who tries the app alone gets into a company too. */
export function decideDue(world: World) {
  const signedIn = new Set([...world.host.tokens.values()].map(({ userId }) => userId))
  if (administrators(world).some(({ id }) => signedIn.has(id))) return
  // The association takes nobody new this year.
  for (const one of applications(world).filter(({ due, refusal }) => refusal === undefined && due <= Date.now()))
    if (world.company.id === association.id) one.refusal = '今年的名额已满。'
    else admit(world, one)
}

/** The account belongs to this company from now on. */
export function enter(world: World, account: Account, name: string, given: Partial<Person> = {}) {
  const { people, departments, host } = world
  const place = { departmentIds: departments.slice(0, 1).map(({ id }) => id), joinedDate: dayOf(Date.now()) }
  for (const list of [people, lobbyOf(host).people]) {
    const before = list.find(({ id }) => id === account.id)
    if (before) remove(list, before)
  }
  people.push({ ...newPerson(account, name), ...place, ...given })
}
/** Who works elsewhere goes on there, and hears of it. */
export function admit(world: World, application: Application) {
  const { id, account, name, departmentId } = application
  const { company, departments, host } = world
  remove(applications(world), application)
  const elsewhere = companiesOf(host, account.id)
  const invited = departments.filter((one) => one.id === departmentId).map((one) => one.id)
  enter(world, account, name, invited.length ? { departmentIds: invited } : {})
  admitted(world).add(account.id)
  if (!elsewhere.length) account.companyId = company.id
  const message = { text: '通过了您的加入申请', from: company.name, place: '“个人中心”的“切换企业/组织/团队”' }
  for (const other of elsewhere) notify(other, [account.id], { about: 'publication', id, ...message })
}

/** Who has left his last company may found or join another one. */
function startAnew(host: Host, account: Account) {
  const before = host.worlds.flatMap(({ people }) => people.filter(({ id }) => id === account.id))
  const [last] = before
  if (last && before.every(({ status }) => status === -1)) wait(host, account, last.name, { headImg: last.headImg })
}
/** Signs somebody in on one more device. */
export function signIn(host: Host, account: Account) {
  if (!placesOf(host, account.id).length) startAnew(host, account)
  const [place] = placesOf(host, account.id)
  if (!place) return refuse('您的账号已被冻结，请联系企业管理员')
  const { world, me } = place
  const token = crypto.randomUUID()
  if (!settingsOf(world, me).isLoginMultiDevice)
    for (const [old, { userId }] of host.tokens) if (userId === account.id) host.tokens.delete(old)
  host.tokens.set(token, { userId: account.id, companyId: world.company.id })
  const data: LoginResult = { token, userKey: md5(account.id), userInfo: userRecord(world, me) }
  const standing = !isLobby(world) ? 100 : applied(host, account) ? 107 : 106
  return { statusCode: standing, msg: '登录成功', data }
}
