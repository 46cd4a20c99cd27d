// Pages that choose something for another page. Each promises what was chosen, or nothing when the user went back.
import { ask } from '@/platform/pages/page'
import type { DepartmentSelectionItem } from './departments/forest'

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

export const askDepartments = ({
  chosen,
  multiple,
  alone,
  ...query
}: {
  chosen: { id: string; name: string }[]
  multiple: boolean
  title?: string
  type?: string | number
  value?: string | number
  /** Each department is chosen by itself. Otherwise one stands for all below it, and all below it for that one. */
  alone?: boolean
}) =>
  ask<DepartmentSelectionItem[]>(
    '/pagesTeam/selectDep',
    { ...query, multiple: Number(multiple), alone: Number(!!alone) },
    chosen,
  )
