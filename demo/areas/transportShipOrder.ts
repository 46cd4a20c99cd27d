/*
 * Answers the calls about ship orders, which are for those who manage ships. The list and the
 * detail show an order through the same view, and the steps that change one come from another
 * module. Orders not yet finished can be handed on when their driver gives up his work.
 */
import { area, ok, type PageAsked, page } from '../answer'
import { managesShips } from '../transport/rights'
import { addShip, changePort, changeState, editShip, managedShip, settleShip } from '../transport/shipSteps'
import { shipOrders } from '../transport/store'
import { shipView } from '../transport/views'

export default area(
  {
    '/transport/shipOrder/list': ({ type, ...asked }: PageAsked & { type: string }, call) => {
      // Others see an empty list here, while the detail goes through managedShip. The type comes
      // as text and is compared as a number.
      const seen = managesShips(call.world, call.me) ? shipOrders(call.world) : []
      return page(
        seen.filter((one) => one.type === Number(type)),
        asked,
        (one) => shipView(call, one),
      )
    },
    '/transport/shipOrder/detail': ({ id }: { id: string }, call) => ok(shipView(call, managedShip(id, call))),
    '/transport/shipOrder/add': addShip,
    '/transport/shipOrder/edit': editShip,
    '/transport/shipOrder/adjustPort': changePort,
    '/transport/shipOrder/statusEdit': changeState,
    '/transport/shipOrder/settlement': settleShip,
  },
  {
    unfinished: (world, person) =>
      shipOrders(world)
        .filter(({ driverId, status }) => driverId === person.id && status < 4)
        .map((one) => ({
          about: 'platform',
          id: one.id,
          title: '船运单',
          // Puts the new person on the stored order itself. Unlike with car orders, he is not
          // entered as a driver.
          give: (id) => {
            one.driverId = id
          },
        })),
  },
)
