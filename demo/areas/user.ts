import { area, ok } from '../answer'
import { aiEmployeeIds } from '../company'
import { userRecord } from '../userRecord'

export default area({
  '/user/userManage/getProfile': (_, { world, me }) => ok(userRecord(world, me)),
  '/user/userManage/config': () =>
    ok({ enableUploadDouShopData: false, enableBatchImportApply: true, needEnterpriseAuthentic: false }),
  '/user/userManage/getAiEmployeeIds': () => ok(aiEmployeeIds),
  '/user/token/refresh': (_, { world: { host }, me, token: old }) => {
    const token = crypto.randomUUID()
    host.tokens.set(token, me.id)
    setTimeout(() => host.tokens.delete(old), 60000) // what is still under way may end
    return ok(schedule(), '', { token })
  },
})

const text = (time: number) => {
  const local = new Date(time - new Date().getTimezoneOffset() * 60000)
  return local.toISOString().slice(0, 19).replace('T', ' ')
}
const schedule = (now = Date.now()) => ({
  refreshBeforeAt: text(now + 3600000),
  expireAt: text(now + 7200000),
  serverTime: text(now),
})
