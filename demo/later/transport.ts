// Until transport orders have an area of their own.
import { area, ok } from '../answer'
import { leads } from '../people'
import { sampleMessages } from '../samples'

export default area(
  { '/transport/config': (_, { world, me }) => ok({ role: leads(world, me) ? 3 : 2 }) },
  {
    messages: sampleMessages(
      [0.9, 'carOrder', 'car-order-1', '已确认送达：华成仪表，12 箱', '田野'],
      [6.3, 'carOrder', 'car-order-2', '提交了新的汽运订单，等待派车', '任我行'],
    ),
  },
)
