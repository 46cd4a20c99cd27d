/*
 * Checks when useListTabs loads its lists, with loaders that note their tab's name in `asked`. One
 * test walks through a change of tabs, a renewal, switches of the tab in sight and a restart, so
 * each step builds on the state the last one left.
 */
import { expect, test } from 'vitest'
import { nextTick, ref } from 'vue'
import { useListTabs } from './listTabs'

test('a list is loaded again with a change, and whenever it comes into sight; a tab that comes or goes moves no other', async () => {
  const asked: string[] = []
  const names = ref(['waiting', 'running'])
  const tabs = useListTabs(
    () =>
      names.value.map((name) => ({
        name,
        title: name,
        load: async () => {
          asked.push(name)
          return { statusCode: 100, msg: '', data: null, rows: [{ id: name }], total: 1 }
        },
      })),
    'running',
  )
  for (const { list } of tabs.tabs.value) await list?.reload()
  const first = tabs.tabs.value.at(-1)?.list

  names.value = ['waiting', 'risky', 'running']
  expect(tabs.current.value).toBe('running')
  expect(tabs.tabs.value.at(-1)?.list).toBe(first)

  asked.length = 0
  tabs.renew()
  expect(asked).toEqual(['running'])
  tabs.current.value = 'waiting'
  // The watcher on `current` runs after the assignment, not during it, so without this wait the
  // load would not be noted yet.
  await nextTick()
  tabs.current.value = 'running'
  await nextTick()
  expect(asked).toEqual(['running', 'waiting', 'running'])

  // Another question: rows that don't answer it go, also where they are seen later, and whatever has changed meanwhile.
  const other = tabs.tabs.value[0]?.list
  tabs.restart()
  expect(first?.rows.value).toEqual([])
  // restart marked both lists but emptied only the one in sight. This renewal reaches that same
  // list, so 'waiting' keeps its old row until its tab is opened.
  tabs.renew()
  expect(other?.rows.value).toEqual([{ id: 'waiting' }])
  tabs.current.value = 'waiting'
  await nextTick()
  expect(other?.rows.value).toEqual([])
})
