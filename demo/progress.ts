// What people have reported of their tasks on the way.
import { idOf } from './company'
import { DAY } from './time'
import { records } from './world'

export interface ProgressEntry {
  id: string
  taskId: string
  authorId: string
  /**
   * In milliseconds, as Date.now() counts.
   */
  time: number
  takeTime: number
  confidenceValue: number
  contents: string
  progress: number
}

/**
 * The order matters, since the entries are taken apart by place below; days counts back from now.
 */
type Sample = [days: number, author: string, hours: number, hearts: number, progress: number, text: string]
/**
 * The keys are ids of tasks. Nothing sorts the entries later, so each list has to be written
 * latest first.
 */
const SAMPLES: Record<string, Sample[]> = {
  'task-1': [
    [0, '陈志远', 2, 4, 0.5, '弱网提示的文案已确认，明天开始联调。'],
    [1, '李思涵', 5.5, 3, 0.5, '图形验证接入完成。\n发现倒计时在切换应用后不准，已记录。'],
    [2, '陈志远', 4, 4, 0.25, '短信验证码接口联调通过。'],
  ],
  'task-hangAsked-creator': [
    [0, '李思涵', 3, 4, 0.5, '等待市政平台开通测试账号，其余字段已对接。'],
    [3, '李思涵', 6, 3, 0.25, '报警数据的格式已确认，共 14 个字段。'],
  ],
  'task-running-askedChecker': [[1, '李思涵', 4, 2, 0.2, '推送规则比预想的复杂，可能需要延期。']],
}
/** Latest first, task by task. */
export const progressEntries = records('progress', () =>
  Object.entries(SAMPLES)
    .flatMap(([taskId, samples]) => samples.map((sample) => ({ taskId, sample })))
    .map(({ taskId, sample }, index): ProgressEntry => {
      // The index runs on across the tasks: task-1 takes progress-1 to progress-3, the next task
      // begins with progress-4.
      const [days, author, takeTime, confidenceValue, progress, contents] = sample
      // A minute is taken off, so that an entry of 0 days already lies in the past.
      const time = Date.now() - days * DAY - 60000
      return {
        id: `progress-${index + 1}`,
        taskId,
        authorId: idOf(author),
        time,
        takeTime,
        confidenceValue,
        contents,
        progress,
      }
    }),
)
