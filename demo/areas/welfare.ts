// The goods of the welfare shop, and what members must have for them.
import type { Category } from '../../src/api/welfare'
import { area, find, ok, refuse } from '../answer'
import { note, plain } from '../changes'
import { idOf } from '../company'
import { picture } from '../honours/pictures'
import { personOf } from '../people'
import { DAY, HOUR, textOf } from '../time'
import { records, type World } from '../world'

/** The periods in which claims are counted. */
export type Period = 'day' | 'week' | 'month' | 'quarter' | 'year'

/**
 * Prices are in gold coins. `limits` must be there even when empty, because its keys are counted
 * when the goods are shown. The numbers in `score`, `achievement` and `medal` are minimums: more
 * points, a higher level or more medals will do as well.
 */
export interface Goods {
  id: string
  categoryId: string
  name: string
  sign: string
  colour: string
  price: number
  time: number
  limits: Partial<Record<Period, number>>
  score?: number
  achievement?: [id: string, level: number]
  medal?: [id: string, count: number]
  /** The lowest level that will do; the one above is named as well. */
  title?: number
}
/**
 * Ids count from 1, in step with the category numbers in the samples.
 */
const CATEGORIES: Category[] = ['生活好物', '数码办公', '健康关怀', '学习成长', '休闲假日'].map((name, at) => ({
  id: `welfare-category-${at + 1}`,
  name,
}))
/**
 * The last slot holds whatever only some goods have, such as limits or a required title.
 */
type Sample = [category: number, name: string, sign: string, colour: string, price: number, more?: Partial<Goods>]
/**
 * Order matters: the position becomes the id, and the sample claims and comments point at goods by
 * it. Add new samples at the end, or those references move to other goods.
 */
const SAMPLES: Sample[] = [
  [5, '电影票两张', '影', '#7b5cd6', 60, { limits: { month: 2 } }],
  [1, '便携保温杯', '杯', '#2a8f86', 80, { limits: { year: 1 } }],
  [1, '有机大米 5 公斤', '米', '#b07d1a', 45],
  [1, '纯棉毛巾礼盒', '巾', '#d0607c', 38, { limits: { day: 1, week: 2 } }],
  [1, '下午茶券', '茶', '#8a5a3c', 15, { limits: { day: 1 } }],
  [2, '降噪耳机', '听', '#34495e', 680, { score: 1200, limits: { year: 1 } }],
  [
    2,
    '人体工学椅',
    '椅',
    '#3f6fb5',
    1500,
    { score: 50000, medal: ['medal-2', 3], achievement: ['achievement-tasks', 3] },
  ],
  [2, '无线键盘鼠标套装', '键', '#4a7a4f', 180],
  [3, '年度体检套餐', '检', '#2f86c9', 400, { limits: { year: 1 } }],
  [3, '肩颈理疗一次', '疗', '#3b9a70', 120, { limits: { month: 1, quarter: 2 } }],
  [4, '专业书籍任选一本', '书', '#a0522d', 50, { limits: { month: 2 } }],
  [4, '行业大会门票', '会', '#b3413b', 900, { title: 5 }],
  [5, '带薪休假半天', '假', '#e08a1e', 300, { title: 3, limits: { quarter: 1 } }],
]
/**
 * The samples are cloned for each filling, so that changing the nested limits or medals of one
 * world's goods does not reach the shared constant.
 */
export const goods = records('welfareGoods', () =>
  structuredClone(SAMPLES).map(([category, name, sign, colour, price, more], at): Goods => {
    // Category 5 takes index 4, 休闲假日, with the id `welfare-category-5`.
    const [id, categoryId] = [`welfare-${at + 1}`, CATEGORIES[category - 1]!.id]
    // Ages are spread 11 days apart: the first goods are 5 days old, the second 16, the thirteenth
    // 137. The empty `limits` stands before `more`, so that a sample's own limits replace it.
    return { id, categoryId, name, sign, colour, price, time: Date.now() - (5 + 11 * at) * DAY, limits: {}, ...more }
  }),
)

/**
 * The coin records are worked out from these claims, so `price` is kept on the claim itself and a
 * later change of the goods' price does not alter what was paid.
 */
export interface Claim {
  id: string
  orderNum: string
  goodsId: string
  userId: string
  /** What it has cost. */
  price: number
  /** 0 waits, 1 passed, -1 rejected: the coins are back. */
  status: -1 | 0 | 1
  reason: string
  time: number
  /**
   * 0 for as long as the claim waits.
   */
  decidedAt: number
}
/**
 * Goods are numbered from 1 in the order of the samples, and days may be fractions: 2.4 days ago
 * is 57.6 hours.
 */
const CLAIMS: [name: string, goods: number, status: Claim['status'], daysAgo: number, reason?: string][] = [
  ['陈志远', 1, 1, 40],
  ['丁一', 9, 0, 2.4, '想约在月底，\n周五上午最好'],
  ['陈志远', 11, 0, 1, '《组织的力量》'],
  ['李思涵', 10, 0, 0.5, '最近久坐，肩膀不舒服'],
  ['陈志远', 4, -1, 20],
  ['李思涵', 5, 1, 12],
  ['沈悦', 1, 1, 9],
  ['高翔', 1, 1, 70],
]
/** An administrator has decided on it. */
function noteSample(world: World, { id, userId, status, time, decidedAt }: Claim) {
  // Notes need a person as their author, so nothing is noted for somebody who is not among this
  // world's people.
  const say = (byId: string, at: number, action: string, title: string) => {
    const me = world.people.find((one) => one.id === byId)
    if (me) note({ world, me }, id, { action, title, time: at })
  }
  say(userId, time, '申请', '申请兑换福利')
  // The minus one is looked up as the key '-1'. A waiting claim gives an empty word, and so gets
  // no second note.
  const decision = { 0: '', 1: '通过', '-1': '驳回' }[status]
  if (decision) say(idOf('潘悦'), decidedAt, decision, `${decision}了申请`)
}
export const claims = records('welfareClaims', (world) =>
  CLAIMS.map(([name, number, status, days, reason = ''], at): Claim => {
    // Number 9 is index 8, the medical check-up, so that claim costs 400 coins.
    const { id: goodsId, price } = goods(world)[number - 1]!
    const time = Date.now() - days * DAY
    // For a waiting claim `status` is 0, and `&&` passes that 0 on as the time of decision. Both 1
    // and -1 count as true and give a decision five hours after the claim.
    const more = { price, status, reason, time, decidedAt: status && time + 5 * HOUR }
    const made = { id: `welfare-apply-${at + 1}`, orderNum: `FL${100001 + at}`, goodsId, userId: idOf(name), ...more }
    // The history is written while the claims are being built, so both appear together.
    noteSample(world, made)
    return made
  }),
)

/**
 * `openTo` joins the token with `&`, so this address has to keep its query.
 */
export const goodsPicture = (id: string) => `/res/welfare/goods/picture?id=${id}`
/** A complete address, where the app shows a picture as it is. */
export const openTo = (address = '', token = '') => `${address}&token=${encodeURIComponent(token)}`
/**
 * Positions are in the 360 by 180 units of the view box, drawn at twice that size. The circles
 * reach past the edge on purpose of the cut-off shape.
 */
const draw = ({ name, sign, colour }: Goods) =>
  picture(`<svg xmlns="http://www.w3.org/2000/svg" width="720" height="360" viewBox="0 0 360 180">
<rect width="360" height="180" fill="${colour}"/><circle cx="310" cy="20" r="90" fill="#fff" opacity=".1"/><circle cx="40" cy="170" r="70" fill="#fff" opacity=".1"/>
<rect x="132" y="34" width="96" height="96" rx="24" fill="#fff" opacity=".94"/>
<text x="180" y="101" font-size="54" font-weight="bold" text-anchor="middle" fill="${colour}" font-family="sans-serif">${sign}</text>
<text x="180" y="157" font-size="14" text-anchor="middle" fill="#fff" font-family="sans-serif">${plain(name)}</text></svg>`)

interface Comment {
  id: string
  goodsId: string
  userId: string
  time: number
  content: string
}
const comments = records('welfareComments', (): Comment[] =>
  ['沈悦 周末和家人一起看的，很方便！', '高翔 全国通用，建议提前选座。'].map((text, at) => {
    // Only the first two pieces are taken, so a sample text may hold no space besides the one
    // after the name.
    const [name = '', content = ''] = text.split(' ')
    const time = Date.now() - (at + 6) * DAY
    return { id: `welfare-comment-${at + 1}`, goodsId: 'welfare-1', userId: idOf(name), time, content }
  }),
)

export default area({
  '/welfare/category/list': (_, { world }) => ok(goods(world).length ? CATEGORIES : [], ''),
  '/welfare/goods/picture': ({ id }: { id: string }, { world }) => draw(find(goods(world), id)),
  '/welfare/goods/getComment': ({ id }: { id: string }, { world, token }) =>
    ok(
      comments(world)
        .filter(({ goodsId }) => goodsId === id)
        .map(({ id, userId, time, content }) => {
          // An author who can't be found leaves the name empty, but the comment stays in the list.
          // The `id` in here is the comment's and hides the one of the goods.
          const { name, headImg } = personOf(world, userId) ?? {}
          return { id, name, headImg: openTo(headImg, token), addTime: textOf(time), content }
        }),
      '',
    ),
  '/welfare/goods/comment': ({ id, content }: Record<string, string>, { world, me }) => {
    // Blank text is refused, but accepted text is stored as typed.
    if (!content?.trim()) return refuse('请输入评论内容！')
    const { id: goodsId } = find(goods(world), id)
    comments(world).push({ id: crypto.randomUUID(), goodsId, userId: me.id, time: Date.now(), content })
    return ok(null, '评论成功')
  },
})
