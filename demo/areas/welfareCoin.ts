// Gold coins: they come with contribution points and new titles, and go for welfare goods.
import type { CoinRecord } from '../../src/api/welfare'
import { area, ok, type PageAsked, page } from '../answer'
import { promotions } from '../levels'
import { cents } from '../numbers'
import { type Points, pointsOf } from '../points'
import { textOf } from '../time'
import type { World } from '../world'
import { claims, goods } from './welfare'

/** How many coins a point of each kind brings; other points bring none. */
const RULES: Partial<Record<Points['kind'], [title: string, scale: number]>> = {
  task: ['任务贡献', 0.5],
  report: ['工作汇报', 1],
  behaviour: ['行为标准', 2],
  system: ['制度标准', 1],
  base: ['基础贡献', 0.2],
}

/**
 * Keeps the time as a number for sorting; it is turned into text only when a page is sent.
 */
interface Movement extends Omit<CoinRecord, 'addTime'> {
  time: number
}
/** Whatever has moved somebody's coins, latest first. */
function movementsOf(world: World, userId: string): Movement[] {
  const earned = pointsOf(world, { userId }).flatMap(({ id, kind, score, reason, time }) => {
    // A kind without a rule gets the scale 0, so its money is 0 and the entry is dropped.
    const [title, scale = 0] = RULES[kind] ?? []
    // A task worth 15 points brings 7.5 coins.
    const money = cents(score * scale)
    return money ? { id: `point-${id}`, remark: `${title}：${reason}`, money, time } : []
  })
  // Promotions dated in the future, or without coins, are left out.
  const raised = promotions(world)
    .filter((one) => one.userId === userId && one.rightsGoldCoin && one.time <= Date.now())
    .map(({ id, title, rightsGoldCoin: money, time }) => ({ id, remark: `晋升「${title}」奖励`, money, time }))
  const spent = claims(world)
    .filter((one) => one.userId === userId)
    .flatMap(({ id, goodsId, price, status, time, decidedAt }) => {
      // Goods that are gone leave the name empty, but their cost still counts.
      const name = goods(world).find((one) => one.id === goodsId)?.name ?? ''
      const cost = { id, remark: `兑换福利「${name}」`, money: -price, time }
      const back = { id: `${id}-back`, remark: `福利「${name}」未通过，退回金币`, money: price, time: decidedAt }
      // A rejected claim keeps its cost and gains a second entry: -60 at the time of the claim and
      // +60 at the decision, together 0. Waiting claims are charged already.
      return status < 0 ? [cost, back] : [cost]
    })
  return [...earned, ...raised, ...spent].sort((one, other) => other.time - one.time)
}
/**
 * Nothing stores the balance. It is summed anew from all movements, so changing a claim, a point
 * or a promotion changes it at once.
 */
export const balanceOf = (world: World, userId: string) =>
  cents(movementsOf(world, userId).reduce((total, { money }) => total + money, 0))

export default area({
  '/welfare/config': (_, { world, me }) => ok({ myGoldCoin: balanceOf(world, me.id) }, ''),
  '/welfare/goldCoinRecordList': (asked: PageAsked, { world, me }) =>
    page(movementsOf(world, me.id), asked, ({ time, ...one }) => ({ ...one, addTime: textOf(time) })),
  '/welfare/goldCoinScaleList': () =>
    ok(
      Object.values(RULES).map(([title, scale]) => ({ title, scale })),
      '',
    ),
})
