/*
 * Checks the rules by which evaluations are read, on plain objects and without a page. Small
 * workflows are put together with node, and expected values stand in the order of their steps.
 * Most cases sit at an edge: a missing figure, a score of 0, a step that is switched off.
 */
import { expect, test } from 'vitest'
import type { WorkflowNode } from '@/api/evaluation'
import { barOf, currentOf, givenScore, maxScoreOf, percentOf, stateOf, takesScore } from './evaluation'

/**
 * A step that is enabled but has no status, score or right to operate, unless more says otherwise.
 */
const node = (order: number, more: Partial<WorkflowNode> = {}): WorkflowNode => ({ order, enabled: true, ...more })

// The text may pass 100 or fall below 0, the bar may not. A missing progress turns into NaN on the
// way and reads 0.
test.each([
  [0.456, 45.6, 45.6],
  [1.25, 125, 100],
  [-0.1, -10, 0],
  [undefined, 0, 0],
])('a progress of %s reads %s, and fills %s of a bar', (progress, text, bar) => {
  expect([percentOf(progress), barOf(progress)]).toEqual([text, bar])
})

// Digits in a string count as a number. Whatever isn't a whole number above 0 falls back to 100.
test.each([
  [10, 10],
  ['20', 20],
  [1.5, 100],
  [0, 100],
  [null, 100],
])('the highest score %s means %s', (maxScore, score) => {
  expect(maxScoreOf({ maxScore })).toBe(score)
})

test('only a step that is part of the way and reached can be the current one', () => {
  // Step 2 may be operated but is switched off, so step 3 is current. With currentNodeOrder 2,
  // step 3 isn't reached yet and nothing is left. stateOf looks at the step alone and still calls
  // it current.
  const nodes = [node(1, { status: 2 }), node(2, { enabled: false, canOperate: true }), node(3, { canOperate: true })]
  expect(currentOf({ nodes })?.order).toBe(3)
  expect(currentOf({ nodes, currentNodeOrder: 2 })).toBeUndefined()
  expect(nodes.map(stateOf)).toEqual(['done', 'skipped', 'current'])
})

test('a step starts from the latest score before it, the first from none', () => {
  // Step 3 has no score, so step 4 looks past it and starts from the 88 of step 2.
  const nodes = [node(1, { score: 90 }), node(2, { score: 88 }), node(3), node(4)]
  expect(nodes.map((one) => givenScore({ nodes }, one))).toEqual([undefined, 90, 88, 88])
  // 0 is a score like any other and must not be taken for a missing one.
  expect(givenScore({ nodes: [node(1, { score: 0 }), node(2)] }, node(2))).toBe(0)
})

test('the third step scores only where it may adjust', () => {
  const orders = (allowAdjustScore?: boolean) =>
    [1, 2, 3, 4].filter((order) => takesScore({ permissions: { allowAdjustScore } }, node(order)))
  expect([orders(), orders(true)]).toEqual([
    [1, 2],
    [1, 2, 3],
  ])
})
