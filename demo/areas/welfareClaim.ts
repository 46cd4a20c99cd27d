// Claims of welfare goods: paid at once, decided by an administrator, paid back when rejected.
import type { ClaimRow, Claim as Shown } from '../../src/api/welfare'
import { area, type Call, find, ok, type PageAsked, pageInData, refuse } from '../answer'
import { entriesOf, note, plain, recordsOf } from '../changes'
import { attach } from '../files'
import { notify } from '../messages'
import { otherWork } from '../pending'
import { administrators, peopleOf, personOf, superiorOf } from '../people'
import { pointsOf, sum } from '../points'
import { textOf } from '../time'
import { nextNumber, type World } from '../world'
import { type Claim, claims, goods, goodsPicture, openTo } from './welfare'
import { requirementsOf, showGoods } from './welfareGoods'

/**
 * Takes a claim from application to decision, and supplies the waiting work and messages that come
 * from it. Applying runs the same check that the shop's pages show, then stores a waiting claim,
 * notes it and tells those who may decide. No coins are moved by hand: the balance is summed from
 * the claims, so storing one charges the price and setting its status to -1 gives it back. Status
 * 0 is the only one that can still change.
 */
const STATES = { 0: '待审批', 1: '已通过', '-1': '已驳回' }

/** Nobody decides on his own claim while there is anybody else. */
function checkersOf(world: World, userId: string) {
  const others = administrators(world).flatMap(({ id }) => (id === userId ? [] : id))
  // If the applicant is the only administrator, his superior decides, and without a superior he
  // does so himself. The list is thus never empty.
  return others.length ? others : [superiorOf(world, userId) || userId]
}
const goodsOf = (world: World, { goodsId }: Claim) => find(goods(world), goodsId)
/**
 * Both 1 and -1 count as true, so a decided claim waits for nobody. The deciders are worked out at
 * each call, and so follow changes among the administrators.
 */
const waitsFor = (world: World, claim: Claim, id: string) =>
  !claim.status && checkersOf(world, claim.userId).includes(id)

function rowOf(claim: Claim, world: World): ClaimRow {
  const { id, orderNum, goodsId, userId, price, status, time } = claim
  const { name } = goodsOf(world, claim)
  // The applicant's points as they stand now, not as they were when he applied.
  const score = sum(pointsOf(world, { userId }))
  const applied = { applyUser: personOf(world, userId), addTime: textOf(time), statusStr: STATES[status] }
  return { id, orderNum, name, img: goodsPicture(goodsId), price, score, ...applied }
}
function detailOf(claim: Claim, call: Call): Shown {
  const { world } = call
  const { userId, status, reason, goodsId } = claim
  const required = requirementsOf(world, userId, goodsOf(world, claim))
  // Picks the entries that carry a `limit`, namely the score and the periods, and flattens them:
  // `monthLimit` with a limit of 2 becomes `monthLimit: 2`. The lists have no such key and are
  // added separately.
  const figures = Object.entries(required).flatMap(([key, value]) =>
    typeof value === 'object' && value && 'limit' in value ? [[key, value.limit]] : [],
  )
  const { requireAchievementList, requireMedalList, requireTitleList } = required
  // The defaults leave an empty list of steps when nothing has been recorded.
  const [{ recordList = [] } = {}] = recordsOf(call, entriesOf(world, claim.id))
  return {
    ...rowOf(claim, world),
    price: claim.price,
    img: goodsPicture(goodsId),
    status,
    reason,
    checkerList: peopleOf(world, checkersOf(world, userId)),
    requireData: { ...Object.fromEntries(figures), requireAchievementList, requireMedalList, requireTitleList },
    operateList: recordList.map(({ trueName, minute, title, ...more }) => {
      // The page knows these fields by other names than the records do.
      return { ...more, userName: trueName, minuteCount: minute, remark: title }
    }),
  }
}

function claim({ id, reason = '' }: Record<string, string>, call: Call) {
  const { world, me } = call
  const wanted = find(goods(world), id, '该福利不存在或已下架')
  // Has to run before the new claim is stored, which would otherwise count against the applicant's
  // own balance and limits.
  const { countLimit, requireInfo, price, name } = showGoods(world, me, wanted)
  if (requireInfo?.enable) return refuse(requireInfo.msg ?? '')
  if (countLimit?.enable) return refuse(`${countLimit.title}限购${countLimit.limit}份，您已兑换${countLimit.current}份`)
  // With the eight samples alone the base is 100008, the last number they use.
  const orderNum = `FL${nextNumber(world, 'claim', 100000 + claims(world).length)}`
  const paid = { price, status: 0 as const, reason, time: Date.now(), decidedAt: 0 }
  const made: Claim = { id: crypto.randomUUID(), orderNum, goodsId: wanted.id, userId: me.id, ...paid }
  // From here on the price is missing from the applicant's balance.
  claims(world).unshift(made)
  note(call, made.id, { action: '申请', title: `申请兑换「${plain(name)}」` })
  const text = `申请兑换福利「${plain(name)}」，请审批`
  notify(world, checkersOf(world, me.id), { about: 'welfare', id: made.id, text, from: me })
  return ok(null, '申请成功，请等待审批')
}

const decide =
  (status: 1 | -1) =>
  ({ id, reason = '', attachs = [] }: { id: string; reason?: string; attachs?: string[] }, call: Call) => {
    const { world, me } = call
    const decided = find(claims(world), id)
    // One test covers both cases: a claim already decided, and a person who may not decide on it.
    // It keeps a second click from deciding again.
    if (!waitsFor(world, decided, me.id)) return refuse('该申请已处理，或您没有此操作的权限')
    // Rejecting needs no further step for the coins, as the status alone brings the refund into
    // the balance.
    Object.assign(decided, { status, decidedAt: Date.now() })
    // The reason arrives percent-encoded and is decoded first, so that `plain` works on the real
    // characters.
    const [action, words] = [status > 0 ? '通过' : '驳回', plain(decodeURIComponent(reason))]
    // The files and the note share this id, which ties them together.
    const stepId = crypto.randomUUID()
    attach(world, stepId, attachs)
    // A record with files is folded: the reason then stands in its title.
    const [title, content] = attachs.length ? [words && `：${words}`, [{ remark: '' }]] : ['', [{ remark: words }]]
    // Passing with the reason 好 gives the title 通过了申请：好 when there are files. Without files the
    // title stops at 通过了申请 and the reason goes into the content.
    note(call, id, { action, title: `${action}了申请${title}`, type: attachs.length ? 3 : 1, content, stepId })
    const text = `${action}了您兑换的福利「${plain(goodsOf(world, decided).name)}」${words && `：${words}`}`
    notify(world, [decided.userId], { about: 'welfare', id, text, from: me })
    return ok(null, `已${action}`)
  }

/**
 * Sorts a copy, so the stored order stays as it is.
 */
const latest = (world: World) => claims(world).toSorted((one, other) => other.time - one.time)
export default area(
  {
    '/welfare/apply': claim,
    '/welfare/pass': decide(1),
    '/welfare/noPass': decide(-1),
    '/welfare/myList': (asked: PageAsked, { world, me }) =>
      pageInData(
        latest(world).filter(({ userId }) => userId === me.id),
        asked,
        (one) => rowOf(one, world),
      ),
    '/welfare/pendingList': (asked: PageAsked, { world, me, token }) =>
      pageInData(
        latest(world).filter((one) => waitsFor(world, one, me.id)),
        asked,
        (one) => {
          const row = rowOf(one, world)
          return { ...row, img: openTo(row.img, token) }
        },
      ),
    '/welfare/applyDetail': ({ id }: { id: string }, call) => ok(detailOf(find(claims(call.world), id), call), ''),
  },
  {
    // Uses the same test as the pending list, so both name the same claims.
    pending: (world, me) =>
      claims(world)
        .filter((one) => waitsFor(world, one, me.id))
        .map((one) => {
          const work = { type: 8, typeStr: '福利申请', operateId: one.id, action: '审批', isReview: true }
          return otherWork(world, { ...work, remark: goodsOf(world, one).name, fromId: one.userId, time: one.time })
        }),
    ends(world, me) {
      // Only claims still waiting are closed, with the status of a rejection, so their price
      // returns. Decided ones keep their outcome.
      for (const one of claims(world).filter(({ userId, status }) => userId === me.id && !status)) {
        Object.assign(one, { status: -1, decidedAt: Date.now() })
        note({ world, me }, one.id, { action: '撤销', title: '已离职，申请撤销' })
      }
    },
    // Waiting claims give no message, and the time is that of the decision.
    messages: (world) =>
      claims(world)
        .filter(({ status }) => status)
        .map((one) => {
          const text = `您兑换的福利「${plain(goodsOf(world, one).name)}」${STATES[one.status]}`
          return { about: 'welfare', id: one.id, to: [one.userId], time: one.decidedAt, text }
        }),
  },
)
