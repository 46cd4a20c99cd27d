/*
 * Checks that a tree of departments is flattened parent first, with depths counted from 0, and
 * that rows made from records with gaps still show a dash or a zero where a value is missing.
 */
import { expect, test } from 'vitest'
import { flattenDepartmentRows, memberRow, targetRow } from './statistics'

/**
 * Calls named, which is declared below; that works because department first runs inside a test.
 */
const department = (name: string, ...children: ReturnType<typeof named>[]) => ({ ...named(name), children })
const named = (name: string) => ({ id: name, name })

test('departments stand in the order of their tree, each as deep as it is', () => {
  const rows = flattenDepartmentRows([department('研发中心', department('前端组', named('小程序')), named('后端组'))])
  expect(rows.map(({ title, depth }) => [title, depth])).toEqual([
    ['研发中心', 0],
    ['前端组', 1],
    ['小程序', 2],
    ['后端组', 1],
  ])
})

test.each([
  [
    memberRow({ id: '1', name: '张伟', lastUpdateProgressTime: '2026-05-04T09:08:07' }),
    ['张伟', 0, 0, '2026-05-04 09:08'],
  ],
  [memberRow({ id: '1', member: { name: '赵敏' }, createdCount: 2 }), ['赵敏', 2, 0, '-']],
  [targetRow({ id: '1', name: '新签客户', progress: 45.678, taskCount: 3 }), ['新签客户', '-', '45.68%', 3]],
  [targetRow({ id: '1' }), ['-', '-', '0.00%', 0]],
])('a row with gaps reads whole: %#', ({ title, cells }, shown) => {
  expect([title, ...cells.map(([, value]) => value)]).toEqual(shown)
})
