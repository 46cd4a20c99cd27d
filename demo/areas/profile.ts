// What people change about themselves.
import { area, ok, refuse } from '../answer'
import { takeCode, wrongCode } from './comm'

/**
 * Needs six characters or more with a letter and a digit among them, in any case: 'abc123' passes,
 * while 'abcdef' and 'ab12' are weak.
 */
const isWeak = (password: string) => !/^(?=.*[a-z])(?=.*\d).{6,}$/i.test(password)
const WEAK = '密码至少6位，须包含字母和数字'
const WRONG_CODE = '验证码错误或已失效'

export default area({
  '/user/account/editPwd': ({ username, pwd, code }: Record<string, string>, { world }) => {
    const account = world.host.accounts.find(({ phone }) => phone === username)
    if (!account) return refuse('该手机号尚未注册')
    if (isWeak(pwd!)) return refuse(WEAK)
    // The code is asked for last, so an unknown number or a weak password is refused without
    // touching it. Codes go by number and kind: '2' here, '1' for a change while signed in and '5'
    // for a new phone number.
    if (!takeCode(world, username!, '2', code!)) return refuse(WRONG_CODE)
    account.password = pwd!
    return ok(null, '密码已重置，请重新登录')
  },

  // Only who has a password already must prove the phone number.
  '/user/userManage/changePasswordInit': (_, { me }) =>
    ok({ changeType: me.account.password ? 1 : 0, phone: me.account.phone }),
  '/user/userManage/changePwd': ({ password, code }: { password: string; code: string }, { world, me }) => {
    if (isWeak(password)) return refuse(WEAK)
    const { account } = me
    // An account without a password skips the code, in line with changeType 0 above.
    if (account.password && !takeCode(world, account.phone, '1', code)) return wrongCode(world, account.phone, '1')
    account.password = password
    return ok(null, '修改成功')
  },

  '/user/UserManage/changeDescribe': ({ describe }: { describe: string }, { me }) => {
    me.description = describe
    return ok()
  },
  '/user/UserManage/changeEmail': ({ email }: { email: string }, { me }) => {
    if (!/^\S+@\S+\.\S+$/.test(email)) return refuse('邮箱格式不正确')
    me.email = email
    return ok()
  },
  '/user/UserManage/changeUserImg': ({ headImg }: { headImg: string }, { me }) => {
    me.headImg = headImg
    return ok()
  },
  '/user/UserManage/enterPassword': (_, { me }) => ok(me.account.password !== ''),
  '/user/UserManage/changePhoneNumber': ({ phone, code, password }: Record<string, string>, { world, me }) => {
    // This also refuses the number the caller already has.
    if (world.host.accounts.some((one) => one.phone === phone)) return refuse('该手机号已被使用')
    if (me.account.password !== password) return refuse('登录密码错误') // the code still holds
    // The code belongs to the new number, so it proves that the caller can be reached there, while
    // the password vouches for the account.
    if (!takeCode(world, phone!, '5', code!)) return wrongCode(world, phone!, '5')
    me.account.phone = phone!
    return ok()
  },
})
