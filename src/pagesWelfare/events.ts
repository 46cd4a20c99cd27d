import { emit } from '@/platform/events'

declare module '@/platform/events' {
  interface AppEvents {
    /** Goods were claimed, or a claim decided on: limits, coins and lists have changed. */
    'welfare-apply-refresh': undefined
  }
}

export const tellClaims = () => emit('welfare-apply-refresh')
