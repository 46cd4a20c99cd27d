// What people change about themselves.
import { area, ok, refuse } from '../answer'
import { takeCode } from './comm'

const isWeak = (password: string) => !/^(?=.*[a-z])(?=.*\d).{6,}$/i.test(password)
const WEAK = '密码至少6位，须包含字母和数字'
const WRONG_CODE = '验证码错误或已失效'

export default area({
  '/user/account/editPwd': ({ username, pwd, code }: Record<string, string>, { world }) => {
    const person = world.people.find((one) => one.phone === username)
    if (!person) return refuse('该手机号尚未注册')
    if (isWeak(pwd!)) return refuse(WEAK)
    if (!takeCode(world, username!, '2', code!)) return refuse(WRONG_CODE)
    person.password = pwd!
    return ok(null, '密码已重置，请重新登录')
  },

  // Only who has a password already must prove the phone number.
  '/user/userManage/changePasswordInit': (_, { me }) => ok({ changeType: me.password ? 1 : 0, phone: me.phone }),
  '/user/userManage/changePwd': ({ password, code }: { password: string; code: string }, { world, me }) => {
    if (isWeak(password)) return refuse(WEAK)
    if (me.password && !takeCode(world, me.phone, '1', code)) return refuse(WRONG_CODE)
    me.password = password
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
  '/user/UserManage/enterPassword': (_, { me }) => ok(me.password !== ''),
  '/user/UserManage/changePhoneNumber': ({ phone, code, password }: Record<string, string>, { world, me }) => {
    if (world.people.some((one) => one.phone === phone)) return refuse('该手机号已被使用')
    if (!takeCode(world, phone!, '5', code!)) return refuse(WRONG_CODE)
    if (me.password !== password) return refuse('登录密码错误')
    me.phone = phone!
    return ok()
  },
})
