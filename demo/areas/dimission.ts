// A member who leaves names who takes over what. The company's administrators decide; who has none leaves at once.
import type { HandOver } from '../../src/api/user'
import { applications, askAdministrators, removeAccount } from '../accounts'
import { area, type Call, ok, refuse, remove } from '../answer'
import type { Person } from '../company'
import { dimissions } from '../organisation/dimissions'
import { heldAs, settleAll } from '../organisation/handOver'
import { dismiss } from '../organisation/members'
import { administrators, atWork, chosenPerson } from '../people'
import { isLobby, type World } from '../world'

const ownOf = (world: World, { id }: Person) => dimissions(world).find((one) => one.userId === id)

/** What the leaver's own page lists, each with a receiver of its own: nothing where nobody is there to receive it. */
export function listsOf(world: World, person: Person) {
  const isAlone = !atWork(world).some(({ id }) => id !== person.id)
  const held = (kind: 'toDo' | 'toCheck' | 'note') => (isAlone ? [] : heldAs(world, person, kind))
  return { exeTaskList: held('toDo'), creTaskList: held('toCheck'), noteList: held('note') }
}

/** Where nobody else can decide: done at once, or what is to be done first. */
function leaveAlone(call: Call) {
  const { world, me } = call
  if (isLobby(world)) {
    removeAccount(world.host, me.account)
    return ok(null, '账号已注销')
  }
  if (administrators(world).some(({ id }) => id !== me.id)) return
  if (atWork(world).some(({ id }) => id !== me.id))
    return refuse('您是团队唯一的管理员，请先在“团队管理”中将一名成员设为系统管理员')
  for (const one of applications(world)) one.refusal ??= '该团队已解散。'
  dismiss(call, me)
  return ok(null, '您已离开团队')
}

export default area(
  {
    '/task/taskInfo/getDimissionData': (_, { world, me }) =>
      ok({ ...listsOf(world, me), remark: ownOf(world, me)?.reason ?? '' } satisfies HandOver),
    '/user/userManage/dimissionApply': ({ reason, workData }: Record<string, string>, call) => {
      const { world, me } = call
      if (ownOf(world, me)) return refuse('您已提交离职申请，请等待处理')
      if (!reason) return refuse('请输入工作心得')
      const answer = leaveAlone(call)
      if (answer) return answer
      const receiverIds = (JSON.parse(workData!) as { userId: string }[]).map(({ userId }) => userId)
      const { exeTaskList, creTaskList, noteList } = listsOf(world, me)
      const missing = '请选择移交人'
      for (const [at, { length }] of [exeTaskList, creTaskList, noteList].entries())
        if (length && chosenPerson(world, receiverIds[at], missing) === me) return refuse(missing)
      const id = crypto.randomUUID()
      dimissions(world).push({ id, userId: me.id, reason, receiverIds })
      askAdministrators(world, { id, text: '提交了离职申请，请处理', from: me, place: '“团队管理”的“离职申请”' })
      return ok()
    },
    '/user/userManage/cancel': (_, { world, me }) => {
      const own = ownOf(world, me)
      if (!own) return refuse('没有待处理的离职申请')
      remove(dimissions(world), own)
      return ok()
    },
  },
  { tick: settleAll },
)
