// Until targets have an area of their own.
import type { TargetRow } from '../../src/api/target'
import { area, ok, page } from '../answer'
import { peopleOf } from '../people'
import { sampleMessages, sampleWork } from '../samples'
import { keyResultsOf, type Target, targetOf, targets } from '../targets'
import type { World } from '../world'

/**
 * Asks for the target with no key results chosen. The detail page and the list rows both start
 * from this.
 */
const alone = (world: World, targetId: string) => targetOf(world, { targetId, keyResultIds: [] })

/**
 * The target must exist, as the assertion on the lookup relies on it; the one caller passes
 * targets taken straight from the world's own list.
 */
function rowOf(world: World, { id, typeStr, leaderIds }: Target): TargetRow {
  // The cycle is the calendar year at the time of asking, not a field of the target, so the same
  // target shows another year after New Year.
  const cycleStr = `${new Date().getFullYear()}年`
  return { ...alone(world, id)!, typeStr, cycleStr, responsibleList: peopleOf(world, leaderIds) }
}

export default area(
  {
    '/objective/detail': ({ id }: { id: string }, { world }) => ok(alone(world, id), ''),
    '/objective/alignList': ({ key = '', ...wanted }: Record<string, string>, { world }) => {
      // The key is trimmed first, and a missing one counts as empty, which every name includes.
      const found = targets(world).filter(({ name }) => name.includes(key.trim()))
      return page(found, wanted, (one) => rowOf(world, one))
    },
    '/objective/keyResultList': ({ targetId, ...wanted }: { targetId: string; page: string }, { world }) =>
      page(keyResultsOf(world, targetId), wanted),
  },
  {
    messages: sampleMessages(
      [1.5, 'target', 'evaluation-1', '目标「客户满意度提升到 95%」需要您评价', '', 2],
      [5.4, 'target', 'target-1', '目标「上线移动端 2.0」的关键结果已更新', '', 1],
    ),
    pending: sampleWork([123, 15, '目标评价', '谢雨欣', '客户满意度提升到 95%', '评价', 'evaluation-1']),
  },
)
