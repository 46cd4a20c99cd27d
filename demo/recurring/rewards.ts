// Tasks that whoever wants them may claim.
import type { Call } from '../answer'
import { note, plain, tellChange } from '../changes'
import type { Person } from '../company'
import { notify } from '../messages'
import { staffOf } from '../people'
import { tasks } from '../tasks/store'
import type { Task } from '../tasks/task'
import { HOUR, isToCome, textOf } from '../time'
import { records, type World } from '../world'
import type { Reward, Terms } from './record'
import { rewardSamples } from './samples'
import { giveTask, madeFrom } from './source'

export const rewards = records('rewards', (world) => rewardSamples(world))

/** Lets people know of a new reward, or of a change. */
export const savedReward = (call: Pick<Call, 'world' | 'me'>, { id }: Reward) => tellChange(call, 'rewardTask', id)

/** Publishes what an automated task has issued. */
export function offer(
  call: Pick<Call, 'world' | 'me'>,
  source: Task,
  given: Terms & Pick<Reward, 'cancelTime' | 'rule'>,
) {
  const made = madeFrom(call.world, source, { type: 4 })
  const reward: Reward = { ...made, ...given, sourceId: source.id, isWithdrawn: false, claims: [] }
  rewards(call.world).unshift(reward)
  note(call, reward.id, { action: '新增', title: '按自动化规则发布了悬赏' })
  savedReward(call, reward)
}

const claimants = ({ claims }: Reward) => new Set(claims.map(({ userId }) => userId))
/** Whether there is nothing left to claim, whoever asks. */
const ENDS: [string, (reward: Reward) => boolean][] = [
  ['已撤回', ({ isWithdrawn }) => isWithdrawn],
  ['已截止', ({ cancelTime }) => !isToCome(cancelTime)],
  ['已领完', ({ claims, peopleNumber, count }) => claims.length >= peopleNumber * count],
]
export const stateOf = (reward: Reward) => ENDS.find(([, has]) => has(reward))?.[0] ?? '待领取'

/** Why somebody never gets to see it as one to claim; nothing where he or she does. */
export function barTo(world: World, reward: Reward, me: Person) {
  const { claims, peopleNumber, count, departmentIds, creatorId } = reward
  const own = claims.filter(({ userId }) => userId === me.id).length
  const bars: [boolean, string][] = [
    [stateOf(reward) !== '待领取', `该悬赏${stateOf(reward)}`],
    [creatorId === me.id, '不能领取自己发布的悬赏'],
    [!departmentIds.some((id) => staffOf(world, id).some((one) => one.id === me.id)), '您不在悬赏部门内'],
    [own >= count, `每人最多领取${count}次`],
    [!own && claimants(reward).size >= peopleNumber, '领取名额已满'],
  ]
  return bars.find(([holds]) => holds)?.[1]
}

const AT_ONCE = 3
/** Gives the task to whoever claims it, or answers what speaks against that. */
export function claim(call: Call, reward: Reward) {
  const { world, me } = call
  const bar = barTo(world, reward, me)
  if (bar) return bar
  const open = tasks(world).filter(({ type, status, executorId }) => type === 4 && status === 1 && executorId === me.id)
  if (open.length >= AT_ONCE) return `您有${open.length}个悬赏任务尚未完成，请完成后再领取`
  const closingTime = textOf(Date.now() + reward.duration * HOUR)
  const given = { type: 4, status: 1, executorId: me.id, closingTime, receivedAt: Date.now() }
  const task = giveTask(call, reward, given)
  reward.claims.unshift({ userId: me.id, taskId: task.id, time: Date.now() })
  note(call, reward.id, { action: '接收', title: '领取了悬赏' })
  savedReward(call, reward)
  const text = `领取了您的悬赏「${plain(reward.title)}」`
  notify(world, [reward.creatorId], { about: 'task', id: task.id, text, from: me })
}
