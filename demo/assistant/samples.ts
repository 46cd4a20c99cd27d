// What the first user has asked already: one long conversation, to be read back page by page, and one of today.
import { idOf } from '../company'
import { DAY, lately } from '../time'
import type { World } from '../world'

const MINUTE = 60000
const PAST: [question: string, answer: string][] = [
  ['周会应该先讲什么？', '先讲**结论**：本周完成了什么、还差什么，再讲需要谁支持。'],
  ['帮我把“推进一下”说得更具体', '“请在周三 18:00 前给出报价初稿，由我当天确认。”'],
  ['怎么拆分一个两周的任务？', '1. 写出验收标准\n2. 按可独立检查的结果拆成 3 到 5 步\n3. 每步写明负责人与截止时间'],
  ['日报写多长合适？', '三行就够：**结果**、**阻碍**、**明天的第一件事**。'],
  ['同事总是延期怎么办？', '先确认是估时偏差还是优先级冲突；前者缩短检查周期，后者由您重新排序。'],
  [
    '任务和目标有什么区别？',
    '| | 任务 | 目标 |\n| --- | --- | --- |\n| 看什么 | 做完没有 | 结果到了多少 |\n| 周期 | 几天 | 月或季度 |',
  ],
]
/**
 * More than there are pairs in PAST, which therefore come round again under new numbers.
 */
const LENGTH = 45

const done = { status: 2, error: '' } as const
/** The oldest first. */
const long = () =>
  Array.from({ length: LENGTH }, (_, at) => {
    // Number 45 has at 44, and 44 % 6 is 2, so it repeats the third pair.
    const [question, answer] = PAST[at % PAST.length]!
    // Twenty minutes apart: the first question lies 15 hours before lately(3), the last 20
    // minutes. All of them fall after the talk's createdAt, a full day before.
    const askedAt = lately(3) - (LENGTH - at) * 20 * MINUTE
    const times = { askedAt, endedAt: askedAt + MINUTE }
    return { ...done, ...times, requestId: `answer-${at + 1}`, question: `第 ${at + 1} 问：${question}`, answer }
  })

/**
 * Both talks belong to the same person, today's first. Their request ids differ, so an answer can
 * be found by its id alone.
 */
export function sampleTalks(_: World) {
  const userId = idOf('陈志远')
  const today = lately(0.2)
  const jobs = [
    {
      ...done,
      requestId: 'answer-today',
      question: '帮我写一句给新同事的欢迎语',
      answer: '欢迎加入！第一周先熟悉流程、认识同事，有问题随时问我。',
      askedAt: today,
      endedAt: today + 5000,
    },
  ]
  return [
    { id: 'talk-today', userId, name: '给新同事的欢迎语', createdAt: today, changedAt: today, jobs },
    { id: 'talk-long', userId, name: '管理方法问答', createdAt: lately(3) - DAY, changedAt: lately(3), jobs: long() },
  ]
}
