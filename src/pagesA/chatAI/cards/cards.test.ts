/*
 * Checks the words on the chat's cards without opening a page: titles, parameter rows, plans and
 * the outcome of several calls. Items are built with keys that begin with `operation_` or
 * `arguments_`, because the functions pick their items by these beginnings.
 */
import { expect, test } from 'vitest'
import { approvalCardTitle, approvalOperationLabel, approvalParameterRows } from './operations'
import { precheckText, structureText } from './plan'
import { overallStatus } from './results'

// A title is found regardless of case and the `MCP_` before it, and unknown words stand as they
// are. An empty title gives way to the operations, and these to a general word.
test.each([
  ['MCP_Task_Create', undefined, '创建任务'],
  ['发布周报', undefined, '发布周报'],
  ['', [{ key: 'operation_1', value: 'note_create（1 项）' }], '创建便签'],
  ['', [], '业务操作'],
])('a card titled %j', (title, items, expected) => {
  expect(approvalCardTitle(title, items)).toBe(expected)
})
// The count in brackets is dropped before the lookup, so the two forms of `task_create` become one
// name.
test.each([
  [['mcp_note_create'], 'mcp_note_create'],
  [['task_create（1 项）', 'note_create', 'task_create'], '创建任务、创建便签'],
])('a card for %j names all that is going to be done', (operations, expected) => {
  const items = operations.map((value, at) => ({ key: `operation_${at}`, value }))
  expect(approvalOperationLabel(items)).toBe(expected)
})

/**
 * Writes each set as one line, its label first. A single set has no label, which is why its
 * expected line begins with a space.
 */
const rowsOf = (...sets: unknown[]) =>
  approvalParameterRows(sets.map((value, at) => ({ key: `arguments_${at}`, value }))).map(({ label, rows }) =>
    [label, ...rows.map((row) => `${row.label}=${row.value}`)].join(' '),
  )
test('people read what is going to change, and no keys of the service', () => {
  // `clientMutationId` is hidden and the empty `remark` gives no row. `copyTo` has no label of its
  // own, so one is made from its key, and its object is only said to be filled in.
  const args = {
    name: '核对',
    content: '<p>第一行</p>&nbsp;<b>第二行</b>',
    checkItems: [{ name: '甲' }, '乙', {}],
    assigneeVirtualIds: ['e1'],
    score: 5,
    dueAt: '2026-05-01 18:00',
    clientMutationId: 'x',
    copyTo: { a: 1 },
    remark: '',
  }
  expect(rowsOf(JSON.stringify(args))).toEqual([
    ' 任务名称=核对 内容=第一行 第二行 检查项=甲、乙 负责人=已指定负责人 贡献点=5 点 截止时间=2026-05-01 18:00 Copy To=已填写',
  ])
  // An empty list of people leaves its set without rows, while a text that can't be parsed gets a
  // general line.
  expect(rowsOf('{"assigneeVirtualIds":[]}', '无法解析')).toEqual(['第1项', '第2项 说明=操作参数已准备'])
})

test('a plan says what is wrong with it and how its levels rise', () => {
  const part = { partId: 'p', type: 'plan_card', entityType: 'standard' }
  expect(precheckText({ ...part, precheck: { conflictCount: 2, invalidCount: 1 } })).toBe(
    '2 条行为标准与现有内容重名；1 条行为标准需要补充或调整，需在电脑端调整后才能创建',
  )
  expect(precheckText(part)).toBe('')
  // The second level is empty: its number comes from its place, and its rules and points read as
  // 0.
  const levels = [{ level: 1, rules: [1, 2, 3], rewardScore: 10 }, {}]
  expect(structureText({ levels }, 'achievement')).toBe('Lv.1（3 条规则，奖 10 点） → Lv.2（0 条规则，奖 0 点）')
  expect(structureText({ levels: [{ name: '新手', minValue: 0 }, { minValue: 100 }] })).toBe(
    '新手（0） → 未命名（100）',
  )
  expect(structureText({ rules: [{}] })).toBe('规则：未指定指标 ≥ 0')
})

test.each([
  [['success', 'failed_final'], 'confirmed', '执行失败'],
  [['success', 'failed_retryable'], '', '部分待重试'],
  [['success', 'skipped_cancelled'], '', '部分成功'],
  [['success'], 'cancelled', '已取消'],
  [['success', 'success'], '', '全部成功'],
  [[], 'confirmed', '结果待核实'],
  [[], 'executing', '结果待核实'],
])('calls that ended as %j, of a proposal %j', (outcomes, status, expected) => {
  // A final failure outweighs both the success beside it and the proposal's own status, which
  // decides when there are no calls.
  const results = outcomes.map((one) => ({ status: one }))
  expect(overallStatus({ partId: 'r', type: 'operation_result', status, results })[0]).toBe(expected)
})
