// What members must have for the goods of the welfare shop, and how often they may claim them.
import type { Requirements, Goods as Shown } from '../../src/api/welfare'
import { area, find, ok, type PageAsked, page } from '../answer'
import type { Person } from '../company'
import { achievements, gains } from '../honours/achievements'
import { achievementPicture, awardsOf, medalPicture, medals } from '../honours/medals'
import { levelsFor, standing } from '../levels'
import { pointsOf, sum } from '../points'
import { dayNumber, momentOf, startOf, textOf, weekday } from '../time'
import type { World } from '../world'
import { type Claim, claims, type Goods, goods, goodsPicture, type Period } from './welfare'
import { balanceOf } from './welfareCoin'

/**
 * Works out, for one member, what the goods ask for, what is lacking and which limits are used up.
 * The shop's list and detail page get this from `showGoods`, and applying for goods relies on the
 * same result, so page and refusal agree. Throughout, `enable` on a requirement or limit means
 * that it stands in the way; only `enableApply` means the opposite. The order of the periods here,
 * shortest first, decides which limit is shown.
 */
const PERIODS: Record<Period, string> = { day: '每日', week: '每周', month: '每月', quarter: '每季度', year: '每年' }

/** When the present period began. */
function beginOf(period: Period) {
  const today = dayNumber(Date.now())
  const [year = '', month = ''] = textOf(Date.now()).split('-')
  // August: (8 - 1) / 3 rounds down to 2, times 3 plus 1 is 7, so the quarter began in month 07.
  // The padding keeps the two digits that the date text needs.
  const quarter = String(Math.floor((Number(month) - 1) / 3) * 3 + 1).padStart(2, '0')
  const dated = { month: `${year}-${month}`, quarter: `${year}-${quarter}`, year: `${year}-01` }
  if (period === 'day') return startOf(today)
  // Goes back from today by as many days as `weekday` gives.
  return period === 'week' ? startOf(today - weekday(today)) : momentOf(`${dated[period]}-01 00:00`)
}
const quotas = (world: World, userId: string, { id, limits }: Goods) =>
  Object.keys(PERIODS).map((name) => {
    const period = name as Period
    // Waiting and passed claims use up a limit, while a rejected one frees its place again.
    const counts = ({ status, goodsId, time, ...one }: Claim) =>
      status >= 0 && goodsId === id && one.userId === userId && time >= beginOf(period)
    const [limit, current] = [limits[period] ?? 0, claims(world).filter(counts).length]
    // A limit of 0 means none is set and never blocks. With a limit of 2, the second claim of the
    // period sets `enable`.
    return { key: `${period}Limit`, title: PERIODS[period], limit, current, enable: limit > 0 && current >= limit }
  })

/** What the goods ask for, and whether this person has it. */
export function requirementsOf(world: World, userId: string, one: Goods): Requirements {
  const { score = 0, achievement, medal, title } = one
  const current = sum(pointsOf(world, { userId }))
  // Goods without an achievement leave `achieved` undefined, and the test in `lacks` then ignores
  // `isReached`.
  const [achieved, level = 0] = achievement ?? []
  const isReached = gains(world).some((gain) => {
    return gain.userId === userId && gain.achievementId === achieved && gain.level >= level
  })
  const won = medal ? awardsOf(world, userId, medal[0]).length : 0
  const isBelow = !!title && standing(world, userId).now.level < title
  // The keys are the very words shown to the member, joined into the message below.
  const lacks = {
    贡献点不足: score > current,
    成就未达到: !!achieved && !isReached,
    奖章未达到: !!medal && won < medal[1],
    成长路线级别未达到: isBelow,
  }
  const missing = Object.entries(lacks).flatMap(([name, isMissing]) => (isMissing ? name : []))
  // Without an id nothing matches, so goods that ask for no medal or achievement get an empty
  // list.
  const named = <T extends { id: string; name: string }>(list: T[], id?: string) =>
    list.filter((item) => item.id === id)
  // Coins and period limits have no part in this `enable`; `showGoods` adds the coins, and limits
  // are judged apart.
  return {
    enable: missing.length > 0,
    msg: missing.join('，'),
    score: { current, limit: score, enable: lacks.贡献点不足 },
    ...Object.fromEntries(quotas(world, userId, one).map(({ key, ...quota }) => [key, quota])),
    requireAchievementList: named(achievements(world), achieved).map(({ id, name }) => {
      return { id, name, img: achievementPicture(id), level, enable: lacks.成就未达到 }
    }),
    requireMedalList: named(medals(world), medal?.[0]).map(({ id, name }) => {
      return { id, name, img: medalPicture(id), count: medal?.[1], enable: lacks.奖章未达到 }
    }),
    requireTitleList: levelsFor(world, userId)
      .filter(({ level }) => title && level >= title && level <= title + 1)
      .map(({ id, name }) => ({ id, name, enable: isBelow })),
  }
}

export function showGoods(world: World, { id: userId }: Person, one: Goods): Shown {
  const { id, name, price, time } = one
  // Counts passed claims only, for the figures on how often the goods were given and to how many
  // people.
  const given = claims(world).filter(({ goodsId, status }) => goodsId === id && status === 1)
  const balance = balanceOf(world, userId)
  const poor = balance < price ? `金币不足：需要${price}，您有${balance}` : ''
  const required = requirementsOf(world, userId, one)
  // Goods that ask for nothing show no requirements at all, unless the member is short of coins.
  const asks = one.score || one.achievement || one.medal || one.title || Object.keys(one.limits).length
  const msg = [required.msg, poor].filter(Boolean).join('，')
  // `enable` and `msg` come after the spread, to replace the ones that leave out the coins.
  const requireInfo = asks || poor ? { ...required, enable: !!msg, msg } : undefined
  const limited = quotas(world, userId, one).filter(({ limit }) => limit)
  // Prefers a limit that is used up, else the shortest period that has one. With 1 a day and 2 a
  // week, the weekly limit shows only when it is full and the daily one is not.
  const countLimit = limited.find(({ enable }) => enable) ?? limited[0] ?? null
  return {
    id,
    name,
    img: goodsPicture(id),
    price,
    timesNumber: given.length,
    peopleNumber: new Set(given.map((claim) => claim.userId)).size,
    addTime: textOf(time),
    enableApply: !requireInfo?.enable && !countLimit?.enable,
    countLimit,
    requireInfo,
  }
}

export default area({
  '/welfare/goods/list': ({ sort, categoryId, ...asked }: PageAsked & Record<string, string>, { world, me }) => {
    const found = goods(world).filter((one) => one.categoryId === categoryId)
    // Sort '2' puts the newest first; any other value, or none, puts the cheapest first.
    const order = (one: Goods, other: Goods) => (sort === '2' ? other.time - one.time : one.price - other.price)
    return page(found.toSorted(order), asked, (one) => showGoods(world, me, one))
  },
  '/welfare/goods/detail': ({ id }: { id: string }, { world, me }) =>
    ok(showGoods(world, me, find(goods(world), id, '该福利不存在或已下架')), ''),
})
