// What an order costs.
import { cents } from '../numbers'
import type { Order } from './record'

type Costly = Pick<Order, 'fields' | 'materials'>

/** What the fitter asks for beside the materials. */
export const feeOf = ({ fields }: Costly) => Number(fields.totalAmount) || 0
export function costOf(order: Costly) {
  const amount = cents(order.materials.reduce((sum, { payableAmount = 0 }) => sum + payableAmount, feeOf(order)))
  const discount = amount >= 200 ? 20 : 0
  return { amount, discount, price: cents(amount - discount) }
}
