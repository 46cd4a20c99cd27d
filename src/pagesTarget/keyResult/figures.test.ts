/*
 * Checks how the figures of key results read, and the reckoning behind a push: what is chosen,
 * what share it makes, what is wrong with it and what is sent. Items and groups are built small,
 * and tick changes them in place, so the steps within a test build on each other.
 */
import { expect, test } from 'vitest'
import type { PushGroup, PushItem } from '@/api/keyResult'
import { figuresOf, percent } from './figures'
import { faultOf, settingsOf, summaryOf, tick } from './push'

test('figures stand with their unit, what was pushed is part of what is reached', () => {
  // 0.1 and 0.2 add up to 0.30000000000000004, which has to read 0.3. A start at 0 is left out.
  const reached = { unit: '家', targetNum: 12, startingValue: 0, completeNum: 0.1, intelligentCompleteNum: 0.2 }
  expect(figuresOf(reached).map(({ label, text }) => label + text)).toEqual(['目标值12家', '完成值0.3家'])
  // An empty name for the reached figure leaves that figure out. A missing target reads 0, without
  // a unit.
  expect(figuresOf({ startingValue: 2 }, '').map(({ label, text }) => label + text)).toEqual(['目标值0', '起始值2'])
  expect([percent(0.3333), percent(1.5), percent(null)]).toEqual(['33.33', '150.00', '0.00'])
})

/**
 * Each item pushes 50 by default, which is a quarter of the 200 used below.
 */
const item = (id: string, selected: boolean, completeValue = 10, pushValue = 50): PushItem => {
  return { id, name: `结果${id}`, selected, completeValue, pushValue }
}
const group = (...keyResultList: PushItem[]): PushGroup => ({ id: 'g', name: '目标', selected: false, keyResultList })

test('what is chosen adds up, and a group is ticked while all of it is', () => {
  const one = group(item('1', true), item('2', false))
  // The empty group has nothing chosen in it and doesn't count among the targets.
  expect(summaryOf([one, group()], 200)).toEqual({ share: '25.00', targets: 1, keyResults: 1 })
  // The second item joins the first, so the group is complete and 100 of 200 are pushed. Ticking
  // the group itself then clears all of it.
  tick(one, one.keyResultList[1])
  expect([one.selected, summaryOf([one], 200).share]).toEqual([true, '50.00'])
  tick(one)
  expect(one.keyResultList.map(({ selected }) => selected)).toEqual([false, false])
  // A target figure of 0 has to give a share of 0.00 and not a division by zero.
  expect(summaryOf([group(item('1', true))], 0).share).toBe('0.00')
})

// The third case lacks both values and names the push value, so that one is checked first. The
// last has a fault only in an item that isn't chosen, which doesn't matter.
test.each([
  [[], '请选择要推进的关键结果！'],
  [[item('1', false, 0, 0)], '请选择要推进的关键结果！'],
  [[item('1', true, 0, 0)], '结果1的推进值应大于0！'],
  [[item('1', true), item('2', true, 0)], '结果2的完成值应大于0！'],
  [[item('1', true), item('2', false, 0)], false],
])('a push is checked before it is sent: %#', (items, fault) => {
  expect(faultOf([group(...items)])).toBe(fault)
})

test('only what is chosen is sent', () => {
  // A group with nothing chosen is left out entirely, and names and ticks stay behind.
  expect(settingsOf([group(item('1', true), item('2', false)), group(item('3', false))])).toEqual([
    { id: 'g', keyResultList: [{ id: '1', pushValue: 50, completeValue: 10 }] },
  ])
})
