/*
 * Follows a recurrence rule both ways between the saved record and the editor's form, and checks
 * the sentence and the first problem derived from it. Most cases start from one valid form and
 * change a few of its fields, so a case shows just what matters to it.
 */
import { expect, test, vi } from 'vitest'
import { formOfRule, newRule, problemOfRule, type RuleForm, ruleOfForm, ruleOfRecord, sortDays } from './recurrence'

/**
 * The fixed start date keeps the cases independent of today, which `formOfRule` would fill in. The
 * other values come out as daily, 09:00 and 8 hours.
 */
const form = (changes: Partial<RuleForm> = {}): RuleForm => ({
  ...formOfRule({ ...newRule(), startDate: '2026-01-01' }),
  ...changes,
})
/**
 * The days are filed under their own cycle, because only those of the current cycle are read.
 */
const days = (cycleType: number, ...chosen: string[]) => ({ cycleType, days: { [cycleType]: chosen } })
const textOf = (changes: Partial<RuleForm>) => ruleOfForm(form(changes)).cycleStr

test('a rule reads as a sentence', () => {
  const full = {
    ...days(2, '1', '3'),
    ...{ startDate: '2025-03-05', intervalNum: 2, sendMinute: 30, day: '1', hour: '8' },
    ...{ endCondition: 1, maxExecutions: 10, skipRules: [3, 1] },
  }
  // Skipped days read in a fixed order, so [3, 1] still names Saturday first. Day and hour arrive
  // as typed text and are converted.
  expect(textOf(full)).toBe(
    '自 2025年3月5日 起，每 2 周的 周一、周三在 09:30 发出,执行时长 1 天8 小时，共执行 10 次，跳过周六和法定节假日',
  )
  expect(textOf({})).toBe('自 2026年1月1日 起，每天在 09:00 发出,执行时长 8 小时')
  const parts: [Partial<RuleForm>, string][] = [
    [{ intervalNum: 2 }, '每2 天在'],
    [days(3, '1', '15'), '每月的 1日、15日在'],
    [{ ...days(4, '3_15', '12_1'), intervalNum: 3 }, '每 3 年的 3月15日、12月1日在'],
    [{ sendHour: 0, sendMinute: 5 }, '在 00:05 发出'],
    [{ day: 2, hour: 0 }, '执行时长 2 天'],
    [{ endCondition: 2, endDate: '2026-02-01' }, '，直到 2026年2月1日 结束'],
    [{ skipRules: [2, 3, 1] }, '，跳过周六、周日和法定节假日'],
    [{ skipRules: [2] }, '，跳过周日'],
  ]
  for (const [changes, text] of parts) expect(textOf(changes)).toContain(text)
})

test('what is missing is told in the order of the rows', () => {
  // Where several things are wrong, the first check wins: interval 0 hides the missing start date.
  // Midnight counts as no time chosen, but 00:30 is accepted.
  const cases: [Partial<RuleForm>, string | undefined][] = [
    [{}, undefined],
    [{ intervalNum: 0, startDate: '' }, '请输入大于等于1间隔数'],
    [{ intervalNum: 1.5 }, '请输入大于等于1间隔数'],
    [{ startDate: '' }, '请选择起始日期'],
    [{ sendHour: 0 }, '请选择发送时间'],
    [{ sendHour: 0, sendMinute: 30 }, undefined],
    [{ day: '', hour: '0' }, '请输入执行时长'],
    [{ endCondition: 1, maxExecutions: 0 }, '请输入大于等于1的执行次数'],
    [{ endCondition: 2 }, '请选择结束时间'],
    [{ endCondition: 2, endDate: '2025-12-31' }, '终止日期不能早于起始日期'],
    [{ endCondition: 2, endDate: '2026-01-01' }, undefined],
    [days(2), '未选发送周期'],
  ]
  for (const [changes, problem] of cases) expect(problemOfRule(form(changes))).toBe(problem)
})

test('a confirmed rule carries only what holds for it', () => {
  // The rule is daily and ends by count, so the weekday and the end date left over in the form
  // must not be carried along. The duration is 24 * 1 + 5 = 29 hours.
  const rule = ruleOfForm(form({ days: { 1: [], 2: ['1'] }, endDate: '2026-02-01', endCondition: 1, day: 1, hour: 5 }))
  expect(rule).toMatchObject({ cycleData: '', duration: 29, skipSaturdays: false })
  expect(rule).not.toHaveProperty('endDate')
})

test('the editor opens at what was saved, and at usual values where there is nothing', () => {
  // The start date of year 1 counts as none and falls back to today, so today has to be fixed.
  vi.setSystemTime('2026-05-04T10:00:00')
  expect(formOfRule({ ...newRule(), startDate: '0001-01-01', endDate: '0001-01-01 08:00' })).toMatchObject({
    ...{ sendHour: 9, sendMinute: 0, day: 0, hour: 8, startDate: '2026-05-04', endDate: '' },
  })
  // 29 hours split into 1 day and 5 hours. Hour 0 stays, as the minute is set. '40' and '13_1' are
  // no days of a year and drop out, and March sorts before December.
  const saved = { ...newRule(), sendMinute: 30, duration: 29, skipSundays: true, startDate: '2026-01-01' }
  expect(formOfRule(ruleOfRecord({ ...saved, cycleType: 4, cycle: '12_1|3_15|40|13_1' }))).toMatchObject({
    ...{ sendHour: 0, sendMinute: 30, day: 1, hour: 5, skipRules: [2], startDate: '2026-01-01' },
    days: { 4: ['3_15', '12_1'] },
  })
  expect(sortDays(2, ['7', '1', '9'])).toEqual(['1', '7'])
  vi.useRealTimers()
})
