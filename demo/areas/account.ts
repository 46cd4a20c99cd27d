import { createHash } from 'node:crypto'
import type { LoginResult } from '../../src/api/account'
import { area, ok, refuse } from '../answer'
import { newPerson, type Person } from '../company'
import { userRecord } from '../userRecord'
import type { World } from '../world'
import { takeCode } from './comm'

const md5 = (text: string) => createHash('md5').update(text).digest('hex')

/** Signs a person in on one more device. */
export function signIn(world: World, person: Person) {
  const token = crypto.randomUUID()
  world.tokens.set(token, person.id)
  const data: LoginResult = { token, userKey: md5(person.id), userInfo: userRecord(person) }
  return { statusCode: person.standing, msg: '登录成功', data }
}

export default area({
  '/user/account/login': ({ u, p, isCodeLogin }: { u: string; p: string; isCodeLogin: string }, { world }) => {
    let person = world.people.find((one) => one.phone === u)
    if (isCodeLogin === 'true') {
      if (!takeCode(world, u, '10', p)) return refuse('验证码错误或已失效')
      if (!person) {
        person = newPerson(u, world.people.length + 1)
        world.people.push(person)
      }
    } else if (!person || md5(person.password) !== p.toLowerCase()) return refuse('手机号码或密码错误')
    return signIn(world, person)
  },
  '/user/account/logOut': (_, { world, token }) => {
    world.tokens.delete(token)
    return ok()
  },
})
