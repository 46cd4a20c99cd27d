/*
 * Checks how a level is turned into conditions, rewards and a status. The `level` helper makes a
 * level 4 that takes 500 points and brings nothing, and each case overrides just what it is about.
 */
import { describe, expect, test } from 'vitest'
import type { TitleLevel } from '@/api/user'
import { promotionTo, rewardsText, statusOf } from './growth'

const level = (more: Partial<TitleLevel> = {}) =>
  ({ id: '4', level: 4, name: '中流砥柱', minValue: 500, rightsScore: 0, rightsGoldCoin: 0, ...more }) as TitleLevel

describe('a promotion', () => {
  test('names what it takes, met conditions first, also where the service leaves lists out', () => {
    const { conditions } = promotionTo(
      level({
        requireAchievementList: [{ id: 'a', name: '全勤标兵', level: 2, complete: 0 }],
        requireBaseIdentifyList: [{ id: 'b', name: '中级专员', typeName: '岗位', complete: 1 }],
      }),
      499,
    )
    // With 499 of 500 points the points condition is open, so it falls behind the certification
    // that is met, although it is built first.
    expect(conditions.map(({ name, desc, completed }) => [name, desc, completed])).toEqual([
      ['岗位认证', '通过【岗位 / 中级专员】认证', true],
      ['贡献点', '贡献点达到500点', false],
      ['全勤标兵', '获得成就【全勤标兵 Lv.2】', false],
    ])
    // Exactly the needed points are enough.
    expect(promotionTo(level(), 500).conditions).toMatchObject([{ completed: true }])
    const free = level({ minValue: null as unknown as number }) // as the service may send it
    // A missing minimum counts as 0, so even a user without points meets it.
    expect(promotionTo(free, 0).conditions).toMatchObject([{ desc: '贡献点达到0点', completed: true }])
  })

  test('and what it brings', () => {
    const rich = level({ rightsGoldCoin: 20, rightsWelfareList: [{ name: '保温杯' }] })
    expect(promotionTo(rich, 0).rewards.map(({ value }) => value)).toEqual(['+20', '保温杯'])
    expect(rewardsText(rich)).toBe('+20金币，+保温杯')
    // A level that brings nothing gives an empty text, without stray commas.
    expect(rewardsText(level())).toBe('')
  })

  test.each([
    [3, '待解锁'],
    [4, '当前等级'],
    [5, '已完成'],
  ])('seen from level %i it reads %s', (designLevel, text) => {
    expect(statusOf(level(), { designLevel }).text).toBe(text)
  })
})
