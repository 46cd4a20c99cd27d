/*
 * Checks the way from raw department records to the rows and choices of a picker: records become
 * nodes, the selection functions mark those nodes in place, and the collecting and listing
 * functions read them. Results are mostly compared as ids joined in walking order, a parent before
 * its children, so one short text shows which nodes are there and in what order. As marks stay on
 * the nodes, each case of the selection table builds a forest of its own.
 */
import { expect, test } from 'vitest'
import { type DepartmentNode, normalizeDepartmentChildren, normalizeDepartmentForest } from './forest'
import { buildSearchState, buildVisibleDepartmentList, createExpandedIdMap } from './rows'
import {
  applySelectionState,
  collectSelectedDepartments,
  resolveSelectedDepartmentIds,
  toggleDepartmentSelection,
} from './selection'

const company = {
  id: 1,
  name: '公司',
  children: [
    {
      id: 'dev',
      name: '研发',
      children: [
        { id: 'web', name: 'Web 组' },
        { id: 'test', title: '测试组' },
        { id: 'p1', name: '张伟', type: 1, headImg: 'p1.png' },
      ],
    },
    { id: 'sales', name: '销售' },
  ],
}
const walk = (nodes: DepartmentNode[]): DepartmentNode[] => nodes.flatMap((one) => [one, ...walk(one.children)])
const ids = (nodes: { id: string }[]) => nodes.map((one) => one.id).join(' ')

test('reads any hierarchy, without people unless they are wanted', () => {
  // What isn't an object, such as the text and null here, is dropped; `p1` is left out as an
  // employee.
  const forest = normalizeDepartmentForest([company, 'text', null])
  expect(ids(walk(forest))).toBe('1 dev web test sales')
  expect(walk(forest)[3]).toMatchObject({
    name: '测试组',
    parentIds: ['1', 'dev'],
    fullName: '公司 / 研发 / 测试组',
    level: 2,
    raw: company.children[0]!.children![1],
  })
  // A single record is treated as a list of one. With people kept, `p1` is the fifth node in
  // walking order.
  const person = walk(normalizeDepartmentForest(company, { filterEmployee: false }))[4]
  expect(person).toMatchObject({ id: 'p1', type: 1, isDepartment: false, img: 'p1.png' })
  expect(normalizeDepartmentForest(undefined)).toEqual([])
})

// As a type, only the number 1 marks an employee, not the text '1', and `isDepartment: true`
// outweighs it.
test.each([
  [{ type: '1' }, 0],
  [{ type: 1, isDepartment: true }, 0],
  [{ isDepartment: false }, 1],
  [{ isEmployee: true }, 1],
])('%o is of type %i', (record, type) => {
  expect(normalizeDepartmentForest({ id: 'a', ...record }, { filterEmployee: false })[0]?.type).toBe(type)
})

test('nameless records: a root stays without a path, what lies below goes', () => {
  // `{}` has neither id nor name and goes; the second child stays for its id, the third for its
  // name. The placeholder name is kept out of paths, so the path of '仓库' has one part.
  const [root] = normalizeDepartmentForest({ children: [{}, { value: 7, name: ' ' }, { name: '仓库' }] })
  expect(root).toMatchObject({ id: 'virtual-root', name: '未命名部门', fullName: '' })
  expect(root?.children.map((one) => [one.id, one.name, one.fullName])).toEqual([
    ['7', '未命名部门', ''],
    ['virtual-root', '仓库', '仓库'],
  ])
})

test('a single root gives way to its children, two roots stay', () => {
  // Paths and levels are worked out anew for the whole tree, so '公司' vanishes from them.
  const [dev] = normalizeDepartmentForest(company, { flattenRoot: true })
  expect(dev).toMatchObject({ id: 'dev', parentId: '', parentIds: [], fullName: '研发', level: 0 })
  expect(dev?.children[0]).toMatchObject({ parentIds: ['dev'], fullName: '研发 / Web 组', level: 1 })
  expect(ids(normalizeDepartmentForest([company, { id: 2 }], { flattenRoot: true }))).toBe('1 2')
})

test('children that come later continue the path', () => {
  const [folder] = normalizeDepartmentForest({ id: 'a', name: '资料', hasChild: true })
  expect(folder).toMatchObject({ hasChild: true, childrenLoaded: false })
  expect(normalizeDepartmentChildren([{ id: 'b', name: '合同' }], folder!)[0]).toMatchObject({
    fullName: '资料 / 合同',
    level: 1,
    childrenLoaded: true,
  })
})

test('ids are taken from the items where there are none', () => {
  expect(resolveSelectedDepartmentIds([1, ' b ', ''], [{ id: 'c' }])).toEqual(['1', 'b'])
  // 0 is an id; as a single value, only null, undefined and empty text count as not given.
  expect(resolveSelectedDepartmentIds(0)).toEqual(['0'])
  expect(resolveSelectedDepartmentIds([], [{ id: '', value: 5 }, { id: 'c' }])).toEqual(['5', 'c'])
  expect(resolveSelectedDepartmentIds('', { value: 5 })).toEqual(['5'])
})

const MODES = {
  single: [false, {}],
  several: [true, {}],
  strict: [true, { strictMultiple: true }],
  exact: [true, { strictMultiple: true, exact: true }],
} as const
// With dev given and a tap on web, dev first passes its check down to web and test; the tap clears
// web, which leaves test checked and dev and the root partly so. With web and test given, sales
// completes the root, which then stands for everything.
test.each<[keyof typeof MODES, given: string[], taps: string, chosen: string, partly: string]>([
  ['single', ['sales', 'dev'], '', 'sales', ''],
  ['single', ['sales'], 'dev dev', 'dev', ''],
  ['single', [], '', '', ''],
  ['several', [], 'web', 'web', '1 dev'],
  ['several', ['web'], 'dev', 'dev', '1'],
  ['several', ['web'], 'dev dev', '', ''],
  ['several', ['dev'], 'web', 'test', '1 dev'],
  ['several', ['web', 'test'], 'sales', '1', ''],
  ['strict', [], 'dev', 'dev', ''],
  ['strict', ['dev'], '', 'dev web test', ''],
  ['strict', ['dev'], 'dev', 'web test', ''],
  ['exact', ['dev'], 'web', 'dev web', ''],
])('%s choice of %j, then taps on "%s"', (mode, given, taps, chosen, partly) => {
  const [multiple, options] = MODES[mode]
  const forest = normalizeDepartmentForest(company)
  applySelectionState(forest, given, multiple, options)
  // An empty `taps` splits into one empty id, on which the toggle does nothing.
  for (const id of taps.split(' ')) toggleDepartmentSelection(forest, id, multiple, options)
  expect(ids(collectSelectedDepartments(forest, multiple, options))).toBe(chosen)
  expect(ids(walk(forest).filter((one) => one.indeterminate))).toBe(partly)
})

test('rows: the top and the way to what is chosen are open; a search shows the way to what it finds', () => {
  const forest = normalizeDepartmentForest(company)
  const rows = (chosen: string, keyword: string) =>
    ids(buildVisibleDepartmentList(forest, createExpandedIdMap(forest, chosen), buildSearchState(forest, keyword)))
  expect(rows('', '  ')).toBe('1 dev sales')
  expect(rows('test', '')).toBe('1 dev web test sales')
  expect(rows('', ' WEB ')).toBe('1 dev web')
  // During a search, the search alone decides what is open: nothing below '研发' matches, so it
  // stays shut although the chosen test would open it.
  expect(rows('test', '研发')).toBe('1 dev')
  expect(rows('', '财务')).toBe('')
})
