import { reports } from '../reports/store'
import { tasks } from '../tasks/store'
import type { World } from '../world'

/** A record that has brought points without an application, and who began it. */
export interface Origin {
  /** As the app numbers them in an application. */
  businessType: 1 | 2
  businessTypeStr: string
  businessId: string
  businessName: string
  byId: string
}

/** By their ids. */
export const originsOf = (world: World) =>
  new Map<string, Origin>([
    ...tasks(world).map(({ id, title, creatorId }): [string, Origin] => [
      id,
      { businessType: 1, businessTypeStr: '任务', businessId: id, businessName: title, byId: creatorId },
    ]),
    ...reports(world).map(({ id, title, senderId }): [string, Origin] => [
      id,
      { businessType: 2, businessTypeStr: '汇报', businessId: id, businessName: title, byId: senderId },
    ]),
  ])
