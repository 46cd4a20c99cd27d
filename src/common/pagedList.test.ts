/*
 * Checks which pages `usePagedList` asks for and which rows it shows, above all when answers come
 * late, overlap, fall short or fail. `setUp` records requests as they are sent and gives the test
 * a function to answer each with, so the test decides the order of the answers. The tests about
 * unequal pages and about a list in `data` bring load functions of their own, which answer at
 * once. No component surrounds the lists, so they belong to no page.
 */
import { expect, test } from 'vitest'
import { watch } from 'vue'
import { byPage, type Envelope, type PageWanted } from '@/service/request'
import { usePagedList } from './pagedList'

type Answer = Partial<Envelope<null, { id: string }>>
/**
 * `to` itself is left out: `numbered(2, 4)` gives the ids '2' and '3'.
 */
const numbered = (from: number, to: number) =>
  Array.from({ length: to - from }, (_, index) => ({ id: String(from + index) }))

/** A list of pages of 2 whose answers the test gives, in any order. */
function setUp() {
  // The requests in the order of sending. The list calls its load function before it waits for
  // anything, so `asked[0]` exists right after `list.more()`, without an await.
  const asked: (PageWanted & { last?: string; give: (answer: Answer) => Promise<void> })[] = []
  const list = usePagedList<{ id: string }>(
    (wanted, last) =>
      new Promise((done) => {
        // The timer fires after the pending promise callbacks. Once `give` is done, the list has
        // therefore taken in the answer and sent any request that follows from it.
        const give = async (answer: Answer) => {
          done({ statusCode: 100, msg: '', data: null, rows: [], total: 5, ...answer })
          await new Promise((later) => setTimeout(later))
        }
        asked.push({ ...wanted, last: last?.id, give })
      }),
    2,
  )
  // Joins the ids without a separator, which stays readable only while each has a single digit.
  const shown = () => list.rows.value.map(({ id }) => id).join('')
  return { list, asked, shown }
}

test('the answer to the newest question stands, whichever comes last', async () => {
  const { list, asked, shown } = setUp()
  list.reload()
  // Unlike `refresh`, `reload` doesn't wait for a load under way: now two requests are open, and
  // the first has lost its turn.
  list.reload()
  await asked[1]!.give({ rows: numbered(2, 4) })
  await asked[0]!.give({ rows: numbered(0, 2) })
  expect(shown()).toBe('23')
})

test('a row that has moved to the next page is not shown twice', async () => {
  const { list, asked, shown } = setUp()
  list.more()
  await asked[0]!.give({ rows: numbered(0, 2) })
  list.more()
  await asked[1]!.give({ rows: numbered(1, 3) })
  expect(shown()).toBe('012')
  list.more()
  // The offset is a place in the service's list, so it counts the 4 rows received, not the 3
  // shown.
  expect(asked[2]).toMatchObject({ offset: 4 })
})

test('changes during a load bring up to date what is shown, once and without losing the place', async () => {
  const { list, asked, shown } = setUp()
  list.more()
  await asked[0]!.give({ rows: numbered(0, 2) })
  list.more()
  list.refresh()
  list.refresh()
  // While the second page is loading, both refreshes only leave a mark. A single request for all 4
  // rows follows its answer.
  expect(asked).toHaveLength(2)
  await asked[1]!.give({ rows: numbered(2, 4) })
  expect(asked[2]).toMatchObject({ offset: 0, limit: 4 })

  await asked[2]!.give({ rows: numbered(5, 7) }) // the service gives no more than 2 at once
  // The first part of the refresh isn't shown by itself. The old rows stay until all 4 have come,
  // or the user would lose the place.
  expect([shown(), asked.length]).toEqual(['0123', 4])
  expect(asked[3]).toMatchObject({ offset: 2, limit: 2 })
  await asked[3]!.give({ rows: numbered(7, 9) })
  expect(shown()).toBe('5678')
})

test('what comes in smaller parts than asked for goes on page by page, from the newest row', async () => {
  const { list, asked, shown } = setUp()
  for (const from of [0, 2, 4]) {
    list.more()
    await asked.at(-1)!.give({ rows: numbered(from, from + 2), total: 9 })
  }
  list.refresh()
  expect(asked[3]).toMatchObject({ offset: 0, limit: 6, last: undefined })
  await asked[3]!.give({ rows: numbered(1, 4), total: 9 })
  // Three rows came instead of 6. The list goes on at 2, the last full page of 2 within them, so
  // row '3' comes again and must be dropped.
  expect(asked[4]).toMatchObject({ offset: 2, limit: 2, last: '3' })
  await asked[4]!.give({ rows: numbered(3, 5), total: 9 })
  expect(asked[5]).toMatchObject({ offset: 4, limit: 2, last: '4' })
  await asked[5]!.give({ rows: numbered(5, 7), total: 9 })
  expect(shown()).toBe('123456')
})

test('a list that was scrolled far comes back in parts as large as the service gives', async () => {
  const { list, asked, shown } = setUp()
  for (const from of [0, 2, 4, 6]) {
    list.more()
    await asked.at(-1)!.give({ rows: numbered(from, from + 2), total: 9 })
  }
  list.refresh()
  // Five of the 8 rows come. The largest multiple of the page size within 5 is 4, so the rest is
  // asked for in parts of 4, and row '5' comes twice.
  await asked[4]!.give({ rows: numbered(1, 6), total: 9 })
  expect(asked[5]).toMatchObject({ offset: 4, limit: 4 }) // the second part of 4
  await asked[5]!.give({ rows: numbered(5, 9), total: 9 })
  expect([shown(), asked.length]).toEqual(['12345678', 6])
  // The larger parts serve the refresh only: further pages have 2 rows again.
  list.more()
  expect(asked[6]).toMatchObject({ offset: 8, limit: 2 })
})

test('a list that was shown to its end stays whole, however often the user comes back', async () => {
  const { list, asked, shown } = setUp()
  for (const from of [0, 2]) {
    list.more()
    await asked.at(-1)!.give({ rows: numbered(from, Math.min(from + 2, 3)), total: 3 })
  }
  // The second round would fail if the first refresh had remembered a shorter reach than the 3
  // rows shown.
  for (let returns = 0; returns < 2; returns++) {
    list.refresh()
    const { limit, give } = asked.at(-1)!
    await give({ rows: numbered(0, Math.min(limit, 3)), total: 3 })
    expect([shown(), list.status.value]).toEqual(['012', 'nomore'])
  }
})

test('only the total, or a page without anything new, ends a list', async () => {
  const { list, asked, shown } = setUp()
  const next = async (rows: { id: string }[]) => {
    list.more()
    await asked.at(-1)!.give({ rows })
    return [shown(), list.status.value]
  }
  expect(await next(numbered(0, 1))).toEqual(['0', 'loadmore']) // others were left out, or are in a group
  expect(await next(numbered(2, 4))).toEqual(['023', 'loadmore'])
  // This page is short too, but only 4 rows of the total of 5 are shown, so the list may go on
  // until a page brings nothing.
  expect(await next(numbered(4, 5))).toEqual(['0234', 'loadmore'])
  expect(await next([])).toEqual(['0234', 'nomore'])

  list.restart()
  await asked.at(-1)!.give({ rows: numbered(0, 2) })
  expect(await next(numbered(2, 4))).toEqual(['0123', 'loadmore'])
  // The fifth row reaches the total, so no empty page is needed to find the end.
  expect(await next(numbered(4, 5))).toEqual(['01234', 'nomore'])
})

test('a list whose pages only the service can measure is brought up to date page by page, and never shorter', async () => {
  const pages = [['a', 'b'], ['c'], ['d', 'e', 'f']]
  const asked: number[] = []
  const list = usePagedList(
    async (wanted) => {
      const { page } = byPage(wanted)
      asked.push(page)
      return { statusCode: 100, msg: '', data: null, rows: (pages[page - 1] ?? []).map((id) => ({ id })), total: 6 }
    },
    10,
    { pageByPage: true },
  )
  await list.more()
  await list.more()
  pages[0] = ['A', 'b']
  // Each answer builds new row objects. If this one is still in the list after the refresh, the
  // list has kept it because its content is the same.
  const [, unchanged] = list.rows.value
  const lengths: number[] = []
  // A synchronous watcher sees each assignment. A batched one could miss a list that is short for
  // a moment, between the first and the second page.
  watch(list.rows, (rows) => lengths.push(rows.length), { flush: 'sync' })
  await list.refresh()
  await list.more()
  expect(list.rows.value.map(({ id }) => id).join('')).toBe('Abcdef')
  expect([asked, lengths, list.status.value]).toEqual([[1, 2, 1, 2, 3], [3, 6], 'nomore'])
  expect(list.rows.value[1], 'not drawn again').toBe(unchanged)
})

test('what failed is asked for again before the list goes on', async () => {
  const { list, asked, shown } = setUp()
  list.more()
  await asked[0]!.give({ rows: numbered(0, 2) })
  list.reload() // perhaps with another keyword
  await asked[1]!.give({ statusCode: 101, msg: '服务维护中' })
  expect([shown(), list.failure.value]).toEqual(['01', '服务维护中'])
  // The failed reload has left offset 0 as the next to load, so `more` repeats it, and the answer
  // replaces '01' instead of following it.
  list.more()
  await asked[2]!.give({ rows: numbered(3, 5) })
  expect(shown()).toBe('34')
})

test('a list that comes whole, and in `data`, is asked for once', async () => {
  const notes = numbered(0, 12)
  let asked = 0
  const list = usePagedList<{ id: string }>(async () => {
    asked++
    // With an infinite limit, the first answer is the whole list, even though `total` says 0.
    return { statusCode: 100, msg: '', data: notes, rows: [], total: 0 }
  }, Number.POSITIVE_INFINITY)
  await list.more()
  await list.more()
  expect([list.rows.value, list.status.value, asked]).toEqual([notes, 'nomore', 1])
})
