// The rankings that the company has made for itself.
import type { CustomRanking, RankMember } from '../../src/api/rank'
import { area, type Call, find, ok, stop } from '../answer'
import { ranked, rounded, scoresOf, staff } from '../honours/rankings'
import type { Points } from '../points'
import { DAY, dayOf } from '../time'
import { kept, records } from '../world'

/**
 * One list within a ranking. The function in counts decides which points enter it, and sortType
 * decides whether their scores are added up or their number is counted.
 */
interface Item extends Pick<CustomRanking, 'id' | 'name' | 'itemType' | 'sortType'> {
  sortTypeStr: string
  itemStr: string
  counts: (one: Points) => boolean
}
/**
 * Spread into an item, these keep itemType, sortType and the shown text in step. Of the three,
 * only sortType changes the sums here: 3 counts occurrences, anything else adds scores.
 */
const POINTS = { itemType: 0, sortType: 1, sortTypeStr: '排序方式：按贡献点从高到低' }
const TIMES = { itemType: 2, sortType: 3, sortTypeStr: '排序方式：按次数从多到少' }

export const customRankings = records('customRankings', (): { id: string; name: string; items: Item[] }[] => [
  {
    id: 'rank-behaviour',
    name: '行为标准榜',
    items: [
      {
        id: 'item-points',
        name: '正向行为贡献',
        itemStr: '包含：全部加分的行为标准',
        // Deductions are left out rather than subtracted, so a score of -5 does not lower anybody
        // in this list.
        counts: ({ kind, score }) => kind === 'behaviour' && score > 0,
        ...POINTS,
      },
      {
        id: 'item-times',
        name: '获得行为标准的次数',
        itemStr: '包含：全部行为标准',
        counts: ({ kind }) => kind === 'behaviour',
        ...TIMES,
      },
    ],
  },
  {
    id: 'rank-diligence',
    name: '勤奋榜',
    items: [
      {
        id: 'item-diligence',
        name: '任务与汇报贡献',
        itemStr: '包含：任务、工作汇报',
        counts: ({ kind }) => kind === 'task' || kind === 'report',
        ...POINTS,
      },
    ],
  },
])

const LIKES = 10
/**
 * Reduces each point to a number, lets scoresOf total them per person, then has the staff of the
 * same period ranked. Points of 2, 2 and 5 that pass counts make 9 with sortType 1, but 3 with
 * sortType 3.
 */
function rankingOf(call: Call, { id, sortType, counts }: Item, [startTime, endTime]: string[]) {
  const value = (one: Points) => (counts(one) ? (sortType === 3 ? 1 : one.score) : 0)
  const scores = scoresOf(call.world, { startTime, endTime }, value)
  // Whoever has no points in the period gets place 0. The place is taken from the unrounded total,
  // and only the shown score is rounded.
  const figure = (person: { id: string }) => ({
    place: scores.get(person.id) ?? 0,
    score: rounded(scores.get(person.id)),
  })
  return ranked(call, staff(call.world, { startTime, endTime }), figure, { type: LIKES, bizId: id })
}
/**
 * Takes counts off, as a function has no place in an answer sent as data.
 */
const described = ({ counts, ...item }: Item) => {
  return {
    ...item,
    itemTypeStr: `统计内容：${item.sortType === 3 ? '次数' : '贡献点'}`,
    cycleStr: '统计周期：近三个月',
  }
}
/**
 * A function and not a constant, so that the period moves along while the program keeps running.
 */
const lastMonths = () => [dayOf(Date.now() - 90 * DAY), dayOf(Date.now())]

/** What was computed once, for the pages that follow. */
const computed = kept('computedRankings', () => new Map<string, RankMember[]>())

interface More {
  itemId: string
  time?: string[]
  offset: string
  limit: string
  itemDataId?: string
  reset?: string
}

export default area({
  '/rank/custom/itemList': ({ id }: { id: string }, call) => {
    const { items } = find(customRankings(call.world), id, '该排行榜已停用')
    // The whole ranking is worked out first and cut to six rows afterwards, so the places are
    // those of the full list.
    return ok(items.map((item) => ({ ...described(item), data: rankingOf(call, item, lastMonths()).slice(0, 6) })))
  },
  '/rank/custom/more': ({ itemId, time = lastMonths(), offset, limit, itemDataId, reset }: More, call) => {
    const { world } = call
    // Offset and limit arrive as text and must become numbers before they are added: '20' and '10'
    // give rows 20 to 29, where joined text would give 2010.
    const of = (rows: RankMember[]) => rows.slice(Number(offset), Number(offset) + Number(limit))
    // Later pages read the rows stored under itemDataId, so points given in between cannot shift
    // people from one page to another. A reset of 'true' skips this and computes anew.
    if (itemDataId && reset !== 'true') {
      const rows = computed(world).get(itemDataId) ?? stop('排行数据已过期，请重新打开')
      return ok(of(rows), '', { total: rows.length })
    }
    // Items are looked up across the rankings by their own id alone, so an id must not occur in
    // two rankings.
    const items = customRankings(world).flatMap((one) => one.items)
    const item = find(items, itemId, '该排行榜已停用')
    const rows = rankingOf(call, item, time)
    // A new id for each computation leaves the rows that another open page is still turning
    // through untouched.
    const newId = crypto.randomUUID()
    computed(world).set(newId, rows)
    return ok({ ...described(item), data: of(rows), total: rows.length, itemDataId: newId } satisfies CustomRanking)
  },
})
