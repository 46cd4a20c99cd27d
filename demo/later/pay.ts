// Until pay, welfare and leave have an area of their own.
import { area } from '../answer'
import { sampleMessages, sampleReasons, sampleWork } from '../samples'

/**
 * The leave request 'holiday-2' stands in the messages and in the pending work alike. Both lists
 * must keep the same id, or the two entries no longer lead to one record.
 */
export default area(sampleReasons('/user/nonWorking/overrule'), {
  messages: sampleMessages(
    [1.8, 'salary', 'Paid:salary-1', '您的工资条已发放，请查收'],
    [2.1, 'leave', 'holiday-1', '通过了您的调休申请：2 天', '潘悦'],
    [2.4, 'welfare', 'welfare-apply-1', '您兑换的福利「电影票两张」已发放，请到前台领取'],
    [6.2, 'leave', 'holiday-2', '的请假申请等待您审批', '周启明'],
    [7.1, 'salary', 'AppealHandled:salary-2', '您的工资申诉已处理，请查看结果'],
    [7.2, 'welfare', 'welfare-apply-2', '您兑换的福利「年度体检套餐」已预约成功'],
  ),
  pending: sampleWork(
    [2, 6, '请假申请', '周启明', '事假 2 天', '审批', 'holiday-2', { delayTip: '明天开始休假，请尽快审批' }],
    [57, 8, '福利申请', '丁一', '年度体检套餐', '审批', 'welfare-apply-2'],
  ),
  // Status 1 alone gets a word; for others the field is still there, but empty.
  profile: (_, { status }) => ({ workStatusStr: status === 1 ? '在岗' : '' }),
})
