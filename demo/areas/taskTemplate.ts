// Automated tasks and rewards, from which tasks are yet to come.
import { area, type Call, ok, refuse } from '../answer'
import { isToCome } from '../tasks/moves'
import { records } from '../world'

type Keys = 'title' | 'isDraft' | 'startDate' | 'duration' | 'cycleType' | 'cycle' | 'rewardDepIds' | 'peopleNumber'
/**
 * Numbers, flags and even the list of departments come as text, which is why the checks convert
 * them and compare with 'true' or '[]'.
 */
type Sent = { [key in Keys | 'count' | 'cancelTime']?: string } & { exeIds?: string[] }
type Check = [wrong: boolean, message: string]

/** What people have published, as they sent it. */
const published = records('taskTemplates', (): (Sent & { id: string })[] => [])

/**
 * The form !(Number(x) > 0) also catches a missing or unreadable number: that gives NaN, and NaN >
 * 0 is false. With Number(x) <= 0 it would slip through.
 */
const ofRule = ({ startDate, duration, cycleType, cycle }: Sent): Check[] => [
  [!startDate || !(Number(duration) > 0), '请设置自动化参数'],
  [cycleType !== '1' && !cycle, '未选发送周期'],
]

/**
 * With a cycleType the reward repeats, and cancelTime is a length that must be above 0. Without
 * one it goes out once, and cancelTime is a moment that must lie ahead.
 */
const ofReward = (sent: Sent): Check[] => [
  [!sent.rewardDepIds || sent.rewardDepIds === '[]', '请选择部门'],
  [!(Number(sent.peopleNumber) > 0), '请输入领取人数'],
  [!(Number(sent.count) > 0), '请输入每人领取次数'],
  ...(sent.cycleType
    ? [...ofRule(sent), [!(Number(sent.cancelTime) > 0), '请输入撤回时长'] as Check]
    : ([
        [!(Number(sent.duration) > 0), '请输入执行时长'],
        [!isToCome(sent.cancelTime), '撤回时间必须晚于当前时间'],
      ] as Check[])),
]

const add =
  (checksOf: (sent: Sent) => Check[]) =>
  (sent: Sent, { world }: Call) => {
    // A draft needs nothing but a title. The order counts, since the first check that fails gives
    // the message.
    const checks: Check[] = [
      [!sent.title?.trim(), '任务标题不能为空'],
      ...(sent.isDraft === 'true' ? [] : checksOf(sent)),
    ]
    const problem = checks.find(([wrong]) => wrong)
    if (problem) return refuse(problem[1])
    const id = crypto.randomUUID()
    // The id stands last, so it replaces one that was sent along.
    published(world).push({ ...sent, id })
    return ok({ id }, sent.isDraft === 'true' ? '已存为便签' : '发布成功')
  }

export default area({
  '/task/autoTask/add': add((sent) => [[!sent.exeIds?.length, '负责人不能为空！'], ...ofRule(sent)]),
  '/task/rewardTask/add': add(ofReward),
})
