/*
 * Checks that a state without a name of its own, such as 7, counts as done only with a real
 * completion date, whereas 10 keeps its name despite one.
 */
import { expect, test } from 'vitest'
import type { GasOrder } from '@/api/vornelDigital'
import { stateOf } from './card'

test.each([
  [5, undefined, '已完成'],
  [7, '2026-12-30 10:00', '已完成'],
  [7, '0001-01-01', undefined],
  [7, undefined, undefined],
  [10, '2026-12-30 10:00', '待整改'],
])('an order in state %s, completed at %s, is called %s', (orderStatus, completionTime, text) => {
  expect(stateOf({ orderStatus, completionTime, clientBtnList: [] } as unknown as GasOrder)?.[0]).toBe(text)
})
