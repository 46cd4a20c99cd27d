// How the parts in a review are called.
import type { RoleDisplayConfig, ScoreRole } from '../../src/api/performance'
import type { Person } from '../company'
import type { World } from '../world'
import type { Review } from './record'
import { namesOf } from './rows'

const TEXTS: Record<ScoreRole, [name: string, tag: string]> = {
  self: ['自评', '自评'],
  peer: ['同级评价', '同级'],
  supervisor: ['上级评价', '上级'],
  calibration: ['绩效校准', '校准'],
}
/**
 * The keys are put together from the role, so 'peer' gives peerScore, peerComment and
 * peerSubmitTime, and the role's name must match the fields of the data. The titles come from the
 * short tag in the same way.
 */
export const configOf = (world: World, role: ScoreRole, peopleIds: string[]): RoleDisplayConfig => {
  const [displayName, tagText] = TEXTS[role]
  return {
    scoreKey: `${role}Score`,
    commentKey: `${role}Comment`,
    submitTimeKey: `${role}SubmitTime`,
    displayName,
    columnTitle: `${tagText}得分`,
    scoreLabel: `${tagText}得分`,
    commentTitle: `${tagText}说明`,
    summaryTitle: `${tagText}总结`,
    tagText,
    executorName: namesOf(world, peopleIds),
  }
}

/**
 * Somebody can have several parts, which are joined in the order below. An examiner who also does
 * the superior's step is named as examiner only, and somebody without a part gets an empty text.
 */
export function roleTextOf({ employeeId, examinerId, steps }: Review, me: Person) {
  const acts = (type: string) => steps.some((step) => step.type === type && step.peopleIds.includes(me.id))
  const parts = {
    被考核人: me.id === employeeId,
    同级: acts('peer'),
    上级: acts('supervisor') && me.id !== examinerId,
    考核官: me.id === examinerId,
  }
  return Object.entries(parts)
    .flatMap(([name, isPart]) => (isPart ? [name] : []))
    .join('、')
}
