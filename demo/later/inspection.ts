// Until equipment inspection and assurance duty have an area of their own.
import { area, ok, refuse } from '../answer'
import { sampleMessages, sampleWork } from '../samples'

export default area(
  {
    '/assuranceTask/qrcode/resolve': ({ content }: { content: string }) => {
      // The scanned text is cut at its bars and the third piece is the id: 'a|b|status-7' gives
      // 'status-7', and whatever follows a third bar is ignored. Fewer than two bars leave
      // undefined and a bare second bar leaves an empty piece; both are refused rather than
      // answered with an empty id.
      const objectId = content.split('|')[2]
      return objectId ? ok({ targetType: 'objectStatus', objectId }) : refuse('二维码无效')
    },
  },
  {
    messages: sampleMessages(
      [0.5, 'inspectionTask', 'inspection-task-1', '泵房二号泵的巡检任务将于今天 18:00 截止'],
      [3.3, 'inspectionPlan', 'inspection-plan-1', '您已加入巡检计划「仓库消防设施周检」'],
    ),
    pending: sampleWork(
      [68, 9, '设备巡检', '田野', '超期 3 小时', '去巡检', 'inspection-task-1', { timeClass: 'over_time' }],
      [101, 13, '保障任务', '姜大卫', '剩余 5 小时', '去提交', 'assurance-1', { assuranceTaskTargetType: 'task' }],
      [
        112,
        13,
        '保障反馈',
        '范思哲',
        '收到 2 条新反馈',
        '查看',
        'assurance-2',
        { assuranceTaskTargetType: 'feedback' },
      ],
    ),
  },
)
