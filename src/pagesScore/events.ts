import type { PraiseChange } from '@/api/standard'

declare module '@/platform/events' {
  interface AppEvents {
    /** The user has applied for points. */
    scoreApplyAfter: undefined
    /** The user likes this standard, or no longer. */
    refreshStandard: { id: string; data: PraiseChange }
  }
}
