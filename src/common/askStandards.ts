import type { ContributionStandard } from '@/api/standard'
import { ask } from '@/platform/pages/page'

/** Lets the user choose behaviour standards. `orderByCount` is that of `getStandardItemList`. */
export const askStandards = (chosen: ContributionStandard[], orderByCount = 0) =>
  ask<ContributionStandard[]>('/pagesScore/standard/index', { mode: 'selectStandard', orderByCount }, chosen)
