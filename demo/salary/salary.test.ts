/*
 * Checks the payroll from the single formula up to the requests of the app. The first tests call
 * `evaluate`, `linesOf` and `totalsOf` directly with small made-up items. The later ones send
 * requests as a named person and compare the answers and the stored batches and schemes. Most of
 * these start from `appealed`, which looks up an employee's open appeal and returns helpers bound
 * to it. They lean on the sample data, its ids and its order, so changing a sample can break a
 * test here.
 */
import { expect, test } from 'vitest'
import type { Appeal, Payslip, ProcessingResult, SalaryItem } from '../../src/api/salary'
import { answerTo } from '../areas'
import { idOf } from '../company'
import { company } from '../played'
import { getWorld } from '../world'
import type { StoredAppeal } from './appeals'
import { batches } from './batches'
import { evaluate, FormulaError } from './formula'
import { linesOf, totalsOf } from './pay'
import { keepsPay } from './rights'
import { schemes } from './schemes'

const values: Record<string, number> = { Basic: 8000, 'attendance.leaveHours': 4 }
/**
 * Unknown names are 0 here, so these cases test the reading of formulas and not the lookup of
 * items.
 */
const read = (name: string) => values[name] ?? 0

// The cases fix the precedence, the order from left to right (10 - 4 - 3 is 3, not 9), and both
// ways to write a name: 8000 * 0.1 + 4 is 804.
test.each([
  ['1 + 2 * 3 - 4 / 2', 5],
  ['(1 + 2) * -3', -9],
  ['10 - 4 - 3', 3],
  ['{Basic}*0.1 + attendance.leaveHours', 804],
  ['{ attendance.leaveHours } / .5', 8],
])('%s is %d', (formula, result) => expect(evaluate(formula, read)).toBeCloseTo(result))

// The message quotes up to ten characters from where reading stopped, hence `process.ex`. An empty
// formula has no tokens and counts as incomplete.
test.each([
  ['1 +', '公式不完整'],
  ['(1 + 2', '缺少右括号'],
  ['2 {Basic}', '“Basic”的位置不正确'],
  ['* 2', '“*”的位置不正确'],
  ['8 / (2 - 2)', '除数为 0'],
  ['process.exit()', '无法识别“process.ex”'],
  ['', '公式不完整'],
])('%s says why it comes to nothing', (formula, why) =>
  expect(() => evaluate(formula, read)).toThrow(new FormulaError(why)),
)

/**
 * A fixed earning that counts in the totals, unless `more` says otherwise.
 */
const item = (code: string, more: Partial<SalaryItem>): SalaryItem => ({
  id: code,
  code,
  name: code,
  groupType: 1,
  itemType: 1,
  isDeduction: false,
  sort: 0,
  visibleToEmployee: true,
  includeInTotal: true,
  ...more,
})
const attendance = { shouldDays: 21, actualDays: 20, leaveHours: 8, extraHours: 3 }

test('pay follows the items in any order; what is typed holds over a formula, and what is missing counts as nothing', () => {
  // `Tax` comes before the items it needs and writes `basic` in lower case, so both the order and
  // the case are put to the test.
  const items = [
    item('Tax', { itemType: 2, formula: '({basic} + {Bonus}) / 3', groupType: 2, isDeduction: true }),
    item('Basic', { defaultAmount: 1000 }),
    item('Bonus', { itemType: 3 }),
    item('Hours', { itemType: 4, attendanceField: 'extraHours', includeInTotal: false }),
  ]
  const untyped = linesOf(items, { typed: {}, attendance })
  // `Tax` is (1000 + 0) / 3, as the untyped `Bonus` counts as nothing. `Hours` has an amount but
  // stays out of the totals.
  expect(untyped.map(({ amount }) => amount)).toEqual([333.33, 1000, undefined, 3])
  expect(totalsOf(untyped)).toEqual({ totalEarnings: 1000, totalDeduction: 333.33, totalActual: 666.67 })
  const typed = linesOf(items, { typed: { Bonus: 500, Tax: 100 }, attendance })
  // The typed 100 replaces the formula, which would have given 500, and the earnings are 1000 +
  // 500.
  expect(totalsOf(typed)).toEqual({ totalEarnings: 1500, totalDeduction: 100, totalActual: 1400 })
})

test('items that need each other, or one that is not there, are told by name', () => {
  // `A` needs `B`, which needs `A` again.
  const circle = [item('A', { itemType: 2, formula: '{B}' }), item('B', { itemType: 2, formula: '{A} + 1' })]
  expect(() => linesOf(circle, { typed: {}, attendance })).toThrow('循环引用')
  const lost = [item('A', { itemType: 2, formula: '{Gone}' })]
  expect(() => linesOf(lost, { typed: {}, attendance })).toThrow('没有工资项“Gone”')
})

test('nobody is paid twice in a month; what is in use stays, and what is disabled is no default', () => {
  const world = getWorld('payroll')
  const me = world.people.find(({ id }) => id === idOf('薛宝珍'))!
  const ask = <T>(path: string, data: object) =>
    answerTo(`/salary/${path}`, data as never, { world, me, token: '', files: [], origin: '' }) as { msg: string } & T
  const first = batches(world).find(({ id }) => id === 'batch-draft')!
  // The sample draft has no records yet. Without this step it would hold nobody, and the second
  // batch could pay the same people.
  ask('batch/generate', { batchId: first.id })
  // Has the same scope as scheme-2. Neither is closer than the other, so only the check within the
  // month keeps people from being paid by both.
  const scheme = {
    ...structuredClone(schemes(world).find(({ id }) => id === 'scheme-2')!),
    id: 'other',
    name: '另一方案',
  }
  schemes(world).push(scheme)
  const { year, month } = first
  ask('batch/create', { year: String(year), month: String(month), schemeId: scheme.id })
  // The new batch is expected at the front, as the latest come first.
  const [second] = batches(world)
  const { successCount, unmatchedList } = ask<{ data: ProcessingResult }>('batch/generate', {
    batchId: second!.id,
  }).data
  expect(successCount).toBe(0)
  expect(unmatchedList).toContainEqual(expect.objectContaining({ reason: '本月已在“研发绩效薪酬”的批次中' }))

  // Scheme-3 is used by `batch-approved`, which hasn't been paid yet.
  expect(ask('scheme/delete', { id: 'scheme-3' }).msg).toBe('有未完成的批次正在使用该方案')
  const { id } = schemes(world).find(({ isDefault }) => isDefault)!
  ask('scheme/copy', { id })
  const copy = schemes(world)[0]!
  // The copy is disabled, so it is refused as default, and the count below shows that the old
  // default has kept its place.
  expect(ask('scheme/setStatus', { id: copy.id, isDefault: 'true' }).msg).toContain('已停用')
  expect(schemes(world).filter(({ isDefault }) => isDefault)).toHaveLength(1)
})

const [KEEPER, EMPLOYEE] = ['薛宝珍', '萧然'] as const
/** An employee's payslip, with an open appeal. */
function appealed() {
  const { ask: call, told, world } = company()
  const ask = <T = null>(name: string, path: string, data: object = {}) => call<T>(name, `/salary/${path}`, data)
  const { recordId, id } = ask<null>(KEEPER, 'appeal/list', { keyword: EMPLOYEE }).rows[0] as unknown as StoredAppeal
  // Asks anew on each call, so a test sees the payslip as it is after the last step.
  const slip = () => ask<Payslip>(EMPLOYEE, 'slip/get', { recordId }).data
  const correct = () =>
    ask(KEEPER, 'batch/editRecord', { recordId, itemCode: 'Meal', amount: 500, remark: '补两天' }).msg
  function answer(id: string, resultStatus: number) {
    // The status is read just before answering, because `appeal/handle` wants to be told the one
    // the answer is based on.
    const { oldStatus } = ask<Appeal>(KEEPER, 'appeal/get', { id }).data
    return ask(KEEPER, 'appeal/handle', { id, resultStatus, reply: '已核对', oldStatus }).msg
  }
  return { ask, told, world, id, recordId, slip, correct, answer }
}

test('a payslip is corrected before and after its appeal is accepted, and is then confirmed anew', () => {
  const { ask, told, id, recordId, slip, correct, answer } = appealed()
  ask(EMPLOYEE, 'slip/confirm', { recordId })
  // The array is evaluated from left to right, so the status is read before the correction. The
  // correction then sets the payslip back to 待确认.
  expect([slip().confirmStatusStr, correct()]).toEqual(['已确认', '金额已调整'])
  expect(slip()).toMatchObject({
    confirmStatusStr: '待确认',
    items: expect.arrayContaining([expect.objectContaining({ code: 'Meal', amount: 500 })]),
  })
  expect(told(EMPLOYEE)[0]).toMatch(/工资条已更正，请重新确认$/)
  // An accepted appeal still allows corrections; `mayCorrect` leaves out only rejected ones.
  expect([answer(id, 3), correct()]).toEqual(['申诉已处理', '金额已调整'])
})

test('a warning is confirmed once', () => {
  const { ask, world } = appealed()
  // The second record is the one whose `Basic` the samples triple, so it has a change to be
  // confirmed.
  const recordId = batches(world).find(({ id }) => id === 'batch-rejected')!.records[1]!.id
  const confirm = () => ask(KEEPER, 'batch/confirmWarning', { recordId }).msg
  expect([confirm(), confirm()]).toEqual(['告警已复核', '该告警已复核'])
})

test('the archive waits for open appeals, ends corrections, and says what nobody has confirmed', () => {
  const { ask, world, id, recordId, slip, correct, answer } = appealed()
  const batch = batches(world).find(({ records }) => records.some((one) => one.id === recordId))!
  const archive = () => ask(KEEPER, 'batch/archive', { batchId: batch.id }).msg
  expect(archive()).toBe('还有 2 个申诉未处理，请先在“申诉处理”中答复')
  // Both open appeals of this batch are rejected. That clears the way for the archive and also
  // ends the right to correct, even before the batch is archived.
  for (const one of ['appeal-open', id]) answer(one, 4)
  expect([correct(), archive()]).toEqual(['该批次已发放，不能调整', '批次已归档'])
  // Archiving turns a payslip nobody has confirmed from 待确认 into 未确认.
  expect([slip().confirmStatusStr, correct()]).toEqual(['未确认', '该批次已归档，不能调整'])
})

test('who keeps the pay alone answers his own appeal', () => {
  const { ask, world } = appealed()
  const [slip] = ask<null>(KEEPER, 'slip/list').rows
  ask(KEEPER, 'appeal/submit', { recordId: slip!.id, content: '请核对' })
  const own = () => ask<null>(KEEPER, 'appeal/list', { keyword: KEEPER }).rows
  // While others can answer it, the keeper's own appeal isn't even listed.
  expect(own()).toEqual([])
  // Takes out everybody else who keeps the pay, so that the exception in `decides` applies.
  for (const one of world.people) if (one.name !== KEEPER && keepsPay(world, one)) one.status = -1
  const { id } = own()[0]!
  expect(ask(KEEPER, 'appeal/handle', { id, resultStatus: 3, reply: '无误', oldStatus: 1 }).msg).toBe('申诉已处理')
})

test('a copy of the scheme for everybody is edited without becoming the default, which stays', () => {
  const { ask, world } = appealed()
  // The first sample, which covers everybody and is the default; the copy then takes its place at
  // the front.
  const [known] = schemes(world)
  ask(KEEPER, 'scheme/copy', { id: known!.id })
  const [copy] = schemes(world)
  const edit = ({ id, version }: typeof copy & object) =>
    ask(KEEPER, 'scheme/edit', { ...known, id, version, isDefault: false }).msg
  // Both edits send the same fields with `isDefault` off. The copy may be saved so, but the
  // present default may not give up its place.
  expect([edit(copy!), edit(known!)]).toEqual(['方案已保存', '全员方案必须设为默认方案'])
  expect(schemes(world).filter(({ isDefault }) => isDefault)).toEqual([known])
})

test('a generation that fails for everybody says so', () => {
  const { ask, world } = appealed()
  const batch = batches(world).find(({ id }) => id === 'batch-draft')!
  const scheme = schemes(world).find(({ id }) => id === batch.schemeId)!
  // `generate` takes the items from the scheme, not from the batch, so the fault has to be put
  // there to reach every record.
  scheme.items = [item('Lost', { itemType: 2, formula: '{Gone}' })]
  const { statusCode, msg, data } = ask<ProcessingResult>(KEEPER, 'batch/generate', { batchId: batch.id })
  expect([statusCode, msg, data.successCount]).toEqual([100, '没有生成任何工资记录，请查看原因', 0])
})
