/*
 * Checks how the requirements for goods read to two people: `linesOf` adds what the member himself
 * lacks, and `claimedLines` states the bare conditions to whoever decides. `read` joins a line's
 * label, texts and reasons into one string, so their order is compared as well.
 */
import { expect, test } from 'vitest'
import { claimedLines, linesOf } from './requirements'

const read = (lines: ReturnType<typeof linesOf>) =>
  lines.map(({ label, items }) => label + items.map(({ text, why = '' }) => text + why).join(' '))

const titles = ['青铜', '白银', '黄金'].map((name) => ({ id: name, name, enable: true }))

// Here `enable: true` marks what is lacking: 30 of 50 points gets `(贡献不足)`. The weekly limit with
// `enable: false` still has its line, without a reason, while the daily limit of 0 has none.
test('a member reads his own limits, and what he lacks', () => {
  const required = {
    score: { current: 30, limit: 50, enable: true },
    dayLimit: { limit: 0 },
    weekLimit: { limit: 3, enable: false },
    yearLimit: { limit: 2, enable: true },
    requireAchievementList: [{ id: '1', name: '全勤', level: 2, enable: true }],
    requireMedalList: [{ id: '1', name: '攻坚', count: 3 }],
    requireTitleList: titles,
  }
  expect(read(linesOf(required, '要求'))).toEqual([
    '贡献点：30/50(贡献不足)',
    '每周限购：3',
    '每年限购：2(本年不足)',
    '成就要求：【全勤 Lv.2】(未达到)',
    '奖章要求：【攻坚】3次',
    '成长路线要求：达到【青铜】级别(未达到) 或达到【白银】级别(未达到) 或达到【黄金】级别(未达到)',
  ])
})

test('whoever decides on a claim reads what the goods ask for', () => {
  expect(read(claimedLines({ score: 50, dayLimit: 0, quarterLimit: 2, requireTitleList: titles.slice(0, 1) }))).toEqual(
    ['贡献点：大于等于50', '每季度数量限制：小于等于2', '成长路线：达到【青铜】级别'],
  )
})

// Zero limits, empty lists, null and absent fields all count as not asked for.
test('what isn’t asked for has no line', () => {
  expect(linesOf({ score: { limit: 0 }, requireMedalList: [], requireTitleList: null })).toEqual([])
  expect(claimedLines({})).toEqual([])
})
