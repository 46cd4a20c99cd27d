/*
 * Drives `useItemRows` against a stored list in memory, whose saves end only when the test lets
 * them.
 */
import { expect, test, vi } from 'vitest'
import { ItemEdit } from '@/api/checkItem'
import { useItemRows } from './checkItemRows'
import { EditType } from './checkItems'

vi.mock('@/common/leaving', () => ({ askBeforeLeaving: () => {} }))

test('new items keep their places while others are still being saved', async () => {
  let stored = ['A', 'B']
  const ends: (() => void)[] = []
  const items = () => stored.map((name) => ({ id: name, name }))
  const { rows, show, add, leave } = useItemRows(() => ({
    editType: EditType.direct,
    bizId: 'task-1',
    // The list is shown again before the save is reported, while the sent row is still open.
    async save(change) {
      await new Promise<void>((done) => ends.push(done))
      if (change.type === ItemEdit.add) stored.splice(change.displayOrder ?? 0, 0, ...change.name)
      show(items())
      return true
    },
  }))
  const names = () => rows.value.map(({ name, draft }) => draft ?? name).join('')
  function type(at: number, name: string) {
    add(at)
    rows.value[at]!.draft = name
    leave(rows.value[at]!, true)
  }
  const saved = async () => {
    // Never more than one save is pending, as sends run in turn.
    await vi.waitFor(() => expect(ends).toHaveLength(1))
    ends.pop()!()
  }
  show(items())
  type(1, '1')
  type(2, '2')
  type(1, '3') // above both
  expect(names()).toBe('A312B')
  stored = [...stored, 'C'] // a colleague's
  // The saves go out as '1', '2', '3' with display orders 1, 2 and 1, because only rows with an id
  // count.
  for (const _ of '123') await saved()
  await vi.waitFor(() => expect(rows.value.every(({ draft }) => draft === undefined)).toBe(true))
  expect(names()).toBe('A312BC')
  expect(stored.join('')).toBe('A312BC')
})
