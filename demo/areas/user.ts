/*
 * Answers with the profile of the user and a few settings of the app, and exchanges his token for
 * a new one.
 */
import { area, ok } from '../answer'
import { aiEmployeeIds } from '../company'
import { HOUR, textOf } from '../time'
import { userRecord } from '../userRecord'

export default area({
  '/user/userManage/getProfile': (_, { world, me }) => ok(userRecord(world, me)),
  '/user/userManage/config': () =>
    ok({ enableUploadDouShopData: false, enableBatchImportApply: true, needEnterpriseAuthentic: false }),
  '/user/userManage/getAiEmployeeIds': () => ok(aiEmployeeIds),
  '/user/token/refresh': (_, { world: { host }, token: old }) => {
    const token = crypto.randomUUID()
    const own = host.tokens.get(old)
    // The new token leads to the same entry as the old one, so the session goes on unchanged. For
    // a minute both work, and then the old one is deleted.
    if (own) host.tokens.set(token, own)
    setTimeout(() => host.tokens.delete(old), 60000) // what is still under way may end
    const now = Date.now()
    // All times come from one reading of the clock: asked at 10:00, the token is to be refreshed
    // before 11:00 and ends at 12:00.
    const schedule = {
      refreshBeforeAt: textOf(now + HOUR),
      expireAt: textOf(now + 2 * HOUR),
      serverTime: textOf(now),
    }
    return ok(schedule, '', { token })
  },
})
