// Until there are targets of their own, they are what tasks know of them.
import type { TargetRow } from '../../src/api/target'
import { area, ok, page } from '../answer'
import { TARGETS, targetOf } from '../tasks/links'
import { idOf } from '../tasks/task'
import { personOf } from '../tasks/views'

const alone = (targetId: string) => targetOf({ targetId, keyResultIds: [] })!

export default area({
  '/objective/detail': ({ id }: { id: string }) => ok(alone(id), ''),
  '/objective/alignList': ({ key = '', ...wanted }: Record<string, string>, { world }) => {
    const found = Object.entries(TARGETS).filter(([, { name }]) => name.includes(key.trim()))
    const rows = found.map(([id, { type, leaders }]): TargetRow => {
      const { name, keyResultProgress, hasKeyResult } = alone(id)
      return {
        id,
        name,
        keyResultProgress,
        hasKeyResult,
        typeStr: type,
        cycleStr: `${new Date().getFullYear()}年`,
        responsibleList: leaders.split(' ').flatMap((one) => personOf(world, idOf(one)) ?? []),
      }
    })
    return page(rows, wanted)
  },
})
