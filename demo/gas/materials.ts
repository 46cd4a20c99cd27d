// The materials on an order, as forms send them.
import type { Material } from '../../src/api/vornelDigital'
import { refuse } from '../answer'
import { cents } from '../numbers'
import type { World } from '../world'
import { backpackOf } from './backpack'
import { type Kind, kindOf } from './kinds'
import { priced } from './prices'
import type { Order } from './record'

type Sent = Record<string, unknown>
type Row = Order['materials'][number]

const sentRows = ({ materials }: Kind, sent: Sent) =>
  Object.entries(materials).flatMap(([name, materialType]) =>
    ((sent[name] ?? []) as Material[]).map((row) => ({ row, materialType })),
  )

/** What the order would have then: rows that are stored keep their place, others join them. */
function wanted(order: Order, sent: Sent): Row[] | string {
  const gone = (sent.deleteInstallationMaterialIds ?? []) as string[]
  const rows = order.materials.filter(({ id }) => !gone.includes(id)).map((row) => ({ ...row }))
  for (const { row, materialType } of sentRows(kindOf(order.type), sent)) {
    const quantity = Number(row.quantity)
    if (!(quantity > 0)) return `请填写${row.serviceName}的数量`
    const isSame = (one: Row) => one.materialType === materialType && one.servicePriceId === row.id
    // No form holds a service twice: a colleague's may have stored it meanwhile.
    const known = rows.find(({ id }) => id === row.recordId) ?? rows.find(isSame)
    const price = priced(row.id, order.officeId)
    if (!known && !price) return `${row.serviceName}不在该办事处的价目表中，请重新添加`
    const unitPrice = price?.isOpen ? Number(row.unitPrice) : (known?.unitPrice ?? price!.unitPrice)
    const now = { quantity, unitPrice, payableAmount: cents(quantity * unitPrice) }
    if (known) Object.assign(known, now)
    else {
      const { serviceName, priceUnit } = price!
      const id = crypto.randomUUID()
      rows.push({ id, servicePriceId: row.id, serviceName, priceUnit, materialType, ...now })
    }
  }
  return rows
}

const count = (rows: Row[], officeId: number) => {
  const counts = new Map<string, number>()
  for (const { servicePriceId, quantity } of rows) {
    const price = priced(servicePriceId, officeId)
    if (price?.stocked) counts.set(price.code, (counts.get(price.code) ?? 0) + quantity)
  }
  return counts
}

/** Takes them out of the fitter's backpack, and puts there what is used no longer. Otherwise answers what it lacks. */
function take(world: World, order: Order, rows: Row[]) {
  const backpack = backpackOf(world, order.fitterId)
  const before = count(order.isFitted ? order.materials : [], order.officeId)
  const now = count(rows, order.officeId)
  const left = [...new Set([...before.keys(), ...now.keys()])].map((code) => {
    return [code, (backpack.get(code) ?? 0) + (before.get(code) ?? 0) - (now.get(code) ?? 0)] as const
  })
  const short = left.find(([, number]) => number < 0)
  if (short) {
    const row = rows.find(({ servicePriceId }) => priced(servicePriceId, order.officeId)?.code === short[0])
    const has = (backpack.get(short[0]) ?? 0) + (before.get(short[0]) ?? 0)
    return refuse(`${row?.serviceName}库存不足，背包中可用${has}${row?.priceUnit}`, 146)
  }
  for (const [code, number] of left) backpack.set(code, number)
  order.isFitted = rows.length > 0
}

/** Stores them. While the order waits, nobody has to have them yet. */
export function storeMaterials(world: World, order: Order, sent: Sent) {
  const rows = wanted(order, sent)
  if (typeof rows === 'string') return refuse(rows)
  const refusal = order.fitterId && take(world, order, rows)
  if (refusal) return refusal
  order.materials = rows
}
/** The customer doesn't want them now. The order keeps them for the next visit. */
export const putBack = (world: World, order: Order) => {
  take(world, order, [])
}
