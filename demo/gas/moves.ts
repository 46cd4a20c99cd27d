// What fitters do with an order, step by step.
import type { InstallationType } from '../../src/api/vornelDigital'
import { type Call, ok, refuse } from '../answer'
import { attach } from '../files'
import { notify } from '../messages'
import { personOf } from '../people'
import type { World } from '../world'
import { billsOf, isOpen } from './backpack'
import { fitters, mayAdd, officeOf, officesOf } from './fitters'
import { isListed, kindOf } from './kinds'
import { putBack, storeMaterials } from './materials'
import { bill, giveUp } from './money'
import { known, orders } from './orders'
import { newOrder, type Order, PROBLEMS, Status, takesMaterial } from './record'

/**
 * Whatever the form sends arrives untyped, so each value is converted with `String`, `Number`,
 * `listOf` or `isTrue` where it is used; only `id` is taken as it is.
 */
export type Sent = Record<string, unknown> & { id: string }
type Move = (call: Call, type: InstallationType, sent: Sent) => unknown

/**
 * A finished order that still waits for its payment keeps the status `visited`, so the status
 * alone isn't enough: without `isFinished` it could be processed again.
 */
const isRunning = ({ status, isFinished }: Order) =>
  [Status.accepted, Status.rejected, Status.visited, Status.unresolved].includes(status) && !isFinished
/**
 * What isn't a list counts as an empty one, so a photo field left out is refused just like one
 * sent without pictures. The entries themselves aren't checked.
 */
const listOf = (sent: unknown) => (Array.isArray(sent) ? (sent as string[]) : [])
/**
 * Forms may send the flag as a boolean or as text: `true` and 'true' both pass, while 1, '1' and a
 * missing value don't.
 */
const isTrue = (sent: unknown) => String(sent) === 'true'

/** Nothing is stored while the fitter has bills to sign: his stock may be wrong. */
const owesSignature = ({ world, me }: Call) => billsOf(world, me).some(isOpen) && refuse('存在待确认的单据', 147)

/** Whoever has entered it for others hears how it goes. */
function tellAdder({ world, me }: Call, { id, adderId, type }: Order, what: string) {
  const text = `${what}：您新增的工单「${kindOf(type).tile[1]}」`
  notify(world, [adderId], { about: 'safeOrder', id, text, from: me, operator: type })
}

/** Stores what the fitter has photographed, or answers what is missing. */
function takePhotos(
  world: World,
  order: Order,
  sent: Sent,
  needed: Record<string, string> = {},
  others: string[] = [],
) {
  // All needed names are checked before the first is stored, so a refusal here leaves the order's
  // photos as they were. Success returns undefined, which lets callers chain this with `||`.
  const missing = Object.entries(needed).find(([name]) => !listOf(sent[name]).length)
  if (missing) return refuse(missing[1])
  // The `others` are optional: one that wasn't sent is stored as an empty list, which also
  // replaces pictures stored under that name before.
  for (const name of [...Object.keys(needed), ...others]) {
    order.photos[name] = listOf(sent[name])
    attach(world, order.id, order.photos[name])
  }
}
function takeFields(order: Order, sent: Sent) {
  // A field that wasn't sent keeps its value, one sent empty overwrites it, and names that the
  // kind doesn't have are dropped.
  for (const name of kindOf(order.type).fields) if (name in sent) order.fields[name] = sent[name]
}

export const accept: Move = (call, type, { id }) => {
  const { world, me } = call
  const order = known(call, type, id)
  // The first to accept gets the order. For a second one the status is no longer `waiting`, and he
  // is told who holds it.
  if (order.status !== Status.waiting)
    return refuse(`该工单已被${personOf(world, order.fitterId)?.name ?? '其他师傅'}接单`, 103)
  Object.assign(order, { status: Status.accepted, fitterId: me.id, acceptedAt: Date.now() })
  tellAdder(call, order, '已接单')
  return ok(null, '接单成功')
}

export const process: Move = (call, type, sent) => {
  const { world, me } = call
  const order = known(call, type, sent.id)
  if (order.fitterId !== me.id || !isRunning(order)) return refuse('该订单状态不能操作！')
  const abnormalStatus = Number(sent.abnormalStatus)
  // 0 stands for no problem. With 2, for example, the text is 拒绝整改（费用）, which begins with the
  // refusal, so a reason made of more than blanks is required.
  const isRefused = !!PROBLEMS[abnormalStatus]?.startsWith('拒绝整改')
  if (isRefused && !String(sent.abnormalReason ?? '').trim()) return refuse('请输入拒绝整改原因')
  const { visit = {}, needed = {} } = kindOf(type)
  const missing = Object.entries(needed).find(([name]) => !abnormalStatus && !String(sent[name] ?? '').trim())
  // The first refusal wins and the later steps don't run. Materials come last, so the stock is
  // touched only when the fields, the open bills and the photos have passed.
  const refusal =
    (missing && refuse(missing[1])) ||
    owesSignature(call) ||
    takePhotos(world, order, sent, visit) ||
    (!abnormalStatus && storeMaterials(world, order, sent))
  if (refusal) return refusal
  // Nothing is fitted when there is a problem, so the materials of an earlier visit go back to the
  // backpack: 10 pipes left and 2 on the order make 12 again.
  if (abnormalStatus) putBack(world, order)
  giveUp(world, order)
  takeFields(order, sent)
  // Only a refusal keeps its reason; any other result clears the one from an earlier visit.
  const abnormalReason = isRefused ? String(sent.abnormalReason) : ''
  // Rejected or unresolved work becomes `visited` again here, which is the one status that
  // `complete` accepts.
  Object.assign(order, { abnormalStatus, abnormalReason, status: abnormalStatus ? Status.unresolved : Status.visited })
  if (abnormalStatus) tellAdder(call, order, `登记了问题「${PROBLEMS[abnormalStatus]}」`)
  return ok(null, abnormalStatus ? '已登记问题' : '已登记')
}

/** The customer may pay later, or for more: the work was done now. */
const finish = (order: Order) =>
  Object.assign(order, { isFinished: true, completedAt: order.completedAt ?? Date.now() })

export const complete: Move = (call, type, sent) => {
  const { world, me } = call
  const order = known(call, type, sent.id)
  // `isFinished` isn't asked here: a finished order that is still `visited` may be completed
  // again, and may then fail its test.
  if (order.fitterId !== me.id || order.status !== Status.visited) return refuse('该订单状态不能操作！')
  const { completion, documents } = kindOf(type)
  const refusal = owesSignature(call) || takePhotos(world, order, sent, completion, documents)
  if (refusal) return refusal
  if (!sent.userSignaturePhoto) return refuse('请用户签名')
  // Completing starts the list of signatures afresh, while `addMaterial` appends to it.
  order.signatures = [String(sent.userSignaturePhoto)]
  if (!isTrue(sent.isComplete) || !isTrue(sent.isNotLeakage)) {
    // Only work that is complete but leaks gets this reason. Work that isn't complete is rejected
    // with an empty one.
    const auditFailureReason = isTrue(sent.isComplete) ? '检测结果不合格，请整改后重新提交' : ''
    giveUp(world, order)
    // `completedAt` must be cleared too, since `finish` keeps a date that is already there and
    // would otherwise show the day of the failed attempt.
    Object.assign(order, {
      status: Status.rejected,
      auditFailureReason,
      isFinished: false,
      isBilled: false,
      completedAt: undefined,
    })
    return ok(null, '工单未完成，请继续处理')
  }
  // Has to be asked before `finish` sets the flag. Completing a finished order again sends no
  // second message.
  if (!order.isFinished) tellAdder(call, order, '已完成施工')
  finish(order)
  return bill(call, order, '施工完成')
}

export const correct: Move = (call, type, sent) => {
  const { world, me } = call
  const order = known(call, type, sent.id)
  if (order.fitterId !== me.id || order.status !== Status.toCorrect) return refuse('该工单不需要整改')
  const needed = { preCorrectionPhoto: '请上传整改前照片', afterCorrectionPhoto: '请上传整改后照片' }
  const refusal = owesSignature(call) || takePhotos(world, order, sent, needed)
  if (refusal) return refusal
  order.status = Status.corrected
  return ok(null, '整改成功')
}

export const addMaterial: Move = (call, type, sent) => {
  const { world, me } = call
  const order = known(call, type, sent.id)
  if (order.fitterId !== me.id || !takesMaterial(order)) return refuse('该订单状态不能操作！')
  // Checked before `storeMaterials`, so a form without a signature doesn't change the stock.
  if (!sent.userSignaturePhoto) return refuse('请用户签名')
  const refusal = owesSignature(call) || storeMaterials(world, order, sent)
  if (refusal) return refusal
  takeFields(order, sent)
  order.signatures.push(String(sent.userSignaturePhoto))
  return bill(call, order, '补录成功')
}

/** The customer as forms must name him, by the fields that the kind has. */
const NAMES = { userName: '用户姓名', companyName: '使用单位名称', certificationCompanyName: '证书单位名称' }
function faultOf(type: InstallationType, sent: Sent) {
  // Only names that the kind has among its fields are asked for, and the first empty one is
  // reported.
  const name = Object.entries(NAMES).find(([field]) => kindOf(type).fields.includes(field) && !sent[field])
  if (name) return `请输入${name[1]}`
  return !sent.contactPhoneNumber ? '请输入联系方式' : !sent.detailedAddress && '请输入详细地址'
}

/** Enters an order for all fitters to see or, where the form brings the work with it, one that is done. */
export const submit =
  (type: InstallationType) =>
  (sent: Sent, call: Call): unknown => {
    const { world, me } = call
    const { visit, completion = {}, documents } = kindOf(type)
    if (isListed(type) && !mayAdd(me)) return refuse('您没有新增工单的权限')
    const offices = officesOf(me)
    const office = Number(sent.officeId) ? officeOf(sent.officeId) : offices[0]
    // `includes` compares identity, so `officeOf` and `officesOf` must hand out the same objects.
    // Without a chosen office the first of his own is used; with none at all the form is refused.
    if (!office || !offices.includes(office)) return refuse('请选择办事处')
    const fault = faultOf(type, sent)
    if (fault) return refuse(fault)
    // A single completion photo is enough to count as done work, and then all the needed photos
    // are demanded below. Kinds that aren't listed are always entered as done.
    const isWorkDone = !isListed(type) || Object.keys(completion).some((name) => listOf(sent[name]).length)
    const order = newOrder({
      id: crypto.randomUUID(),
      type,
      officeId: office.id,
      deposit: Number(sent.deposit) || 0,
      adderId: me.id,
      ...(isWorkDone && { fitterId: me.id, acceptedAt: Date.now() }),
    })
    // The order isn't in the list yet, so a refused form leaves no order behind.
    const refusal =
      owesSignature(call) ||
      (isWorkDone && takePhotos(world, order, sent, { ...visit, ...completion }, documents)) ||
      storeMaterials(world, order, sent)
    if (refusal) return refusal
    takeFields(order, sent)
    if (isWorkDone) finish(order)
    else {
      const others = fitters(world).filter(({ id }) => id !== me.id)
      const text = `新增了工单「${kindOf(type).tile[1]}」，等待接单`
      notify(
        world,
        others.map(({ id }) => id),
        { about: 'safeOrder', id: order.id, text, from: me, operator: type },
      )
    }
    // Newest first, and only after the last refusal.
    orders(world).unshift(order)
    return bill(call, order, '提交成功')
  }
