// Web addresses under which people outside the company see a task.
import { Kind } from '../../src/api/customField'
import type { ShareForm, ShareRecord } from '../../src/api/task'
import { area, type Call, find, ok, refuse, remove, stop } from '../answer'
import { plain } from '../changes'
import { files } from '../files'
import { linkTo, quoted, webPage } from '../outside'
import { nameOf } from '../people'
import { Status } from '../tasks/codes'
import { allEntries } from '../tasks/entries'
import { textOfField } from '../tasks/fields'
import { findTask } from '../tasks/store'
import type { Task } from '../tasks/task'
import { filesOf, rowOf } from '../tasks/views'
import { dayOf, textOf } from '../time'
import { records, type World } from '../world'

/**
 * Lets people outside the company open a task by a web address and a password until a set day, and
 * manages those addresses. The records sit in `shares`, each in the world where it was made.
 * `open` finds the share, checks its last day and its password, and then gives a single file or
 * the page built by shownTask. The share's permission, a JSON text of flags, decides which
 * sections that page has and whether files may be fetched.
 */
interface Share extends ShareForm {
  id: string
  addedAt: number
  byId: string
}
const shares = records<Share>('shares')
/**
 * Looks only among the shares of the named task, so a share's id together with another task's id
 * finds nothing.
 */
const known = (world: World, { taskId, shareId }: { taskId: string; shareId: string }) =>
  find(
    shares(world).filter((one) => one.taskId === taskId),
    shareId,
    '分享链接不存在',
  )

const SHARED = '/comm/comm/sharedTask'
const linkOf = (call: Call, { id }: Share) => linkTo(call, SHARED, { id })
/**
 * Last days are compared with this as whole days, so a link still works on its last day and stops
 * on the next.
 */
const today = () => dayOf(Date.now())
const page = (text: string, status = 404) => webPage('任务分享', text, status)
/**
 * Puts the lines into the page as they are, so callers must prepare text for HTML first. An empty
 * list leaves out the heading as well.
 */
const list = (title: string, lines: string[]) =>
  lines.length ? `<h2>${title}</h2><ul>${lines.map((line) => `<li>${line}</li>`).join('')}</ul>` : ''

/** What was handed in, and how it was judged. Files stand among the attachments. */
function resultsOf(task: Task) {
  const fields = task.fields.filter(({ type }) => type === 2).flatMap(({ itemList }) => itemList)
  // Fields without a value are dropped, and so are file fields.
  const known = fields.filter(({ type, value }) => value && type !== Kind.files)
  // The points show only once the task is finished. Otherwise this is false, and the filter at the
  // end removes it.
  const score = task.status === Status.finished && `贡献点：${task.score1}`
  const judgement = task.judgement && `贡献理由：${plain(task.judgement)}`
  const lines = [...known.map((field) => `${plain(field.title)}：${plain(textOfField(field))}`), score, judgement]
  return lines.filter((line) => !!line) as string[]
}
function recordOf(world: World, taskId: string) {
  return allEntries(world, taskId).map(({ byId, time, title, content = [] }) => {
    const said = content.map(({ remark }) => remark).filter(Boolean)
    return `${textOf(time)} ${plain(nameOf(world, byId))} ${[title, ...said].join('<br>')}`
  })
}

/** What the reader may see of the task. */
function shownTask(world: World, share: Share, password: string) {
  const task = findTask(world, share.taskId)
  if (!task) return page('<p>该任务已被撤回或删除</p>')
  // The page is built as the person who made the share sees the task, because rowOf and filesOf
  // need a viewer. If that person is no longer among the people, the request ends here.
  const me = world.people.find(({ id }) => id === share.byId) ?? stop()
  // Without a permission no flag is set, and the page shows only the facts and the content.
  const may: Record<string, boolean> = JSON.parse(share.permission || '{}')
  const { statusStr = '', closingTime, content } = rowOf(world, task, me)
  const shownFiles = may.atta ? filesOf(world, task, me).flatMap((group) => group.list) : []
  // Each request to `open` is checked anew, so the link carries the share, the world and the
  // password along. Beginning with "?" keeps it on the same path.
  const fileLink = (id: string) =>
    `?${new URLSearchParams({ id: share.id, world: world.host.name, password, file: id })}`
  const items = task.checkItems.map(({ name, isFinish }) => `${isFinish ? '☑' : '☐'} ${plain(name)}`)
  const facts = { 状态: statusStr, 负责人: nameOf(world, task.executorId), 截止时间: closingTime }
  // A fact without a value reads 无 instead of being left out.
  const lines = Object.entries(facts).map(([name, value]) => `${name}：${plain(value || '无')}`)
  return webPage(
    task.title,
    `<p>${lines.join('<br>')}</p>${content}
${list('检查项', may.checkItem ? items : [])}
${list(
  '附件',
  shownFiles.map(({ id, fileName }) => `<a href="${fileLink(id)}">${plain(fileName)}</a>`),
)}
${list('完成结果', may.result ? resultsOf(task) : [])}
${list('执行记录', may.record ? recordOf(world, task.id) : [])}`,
  )
}

/**
 * The form has no method or action, so the browser sends it as a GET to the same path with a new
 * query. The share's id and the world would be lost without the hidden fields.
 */
const ask = (id: string, at: string, wrong: boolean) => `${wrong ? '<p>密码不正确</p>' : ''}<form>
<input type="hidden" name="id" value="${quoted(id)}"><input type="hidden" name="world" value="${quoted(at)}">
<input name="password" aria-label="密码" placeholder="请输入密码" autofocus> <button>查看任务</button></form>`

function open({ id, password, file }: Record<'id' | 'password' | 'file', string>, { world: { host } }: Call) {
  // Searches every world of the host, since the share may belong to another than the one the
  // request came in with.
  const found = host.worlds.flatMap((world) => shares(world).map((share) => ({ world, share })))
  const { world, share } = found.find((one) => one.share.id === id) ?? {}
  // An unknown share and an expired one get the same answer.
  if (!world || !share || share.expireTime < today()) return page('<p>分享链接不存在或已过期</p>')
  // The first visit has no password and gets the bare form; the note about a wrong one appears
  // only after something was entered.
  if (password !== share.password) return page(ask(id, host.name, !!password), 200)
  const stored = file && files(world).get(file)
  // Without a file in the address, or with an id that isn't stored, the task's page is shown.
  if (!stored) return shownTask(world, share, password)
  // A file of a task is kept under the task's id, a space and a part: "task-1 complete" gives
  // task-1. It must be the shared task, and the share must allow attachments, or the request ends.
  const [taskId] = stored.recordId?.split(' ') ?? []
  if (taskId !== share.taskId || !JSON.parse(share.permission).atta) stop()
  // The file is served from this same address, so the policy keeps scripts inside it from running.
  return new Response(stored.bytes, {
    headers: { 'content-type': stored.type, 'content-security-policy': "script-src 'none'" },
  })
}

/**
 * The password that shareInit proposes has six digits, from 100000 to 999999; it isn't stored
 * until shareAdd sends one.
 */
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
    // Written as a negated >= so that a missing day is refused too; a plain < would be false for
    // undefined and let it through.
    if (!(expireTime >= today())) return refuse('请选择有效期')
    const form = { taskId, password, expireTime, permission, byId: me.id }
    // New shares go to the front, so shareRecord lists the latest first.
    shares(world).unshift({ ...form, id: crypto.randomUUID(), addedAt: Date.now() })
    return ok(null, '分享链接已生成')
  },
  '/task/taskInfo/shareDetail': (wanted: { taskId: string; shareId: string }, { world }) => ok(known(world, wanted)),
  '/task/taskInfo/shareEdit': (sent: ShareForm & { shareId: string }, call) => {
    const share = known(call.world, sent)
    if (!(sent.expireTime >= today())) return refuse('请选择有效期')
    // Only the last day and the permission can change. The id and the password stay, so an address
    // already handed out goes on working.
    Object.assign(share, { expireTime: sent.expireTime, permission: sent.permission })
    return ok(linkOf(call, share), '保存成功')
  },
  '/task/taskInfo/shareDelete': (wanted: { taskId: string; shareId: string }, { world }) => {
    remove(shares(world), known(world, wanted))
    return ok(null, '删除成功')
  },
})
