// Targets as lists and their own page read them.
import type { ChildTarget, ListFilter } from '../../src/api/target'
import { area, type Call, ok, type PageAsked, page, pageInData, refuse, remove, stop } from '../answer'
import { tellChange } from '../changes'
import type { Person } from '../company'
import { departmentsUnder, leads, peopleOf, replaced } from '../people'
import { createTarget, type Form } from '../targets/form'
import { cycles, periodTree } from '../targets/periods'
import { keyResultProgressOf } from '../targets/progress'
import { remindOfTargets } from '../targets/reminders'
import { reviews } from '../targets/reviews'
import { mustHave, sees } from '../targets/rights'
import { reports } from '../targets/save'
import { childrenOf, findTarget, lineOf, targets } from '../targets/store'
import type { Target } from '../targets/target'
import * as views from '../targets/views'
import { dayOf, textOf } from '../time'
import type { World } from '../world'

interface Asked extends Partial<ListFilter>, PageAsked {
  group?: string
  depId?: string
}
type Belongs = (target: Target, me: Person) => boolean
/**
 * The numbers are what the page sends back as `group`; the order here is the order shown. A group
 * without a test isn't a list of targets: its count is 0 and its list empty.
 */
const GROUPS: [type: number, name: string, belongs?: Belongs][] = [
  [2, '我负责的', ({ responsibleIds }, { id }) => responsibleIds.includes(id)],
  [3, '我参与的', ({ participantIds }, { id }) => participantIds.includes(id)],
  [5, '部门目标', ({ level }) => level === 2],
  [1, '全部目标', () => true],
  [4, '我关注的', ({ followers }, { id }) => followers.includes(id)],
  [7, '目标评价'],
  [6, '目标统计'],
]

/** Those that this person sees, in the period and with the word that are asked for. */
const wanted = ({ world, me }: Call, { startTime, endTime, key = '' }: Asked) =>
  targets(world).filter(
    (one) =>
      one.name.toLowerCase().includes(key.trim().toLowerCase()) &&
      views.isWithin(world, one, startTime, endTime) &&
      sees(world, one, me),
  )
/**
 * Returns a test. A missing, '0' or non-numeric id leaves `ids` empty, and an empty list means no
 * limit by department.
 */
function ofDepartment(world: World, depId?: string) {
  const ids = Number(depId) ? departmentsUnder(world, depId).map(({ id }) => id) : []
  return ({ departmentId }: Target) => !ids.length || ids.includes(departmentId)
}
/**
 * An unknown or missing group gives an empty list and not an error. The department count reuses
 * this with the group forced to '5', so it agrees with that list.
 */
function listOf(call: Call, { group, depId, ...asked }: Asked) {
  const belongs = GROUPS.find(([type]) => String(type) === group)?.[2]
  if (!belongs) return []
  return wanted(call, asked).filter((one) => belongs(one, call.me) && ofDepartment(call.world, depId)(one))
}

/** Another one's child stays there until it is let go. What stands above the target can't stand below it: a circle. */
function alignable(
  call: Call,
  { targetId = '', date, responsibleId, level, cycleId, ...asked }: Record<string, string>,
) {
  // The target itself and those above it. A target still being created has no id yet, so there is
  // nothing to exclude.
  const line = targetId ? lineOf(call.world, targetId) : []
  // One number per part of the period, compared by position. A 0 leaves its part open: [5, 0]
  // accepts any target whose first number is 5.
  const period = JSON.parse(date || '[]') as number[]
  // Filters left empty let everything through, and a level of '0' counts as empty. When a target
  // is given, only those not aligned to anything remain.
  return wanted(call, asked).filter(
    (one) =>
      !line.includes(one.id) &&
      !(targetId && one.alignId) &&
      period.every((number, at) => !number || one.date[at] === number) &&
      (!responsibleId || one.responsibleIds.includes(responsibleId)) &&
      (!Number(level) || one.level === Number(level)) &&
      (!cycleId || one.cycleId === cycleId),
  )
}

/**
 * The review time comes from the first review in store order and is undefined without one.
 * Progress is a fraction turned into a percentage with two decimals: 0.33333 becomes 3333 and then
 * 33.33.
 */
function childOf(world: World, target: Target): ChildTarget {
  const own = reviews(world).filter(({ targetId }) => targetId === target.id)
  return {
    id: target.id,
    name: target.name,
    responsibleList: peopleOf(world, target.responsibleIds),
    reviewNum: own.length,
    reviewTime: own[0] && textOf(own[0].time),
    keyResultProgress: Math.round(10000 * keyResultProgressOf(world, target)) / 100,
    lastTime: views.momentText(views.lastUpdateOf(target)),
  }
}

type Id = { id: string }
/**
 * Makes both the star and the unstar handler, which differ in whether the person is put back and
 * in the message.
 */
const follow =
  (follows: boolean) =>
  ({ id }: Id, { world, me }: Call) => {
    const target = findTarget(world, id)
    // The person is taken out before being added, so following twice leaves one entry, and
    // unfollowing without having followed changes nothing.
    target.followers = [...target.followers.filter((one) => one !== me.id), ...(follows ? [me.id] : [])]
    return ok(null, follows ? '已关注' : '已取消关注')
  }

function deleteTarget({ id }: Id, call: Call) {
  const { world } = call
  const target = findTarget(world, id)
  mustHave(call, target, 'delete')
  // Children hold the id of their parent in `alignId`; deleting it under them would leave that id
  // pointing at nothing. The right to delete is checked before this, so others don't learn of the
  // children.
  if (childrenOf(world, id).length) return refuse('请先移除该目标的子目标')
  remove(targets(world), target)
  tellChange(call, 'target', id, { isGone: true })
  // The deleted target is out of the store by now, but the object is still at hand, so the walk
  // upwards starts from its `alignId`.
  for (const above of lineOf(world, target.alignId)) tellChange(call, 'target', above)
  return ok(null, '已删除')
}

export default area(
  {
    '/objective/group': (asked: Asked, call) => {
      // Filtered once for rights, period and word; the groups then count within this one list. A
      // department in the request has no effect on these counts.
      const all = wanted(call, asked)
      // The statistics group is offered only to people who lead.
      const mine = GROUPS.filter(([type]) => type !== 6 || leads(call.world, call.me))
      return ok(
        mine.map(([type, name, belongs]) => {
          return { type, name, count: belongs ? all.filter((one) => belongs(one, call.me)).length : 0 }
        }),
      )
    },
    '/objective/list': (asked: Asked, call) =>
      pageInData(listOf(call, asked), asked, (one) => views.rowOf(call.world, one)),
    '/objective/depCount': (asked: Asked, call) => ok(listOf(call, { ...asked, group: '5' }).length),
    '/objective/detail': ({ id }: Id, { world, me }) => {
      // Finding comes before the check of rights, as `sees` needs the target itself.
      const target = findTarget(world, id)
      return sees(world, target, me) ? ok(views.recordOf(world, target, me), '') : refuse('您没有查看该目标的权限')
    },
    '/objective/createInit': (_, { world }) =>
      ok({
        level: views.LEVELS,
        cycleList: cycles(world),
        visibleRangeList: views.RANGES,
        confidenceIndicatorList: views.LIGHTS,
        enableAlignMultipleKeyResult: true,
      }),
    '/objective/editInit': () => ok({ priorityList: views.PRIORITIES }),
    '/objective/cycleList': (_, { world }) => ok(cycles(world)),
    '/objective/selectTime': ({ type }: { type: string }) => ok(periodTree(Number(type))),
    '/objective/create': (form: Form, call) => createTarget(form, call),
    '/objective/star': follow(true),
    '/objective/cancelStar': follow(false),
    '/objective/delete': deleteTarget,
    '/objective/progress': ({ id, keyResultId }: Id & { keyResultId?: string }, { world, me }) => {
      // Without a key result the reports of the whole target are returned, with one only its own.
      const own = reports(world).filter(
        (one) => one.targetId === id && (!keyResultId || one.keyResultId === keyResultId),
      )
      return ok(own.map((one) => views.reportOf(world, one, me)))
    },
    '/objective/alignList': (asked: Record<string, string>, call) =>
      page(alignable(call, asked), asked, (one) => views.rowOf(call.world, one)),
    '/objective/childTargetList': ({ id, ...asked }: Id & PageAsked, { world, me }) => {
      // Hidden children are dropped before paging, so they take up no places on a page.
      const own = childrenOf(world, id).filter((one) => sees(world, one, me))
      return page(own, asked, (one) => childOf(world, one))
    },
    '/objective/keyResultList': ({ targetId, ...asked }: { targetId: string } & PageAsked, { world }) => {
      // `stop` ends the request for an unknown id, which is why the result can be taken apart
      // without a check.
      const { keyResults } = targets(world).find(({ id }) => id === targetId) ?? stop()
      return page(keyResults, asked, (one) => views.withProgress(world, one))
    },
  },
  {
    tick: remindOfTargets,
    // Lists what a person still has to do, so that it can be handed to someone else. It covers
    // targets in which they are responsible, review or report; merely taking part or following
    // doesn't count.
    unfinished: (world, { id }) => {
      // `as const` keeps the three names as literal keys, without which `one[part]` wouldn't be
      // known as a list of ids.
      const parts = ['responsibleIds', 'reviewerIds', 'reporterIds'] as const
      return targets(world)
        .filter((one) => parts.some((part) => one[part].includes(id)) && views.isWithin(world, one, dayOf(Date.now())))
        .map((one) => ({
          about: 'target',
          id: one.id,
          title: one.name,
          // Replaces the person in all three roles at once, on the stored target. Roles they don't
          // hold go through the same call.
          give(to) {
            for (const part of parts) one[part] = replaced(one[part], id, to)
          },
        }))
    },
  },
)
