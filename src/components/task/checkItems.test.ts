import { expect, test } from 'vitest'
import { ItemEdit } from '@/api/checkItem'
import { fakeService, freshApp } from '../../../tests/service'
import { addedOnce, addLines, newCheckItem } from './checkItems'

const names = (before: string[], lines: string[]) =>
  addLines(
    before.map((name) => newCheckItem(name)),
    lines,
  ).map((item) => item.name)

test('a batch fills empty items first, adds nothing twice and leaves no empty item', () => {
  expect(names(['B', ' ', ''], ['A', 'A', 'B'])).toEqual(['B', 'A'])
  expect(names(['', 'B '], ['A', 'B', 'C'])).toEqual(['A', 'B ', 'C'])
})

test.each([
  ['订场地', ['订场地'], true],
  ['R&D 评审', ['R&amp;D评审'], true],
  ['订场地', [], false],
  ['订场地', ['一位同事加的'], undefined],
  ['订场地', undefined, undefined],
])('whether %j has arrived, when the record has %j as well by now: %s', async (name, others, isDone) => {
  await freshApp()
  const before = [{ id: 'item-1', name: '订场地' }]
  const checkItems = [...before, ...(others ?? []).map((name, at) => ({ id: `new-${at}`, name }))]
  fakeService({ '/task/taskInfo/detail': { statusCode: others ? 100 : 102, msg: '系统繁忙', data: { checkItems } } })
  const once = addedOnce(1, 'task-1', { type: ItemEdit.add, name: [name] }, before)
  expect(await once?.isDone?.()).toBe(isDone)
})
