// Web addresses under which people outside the company see a task.
import type { ShareForm, ShareRecord } from '../../src/api/task'
import { area, type Call, find, ok, refuse, remove, stop } from '../answer'
import { plain } from '../changes'
import { files } from '../files'
import { linkTo, quoted, webPage } from '../outside'
import { nameOf } from '../people'
import { tasks } from '../tasks/store'
import { filesOf, rowOf } from '../tasks/views'
import { dayOf, textOf } from '../time'
import { records, type World } from '../world'

interface Share extends ShareForm {
  id: string
  addedAt: number
  byId: string
}
const shares = records<Share>('shares')
const known = (world: World, { taskId, shareId }: { taskId: string; shareId: string }) =>
  find(
    shares(world).filter((one) => one.taskId === taskId),
    shareId,
    '分享链接不存在',
  )

const SHARED = '/comm/comm/sharedTask'
const linkOf = (call: Call, { id }: Share) => linkTo(call, SHARED, { id })
const today = () => dayOf(Date.now())
const list = (title: string, lines: string[]) =>
  lines.length ? `<h2>${title}</h2><ul>${lines.map((line) => `<li>${line}</li>`).join('')}</ul>` : ''

/** What the reader may see of the task. */
function shownTask(world: World, share: Share, password: string) {
  const task = find(tasks(world), share.taskId)
  const me = world.people.find(({ id }) => id === share.byId) ?? stop()
  const may: Record<string, boolean> = JSON.parse(share.permission || '{}')
  const { statusStr = '', closingTime, content } = rowOf(world, task, me)
  const shownFiles = may.atta ? filesOf(world, task, me).flatMap((group) => group.list) : []
  const fileLink = (id: string) =>
    `?${new URLSearchParams({ id: share.id, world: world.host.name, password, file: id })}`
  const items = task.checkItems.map(({ name, isFinish }) => `${isFinish ? '☑' : '☐'} ${plain(name)}`)
  const facts = { 状态: statusStr, 负责人: nameOf(world, task.executorId), 截止时间: closingTime }
  const lines = Object.entries(facts).map(([name, value]) => `${name}：${plain(value || '无')}`)
  return webPage(
    task.title,
    `<p>${lines.join('<br>')}</p>${content}
${list('检查项', may.checkItem ? items : [])}
${list(
  '附件',
  shownFiles.map(({ id, fileName }) => `<a href="${fileLink(id)}">${plain(fileName)}</a>`),
)}
${may.result && task.judgement ? `<h2>完成结果</h2><p>${plain(task.judgement)}</p>` : ''}`,
  )
}

const ask = (id: string, at: string, wrong: boolean) => `${wrong ? '<p>密码不正确</p>' : ''}<form>
<input type="hidden" name="id" value="${quoted(id)}"><input type="hidden" name="world" value="${quoted(at)}">
<input name="password" aria-label="密码" placeholder="请输入密码" autofocus> <button>查看任务</button></form>`

function open({ id, password, file }: Record<'id' | 'password' | 'file', string>, { world: { host } }: Call) {
  const found = host.worlds.flatMap((world) => shares(world).map((share) => ({ world, share })))
  const { world, share } = found.find((one) => one.share.id === id) ?? {}
  if (!world || !share || share.expireTime < today()) return webPage('任务分享', '<p>分享链接不存在或已过期</p>', 404)
  if (password !== share.password) return webPage('任务分享', ask(id, host.name, !!password))
  const stored = file && files(world).get(file)
  if (!stored) return shownTask(world, share, password)
  const [taskId] = stored.recordId?.split(' ') ?? []
  if (taskId !== share.taskId || !JSON.parse(share.permission).atta) stop()
  return new Response(stored.bytes, {
    headers: { 'content-type': stored.type, 'content-security-policy': "script-src 'none'" },
  })
}

export default area({
  [SHARED]: open,
  '/task/taskInfo/shareInit': () => ok({ password: String(Math.floor(100000 + Math.random() * 900000)) }),
  '/task/taskInfo/shareRecord': ({ taskId }: { taskId: string }, call) =>
    ok(
      shares(call.world)
        .filter((one) => one.taskId === taskId)
        .map((one): ShareRecord => {
          const { id: shareId, password, expireTime, addedAt } = one
          const isExpire = expireTime < today()
          const statusStr = isExpire ? '已过期' : '有效'
          const link = linkOf(call, one)
          return { shareId, password, expireTime, isExpire, statusStr, link, addTime: textOf(addedAt) }
        }),
    ),
  '/task/taskInfo/shareAdd': ({ taskId, password, expireTime, permission }: ShareForm, { world, me }) => {
    if (!(expireTime >= today())) return refuse('请选择有效期')
    const form = { taskId, password, expireTime, permission, byId: me.id }
    shares(world).unshift({ ...form, id: crypto.randomUUID(), addedAt: Date.now() })
    return ok(null, '分享链接已生成')
  },
  '/task/taskInfo/shareDetail': (wanted: { taskId: string; shareId: string }, { world }) => ok(known(world, wanted)),
  '/task/taskInfo/shareEdit': (sent: ShareForm & { shareId: string }, call) => {
    const share = known(call.world, sent)
    if (!(sent.expireTime >= today())) return refuse('请选择有效期')
    Object.assign(share, { expireTime: sent.expireTime, permission: sent.permission })
    return ok(linkOf(call, share), '保存成功')
  },
  '/task/taskInfo/shareDelete': (wanted: { taskId: string; shareId: string }, { world }) => {
    remove(shares(world), known(world, wanted))
    return ok(null, '删除成功')
  },
})
