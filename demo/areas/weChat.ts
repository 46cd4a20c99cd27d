// Plays WeChat for the app in a browser, and binds its one user to a phone number.
import { addAccount, signIn } from '../accounts'
import { area, ok, refuse } from '../answer'
import { keptByHost } from '../world'
import { takeCode, wrongCode } from './comm'

interface WeChatUser {
  openId: string
  unionId: string
  nickName: string
  headImg: string
}
const users = keptByHost('weChat', () => ({
  /** Whose account it is, by union id. */
  owners: new Map<string, string>(),
  /** Who waits for a phone number, by the id of the binding. */
  waiting: new Map<string, WeChatUser>(),
}))

export default area({
  '/comm/comm/weChatUser': () =>
    ok({
      openId: 'open-1',
      unionId: 'union-1',
      nickName: '微信用户小林',
      headImg: '/favicon.svg',
    } satisfies WeChatUser),
  '/user/account/weChatLogin': (user: WeChatUser, { world }) => {
    const { host } = world
    const { owners, waiting } = users(world)
    const account = host.accounts.find(({ id }) => id === owners.get(user.unionId))
    if (account) return signIn(host, account)
    const id = crypto.randomUUID()
    waiting.set(id, user)
    return { statusCode: 101, msg: '请绑定手机号', data: { id } }
  },
  '/user/account/weChatBinding': ({ id, phone, code }: { id: string; phone: string; code: string }, { world }) => {
    const { host } = world
    const { owners, waiting } = users(world)
    const user = waiting.get(id)
    if (!user) return refuse('绑定已失效，请重新使用微信登录')
    if (!takeCode(world, phone, '10', code)) return wrongCode(world, phone, '10')
    const { nickName: name, headImg } = user
    const account = host.accounts.find((one) => one.phone === phone) ?? addAccount(host, phone, { name, headImg })
    owners.set(user.unionId, account.id)
    waiting.delete(id)
    return signIn(host, account)
  },
})
