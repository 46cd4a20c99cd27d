// Until the gas utility's orders have an area of their own.
import { area } from '../answer'
import { sampleMessages } from '../samples'

export default area(
  {},
  {
    messages: sampleMessages(
      [1.6, 'safeOrder', 'safe-order-1', '工单「幸福里小区 3 栋安全装置加装」已指派给您', '', 6],
      [9.1, 'safeOrder', 'calibration-1', '工单「百味餐厅探测器校准」已完成，等待客户确认', '', 2],
    ),
  },
)
