/*
 * Reads and changes the settings of the person who asks. Most are reached through two numbered
 * groups, and the same table of names decides what a group shows and what may be written to it.
 * The approval rules of departments are kept apart from the other settings: they are mixed in when
 * group 1 is read, and have an item of their own when they are changed. Logging in on several
 * devices has its own pair of paths outside the groups. Changes go straight into the objects that
 * settingsOf and approvalsOf give.
 */
import type { UserSettings } from '../../src/api/user'
import { area, ok, refuse } from '../answer'
import { approvalsOf, settingsOf } from '../settings'

const GROUPS: Record<string, (keyof UserSettings)[]> = {
  1: ['newTaskAutoConfirm', 'depParameterList', 'scoreArr', 'sendTime', 'closingTime'],
  2: ['exeCloseReminder', 'sendCloseReminder', 'needOperateNotice', 'noticeDuration'],
}

export default area({
  '/user/userManage/getUserSetting': ({ type }: { type: string }, { world, me }) => {
    // A fresh object, so mixing in the departments does not touch the stored settings. They come
    // last and win over a stored value of the same name.
    const own: UserSettings = { ...settingsOf(world, me), depParameterList: approvalsOf(world, me) }
    return GROUPS[type] ? ok(Object.fromEntries(GROUPS[type].map((name) => [name, own[name]]))) : refuse('设置不存在')
  },
  '/user/userManage/editUserSetting': (
    { type, item, value: text }: Record<'type' | 'item' | 'value', string>,
    { world, me },
  ) => {
    // Every value comes as JSON, whatever its type: 'true' becomes a boolean and '[1,2]' a list.
    // Text that is not JSON throws before anything is changed.
    const value = JSON.parse(text)
    if (item === 'TaskApproval') {
      // Both ids are compared as strings, as one may be a number and the other text. Only
      // departments from the person's own approvals can be found.
      const department = approvalsOf(world, me).find(({ depId }) => String(depId) === String(value.id))
      if (!department) return refuse('您不能设置该部门')
      const { isApprovalEnabled, maxNoApprovalScore } = value
      // Replaces the whole rule, so both fields have to be sent each time. A limit that is no
      // number becomes 0.
      department.task = { isApprovalEnabled, maxNoApprovalScore: Number(maxNoApprovalScore) || 0 }
      return ok(null, '保存成功')
    }
    // Upper and lower case do not matter in what is sent, but the name from the table is the one
    // stored: 'SendTime' is saved as sendTime. A name from the other group is refused.
    const name = GROUPS[type]?.find((one) => one.toLowerCase() === item.toLowerCase())
    if (!name) return refuse('设置不存在')
    Object.assign(settingsOf(world, me), { [name]: value })
    return ok(null, '保存成功')
  },
  '/user/userManage/getSecuritySet': (_, { world, me }) =>
    ok({ isLoginMultiDevice: settingsOf(world, me).isLoginMultiDevice }),
  '/user/userManage/userSecuritySet': ({ value }: { value: string }, { world, me }) => {
    settingsOf(world, me).isLoginMultiDevice = value === 'true'
    return ok(null, '设置成功')
  },
})
