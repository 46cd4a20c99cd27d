// A new target as the app sends it, and what the service refuses of it.
import type { NewTarget, Period } from '../../src/api/target'
import { type Call, ok, refuse, stop } from '../answer'
import { departmentOf } from '../people'
import type { World } from '../world'
import { cut, cycles, isWhole } from './periods'
import { saved } from './save'
import { targets } from './store'
import { newTarget } from './target'
import { welcomeTo } from './tell'

/** Form values arrive as texts. */
export type Form = { [key in keyof NewTarget]?: string } & { alignKeyResultIds?: string[] }

/**
 * Missing and empty text both stand for no ids; JSON.parse would throw on either.
 */
export const idsIn = (text?: string) => JSON.parse(text || '[]') as string[]
/** The period, where it is one of this cycle. */
export function placed(world: World, cycleId = '', date: Period) {
  const cycle = cycles(world).find(({ id }) => id === cycleId) ?? stop('请选择周期')
  // Cutting comes first, so numbers deeper than the type goes can't matter: for a quarterly cycle
  // [2026, 2, 1, 3] becomes [2026, 2, 0, 0], of which isWhole wants the first two above 0.
  const own = cut(cycle.type, date)
  return isWhole(cycle.type, own) ? { cycleId, date: own } : stop('请选择完整的周期范围')
}
export const departmentIn = (world: World, id: unknown) => departmentOf(world, id)?.id ?? stop('请选择部门')

/**
 * Nothing is stored until every check has passed; placed and departmentIn can still end the call
 * while the target is being built.
 */
export function createTarget(form: Form, call: Call) {
  const { world, me } = call
  const name = form.name?.trim()
  const level = Number(form.level)
  const responsibleIds = idsIn(form.responsibleIds)
  const score = Number(form.score)
  if (!name) return refuse('请输入目标名称')
  if (!responsibleIds.length) return refuse('请选择负责人')
  // Number turns an empty text into 0, so the text itself is checked too; '0' passes. The negated
  // comparison also catches NaN, which score < 0 would let through.
  if (!form.score || !(score >= 0)) return refuse('请输入贡献点')
  const target = newTarget({
    ...placed(world, form.cycleId, JSON.parse(form.date || '[0,0,0,0]')),
    name,
    level,
    score,
    responsibleIds,
    creatorId: me.id,
    departmentId: level === 2 ? departmentIn(world, form.depId) : 0,
    participantIds: idsIn(form.participantIds),
    visibleRange: Number(form.visibleRange),
    priority: Number(form.priority) || 3,
    isLockScore: form.isLockScore === 'true',
    remark: decodeURIComponent(form.remark ?? ''),
    alignId: form.alignId ?? '',
    alignKeyResultIds: form.alignKeyResultIds ?? [],
  })
  targets(world).unshift(target)
  saved(call, target, { action: '新增', title: '创建了目标' })
  welcomeTo(call, target)
  return ok(null, '创建成功')
}
