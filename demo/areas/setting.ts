// What people prefer.
import type { UserSettings } from '../../src/api/user'
import { area, ok, refuse } from '../answer'
import { departments, type Person } from '../company'
import { records, type World } from '../world'

type Settings = Required<UserSettings> & { isLoginMultiDevice: boolean }

const start = ({ isManager }: Person): Settings => ({
  newTaskAutoConfirm: true,
  scoreArr: [5, 10, 20],
  sendTime: [
    { type: 0, time: '14:00', name: '午后' },
    { type: 1, time: '08:30', name: '明早' },
    { type: 3, hour: 2, name: '稍后' },
  ],
  closingTime: [
    { type: 0, time: '18:00', name: '下班前' },
    { type: 2, time: '12:00', name: '后天中午' },
    { type: 3, hour: 4, name: '半天' },
  ],
  depParameterList: isManager
    ? departments.slice(1, 4).map(({ id, name }, index) => ({
        depId: id,
        depName: name,
        task: { isApprovalEnabled: index === 0, maxNoApprovalScore: 20 },
      }))
    : [],
  exeCloseReminder: {
    isOpen: true,
    settingsList: [
      { minute: 30, values: [2] },
      { minute: 120, values: [2, 3] },
    ],
  },
  sendCloseReminder: { isOpen: false, settingsList: [{ minute: 60, values: [1, 2] }] },
  needOperateNotice: { isOpen: true, minute: 60, count: 3 },
  noticeDuration: [8, 20],
  isLoginMultiDevice: true,
})

const settings = records('settings', () => new Map<string, Settings>())
function settingsOf(world: World, me: Person) {
  const own = settings(world).get(me.id) ?? start(me)
  settings(world).set(me.id, own)
  return own
}

const GROUPS: Record<string, (keyof UserSettings)[]> = {
  1: ['newTaskAutoConfirm', 'depParameterList', 'scoreArr', 'sendTime', 'closingTime'],
  2: ['exeCloseReminder', 'sendCloseReminder', 'needOperateNotice', 'noticeDuration'],
}

export default area({
  '/user/userManage/getUserSetting': ({ type }: { type: string }, { world, me }) => {
    const own = settingsOf(world, me)
    return GROUPS[type] ? ok(Object.fromEntries(GROUPS[type].map((name) => [name, own[name]]))) : refuse('设置不存在')
  },
  '/user/userManage/editUserSetting': (
    { type, item, value: text }: Record<'type' | 'item' | 'value', string>,
    { world, me },
  ) => {
    const own = settingsOf(world, me)
    const value = JSON.parse(text)
    if (item === 'TaskApproval') {
      const department = own.depParameterList?.find(({ depId }) => depId === value.id)
      if (!department) return refuse('您不能设置该部门')
      department.task = { isApprovalEnabled: value.isApprovalEnabled, maxNoApprovalScore: value.maxNoApprovalScore }
      return ok(null, '保存成功')
    }
    const name = GROUPS[type]?.find((one) => one.toLowerCase() === item.toLowerCase())
    if (!name) return refuse('设置不存在')
    Object.assign(own, { [name]: value })
    return ok(null, '保存成功')
  },
  '/user/userManage/getSecuritySet': (_, { world, me }) =>
    ok({ isLoginMultiDevice: settingsOf(world, me).isLoginMultiDevice }),
  '/user/userManage/userSecuritySet': ({ value }: { value: string }, { world, me }) => {
    settingsOf(world, me).isLoginMultiDevice = value === 'true'
    return ok(null, '设置成功')
  },
})
