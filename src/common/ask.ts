// Opens pages on which the user chooses something. Resolves to his choice, or to undefined if he goes back.
import { ask } from '@/platform/pages/page'
import { topPage } from '@/platform/pages/stack'
import { getStorage, setStorage } from '@/platform/storage'
import type { DepartmentSelectionItem } from './departments/forest'
import { ownKey } from './ownKey'

export interface MemberPick {
  id: string
  name: string
  img: string
}

export const askMembers = ({
  chosen,
  multiple,
  onlyBizMember,
  ...query
}: {
  chosen: MemberPick[]
  multiple: boolean
  title?: string
  mode?: string
  bizType?: string | number
  bizId?: string
  onlyBizMember?: boolean
}) =>
  ask<MemberPick[]>(
    '/pagesTeam/person/person',
    { ...query, type: multiple ? 2 : 1, onlyBizMember: Number(!!onlyBizMember) },
    chosen,
  )

interface Named {
  id: string
  name: string
}
export async function askDepartments({
  chosen,
  multiple,
  alone,
  remembers,
  ...query
}: {
  chosen: Named[]
  multiple: boolean
  title?: string
  type?: string | number
  value?: string | number
  /**
   * A department is chosen without those below it. By default they are chosen with it, and choosing all of them chooses
   * the department above.
   */
  alone?: boolean
  /** If `chosen` is empty, the page opens with what was last chosen from the same page. */
  remembers?: boolean
}) {
  const key = ownKey(['departments', topPage()?.path, query.type].join('::'))
  const last = remembers && !chosen.length ? getStorage<Named[]>(key) : undefined
  const answer = await ask<DepartmentSelectionItem[]>(
    '/pagesTeam/selectDep',
    { ...query, multiple: Number(multiple), alone: Number(!!alone) },
    last ?? chosen,
  )
  if (remembers && answer)
    setStorage(
      key,
      answer.map(({ id, name }) => ({ id, name })),
    )
  return answer
}
