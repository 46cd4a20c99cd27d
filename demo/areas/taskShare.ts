// Web addresses under which people outside the company see a task.
import type { ShareForm, ShareRecord } from '../../src/api/task'
import { area, ok, refuse } from '../answer'
import { textOf } from '../tasks/time'
import { records, type World } from '../world'

interface Share extends ShareForm {
  shareId: string
  addedAt: number
}
const shares = records('shares', () => [] as Share[])
const find = (world: World, { taskId, shareId }: { taskId: string; shareId: string }) =>
  shares(world).find((one) => one.taskId === taskId && one.shareId === shareId)

const linkOf = ({ shareId }: Share) => `https://demo.localhost/share/${shareId}`
const today = () => textOf(Date.now()).slice(0, 10)
const GONE = refuse('分享链接不存在')

export default area({
  '/task/taskInfo/shareInit': () => ok({ password: String(Math.floor(100000 + Math.random() * 900000)) }),
  '/task/taskInfo/shareRecord': ({ taskId }: { taskId: string }, { world }) =>
    ok(
      shares(world)
        .filter((one) => one.taskId === taskId)
        .map((one): ShareRecord => {
          const { shareId, password, expireTime, addedAt } = one
          const isExpire = expireTime < today()
          const statusStr = isExpire ? '已过期' : '有效'
          return { shareId, password, expireTime, isExpire, statusStr, link: linkOf(one), addTime: textOf(addedAt) }
        }),
    ),
  '/task/taskInfo/shareAdd': ({ taskId, password, expireTime, permission }: ShareForm, { world }) => {
    if (!(expireTime >= today())) return refuse('请选择有效期')
    const form = { taskId, password, expireTime, permission }
    shares(world).unshift({ ...form, shareId: crypto.randomUUID(), addedAt: Date.now() })
    return ok(null, '分享链接已生成')
  },
  '/task/taskInfo/shareDetail': (wanted: Share, { world }) => {
    const share = find(world, wanted)
    return share ? ok(share) : GONE
  },
  '/task/taskInfo/shareEdit': (sent: Share, { world }) => {
    const share = find(world, sent)
    if (!share) return GONE
    if (!(sent.expireTime >= today())) return refuse('请选择有效期')
    Object.assign(share, { expireTime: sent.expireTime, permission: sent.permission })
    return ok(linkOf(share), '保存成功')
  },
  '/task/taskInfo/shareDelete': (wanted: Share, { world }) => {
    const share = find(world, wanted)
    if (!share) return GONE
    shares(world).splice(shares(world).indexOf(share), 1)
    return ok(null, '删除成功')
  },
})
