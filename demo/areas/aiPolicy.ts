/*
 * Keeps each person's policy for the chat's tools, with null for whoever has never saved one.
 */
import type { ToolPolicy } from '../../src/api/chatAI'
import { area, ok, refuse } from '../answer'
import { kept } from '../world'

const policies = kept('aiPolicies', () => new Map<string, ToolPolicy>())

export default area({
  '/chatAI/profile/get': (_, { world, me }) => ok({ toolPolicy: policies(world).get(me.id) ?? null }),
  '/chatAI/profile/update': (
    { defaultWritePolicy, autoPolicyEnabled, batchThresholdCount }: Record<string, string>,
    { world, me },
  ) => {
    // The values arrive as text. A missing one becomes NaN and an empty one 0, and both are
    // refused.
    const count = Number(batchThresholdCount)
    if (!Number.isInteger(count) || count < 1 || count > 1000) return refuse('批量阈值不正确')
    // Anything other than 'auto' falls back to asking for confirmation.
    policies(world).set(me.id, {
      defaultWritePolicy: defaultWritePolicy === 'auto' ? 'auto' : 'confirm',
      autoPolicyEnabled: autoPolicyEnabled === 'true',
      batchThresholdCount: count,
    })
    return ok()
  },
})
