// Tasks that whoever wants them may claim.
import type { RewardRow, RewardTaskRecord } from '../../src/api/rewardTask'
import { area, find, ok, type PageAsked, pageInData, refuse } from '../answer'
import { note } from '../changes'
import type { Person } from '../company'
import { attach, attachmentsOf } from '../files'
import { labelsOf } from '../labels'
import { departmentOf, personOf } from '../people'
import { addReward, type Form } from '../recurring/form'
import type { Reward } from '../recurring/record'
import { barTo, claim, rewards, savedReward, stateOf } from '../recurring/rewards'
import { dayNames } from '../recurring/rule'
import { recordOf } from '../recurring/source'
import { tasks } from '../tasks/store'
import { partsIn } from '../tasks/unfinished'
import { textOf } from '../time'
import type { World } from '../world'

/**
 * The short form for both lists; only the time of creation needs turning into text.
 */
const rowOf = ({ id, title, priority, score, duration, createdAt }: Reward): RewardRow => {
  return { id, title, priority, score, duration, createTime: textOf(createdAt) }
}

/**
 * Buttons for the detail page, which gets each of them only while the action is open to the
 * reader.
 */
const CANCEL = { name: 'cancelDelete', title: '撤回' }
const GET = { name: 'get', title: '领取悬赏' }

/**
 * Joins each claim with its task and its person. If either no longer exists the claim is left out,
 * so this list can be shorter than the getCount beside it, which counts the claims themselves.
 */
function claimsOf(world: World, { claims }: Reward) {
  return claims.flatMap(({ userId, taskId, time }) => {
    const task = tasks(world).find(({ id }) => id === taskId)
    const person = personOf(world, userId)
    if (!task || !person) return []
    const { title, score, progress, closingTime } = task
    return { ...person, taskId, title, score, progress, getTime: textOf(time), closingTime }
  })
}

function detailOf(world: World, one: Reward, me: Person): RewardTaskRecord {
  const { rule, isWithdrawn, creatorId, ...reward } = one
  // Withdrawing ends the creator's hold on the reward: canEdit turns false and the button for
  // withdrawing disappears.
  const isOwn = creatorId === me.id && !isWithdrawn
  // The common record comes first so that the fields below can override it. Withdrawing is offered
  // to the creator while the state is still '待领取', and claiming whenever barTo names no obstacle.
  // Without a rule cycleType is 0, and cycleType 1 reads as daily.
  return {
    ...recordOf(world, one, me),
    statusStr: stateOf(one),
    canEdit: isOwn,
    duration: reward.duration,
    peopleNumber: reward.peopleNumber,
    count: reward.count,
    getCount: reward.claims.length,
    rewardDepList: reward.departmentIds.flatMap((id) => {
      // Departments that no longer exist are passed over instead of showing up without a name.
      const department = departmentOf(world, id)
      return department ? { id: String(department.id), title: department.name } : []
    }),
    cycleType: rule?.cycleType ?? 0,
    cycle: rule?.cycle,
    cycleTypeList: rule && (rule.cycleType === 1 ? ['每天'] : dayNames(rule)),
    isSkipRest: !!rule?.skipSaturdays && rule.skipSundays,
    createTime: textOf(reward.createdAt),
    cancelTime: reward.cancelTime,
    labelId: JSON.stringify(labelsOf(world, one.id, me)),
    cUsers: recordOf(world, one, me).ccUsers,
    items: reward.checkItems,
    attaList: attachmentsOf(world, one.id, me),
    getRecordList: claimsOf(world, one),
    operateBtns: [...(isOwn && stateOf(one) === '待领取' ? [CANCEL] : []), ...(barTo(world, one, me) ? [] : [GET])],
  }
}

type Id = { id: string }

export default area(
  {
    '/task/rewardTask/waitList': (asked: PageAsked, { world, me }) =>
      pageInData(
        rewards(world).filter((one) => !barTo(world, one, me)),
        asked,
        rowOf,
      ),
    '/task/rewardTask/myList': (asked: PageAsked, { world, me }) =>
      pageInData(
        rewards(world).filter(({ creatorId }) => creatorId === me.id),
        asked,
        rowOf,
      ),
    '/task/rewardTask/detail': ({ id }: Id, { world, me }) => ok(detailOf(world, find(rewards(world), id), me), ''),
    '/task/rewardTask/add': (form: Form, call) => addReward(form, call),
    '/task/rewardTask/get': ({ id }: Id, call) => {
      // Here claim does the claiming itself and returns a text only if something stood in the way.
      // That text is what the caller gets to read.
      const bar = claim(call, find(rewards(call.world), id))
      return bar ? refuse(bar, 102) : ok(null, '领取成功，任务已开始')
    },
    '/task/rewardTask/cancel': ({ id }: Id, call) => {
      const one = find(rewards(call.world), id)
      if (one.creatorId !== call.me.id) return refuse('只有发布人可以撤回悬赏', 102)
      // The reward is marked and not removed, so its creator still finds it in myList and its page
      // still opens. The mark is set before savedReward passes the change on.
      one.isWithdrawn = true
      note(call, id, { action: '撤回', title: '撤回了悬赏' })
      savedReward(call, one)
      return ok(null, '已撤回')
    },
    '/task/rewardTask/addAttachment': ({ id, url }: Id & { url: string }, call) => {
      // Only the creator may add files, and one comes per request, so it is wrapped in a list for
      // attach.
      const one = find(rewards(call.world), id)
      if (one.creatorId !== call.me.id) return refuse('您没有上传附件的权限', 102)
      attach(call.world, id, [url])
      note(call, id, { action: '新增附件', title: '上传了附件' })
      savedReward(call, one)
      return ok(null, '上传成功')
    },
  },
  {
    // Only rewards still waiting to be claimed count as unfinished; partsIn then picks out those
    // in which this person has a part.
    unfinished: (world, { id }) =>
      partsIn(
        rewards(world).filter((one) => stateOf(one) === '待领取'),
        id,
        { about: 'rewardTask' },
      ),
  },
)
