// The fitter's backpack, and the bills that he signs for what goes in and out.
import { area, find, ok, type PageAsked, page, refuse } from '../answer'
import { backpackOf, billLines, billRow, billsOf, confirm, isOpen, toolsOf } from '../gas/backpack'
import { BACKPACK } from '../gas/kinds'
import { itemOf } from '../gas/prices'
import { textOf } from '../time'

/**
 * Each handler starts from the user's own things, his tools, his stock or his bills, so no call
 * can name another person.
 */
export default area(
  {
    '/plugin/vornelDigital/myBackpack/tool/list': (asked: PageAsked, { world, me }) =>
      page(toolsOf(world, me.id), asked, ({ time, ...tool }) => ({ ...tool, dispatchTime: textOf(time) })),
    '/plugin/vornelDigital/myBackpack/consumable/list': (asked: PageAsked, { world, me }) =>
      page([...backpackOf(world, me.id)], asked, ([materialCode, quantity]) => {
        // The price list gives a row by position, and the first and third places are skipped. A
        // code that it does not know leaves name and unit undefined, but the row with its quantity
        // is still shown.
        const [, servicePriceName, , unitName] = itemOf(materialCode) ?? []
        // The material code also serves as the id of the row.
        return { officeServicePriceId: materialCode, servicePriceName, materialCode, quantity, unitName }
      }),
    '/plugin/vornelDigital/myBackpack/bill/list': (asked: PageAsked, { world, me }) =>
      page(billsOf(world, me), asked, (one) => billRow(one, me)),
    '/plugin/vornelDigital/myBackpack/bill/detail': ({ id }: { id: string }, { world, me }) => {
      // Searched among the user's own bills, so that of another fitter is answered as not
      // existing.
      const bill = find(billsOf(world, me), id, '单据不存在')
      return ok({ ...billRow(bill, me), detailList: billLines(bill) })
    },
    '/plugin/vornelDigital/myBackpack/bill/confirm': (
      { id, signUrl }: { id: string; signUrl: string },
      { world, me },
    ) => {
      const bill = find(billsOf(world, me), id, '单据不存在')
      // A bill is confirmed once. Without this a second call would run confirm on it again and
      // replace the signature.
      if (!isOpen(bill)) return refuse('该单据已确认')
      // Checked before confirm, so a bill without a signature stays open and can be sent again.
      if (!signUrl) return refuse('请先签名')
      confirm(world, bill, signUrl)
      return ok(null, '确认成功')
    },
  },
  { counts: (world, me) => ({ [BACKPACK]: billsOf(world, me).filter(isOpen).length || -1 }) },
)
