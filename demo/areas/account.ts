/*
 * Signs people in by password or by a code for their phone, and signs them out by dropping their
 * token.
 */
import { addAccount, md5, signIn } from '../accounts'
import { area, ok, refuse } from '../answer'
import { takeCode } from './comm'

export default area({
  '/user/account/login': ({ u, p, isCodeLogin }: { u: string; p: string; isCodeLogin: string }, { world }) => {
    const { host } = world
    const account = host.accounts.find(({ phone }) => phone === u)
    if (isCodeLogin !== 'true')
      return account && md5(account.password) === p.toLowerCase() ? signIn(host, account) : refuse('手机号码或密码错误')
    // Comes before addAccount, so that an unknown number gets an account only once its code is
    // accepted.
    if (!takeCode(world, u, '10', p)) return refuse('验证码错误或已失效')
    return signIn(host, account ?? addAccount(host, u))
  },
  '/user/account/logOut': (_, { world, token }) => {
    world.host.tokens.delete(token)
    return ok()
  },
})
