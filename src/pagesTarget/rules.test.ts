/*
 * Checks small rules of the target forms and filters without a page: weights, weeks of a month,
 * the period a filter sends, and the wording of a frequency.
 */
import { expect, test } from 'vitest'
import { askedFor, NOTHING, weeksIn } from './choice'
import { isWeight } from './fields'
import { frequencyOf } from './frequency'

test('a weight goes from 0 to 100, with one decimal at most', () => {
  for (const text of ['0', '5', '99.9', '100', '100.0', ' 12.5 ']) expect(isWeight(text), text).toBe(true)
  for (const text of ['100.5', '101', '12.34', '-1', '', '十']) expect(isWeight(text), text).toBe(false)
})

// The month counts within its quarter, so quarter 1, month 2 is February: 28 days make 4 weeks,
// and the 29th day of 2024 begins a fifth.
test('a week begins every seven days of its month', () => {
  expect(weeksIn({ year: 2025, quarter: 1, month: 2 })).toBe(4)
  expect(weeksIn({ year: 2024, quarter: 1, month: 2 })).toBe(5)
  expect(weeksIn({ year: 2025, quarter: 4, month: 3 })).toBe(5)
  expect(weeksIn({ year: 2025, quarter: 0, month: 0 })).toBe(0)
})

// Cycle 2 reaches down to the month, so week 3 is sent as 0; cycle 0 clears all four numbers.
test('a filter asks for no more of a period than its cycle has', () => {
  const chosen = { ...NOTHING, year: 2025, quarter: 2, month: 1, week: 3 }
  expect(askedFor(chosen, 2).date).toBe('[2025,2,0,0]')
  expect(askedFor(chosen, 0)).toMatchObject({ date: '[0,0,0,0]', responsibleId: '', level: 0 })
})

test('how often something is due, in the words of the service', () => {
  expect(frequencyOf(1)).toEqual({ cycleType: 1, cycleData: '', cycleDataStr: '每天' })
  expect(frequencyOf(2, ['1', '3'])).toMatchObject({ cycleData: '1|3', cycleDataStr: '每周一、周三' })
  expect(frequencyOf(3, ['1', '31'])).toMatchObject({ cycleDataStr: '每月1号、31号' })
  // A day of the year is month and day joined by an underscore, and several are joined by a bar.
  expect(frequencyOf(4, ['3_15', '12_1'])).toMatchObject({
    cycleData: '3_15|12_1',
    cycleDataStr: '每年3月15号、12月1号',
  })
  expect(frequencyOf(4, [])).toBeUndefined()
})
