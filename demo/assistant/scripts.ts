// What the demo's assistant answers. It is no language model: the words of a question choose one of these answers, which
// are written from the company's real records.
import type { Call } from '../answer'
import { colleagueIn, headOf, isAboutStranger } from './asked'
import { contribution, targetsNow, tasksOf, waitingTasks } from './facts'
import { longText } from './long'
import { proposeNote, proposeStandards, proposeTarget, proposeTask } from './proposals'
import type { Script } from './script'

/**
 * The answer when no row matches. Each sample line below has to keep matching a row of WISHES or
 * ANSWERS, or trying it would only bring this text back.
 */
const ABOUT = `我是演示服务里的助手，只会按脚本回答，不是语言模型。数据都来自演示公司的真实记录，您可以试试：

- 查我待操作的任务
- 分析我本周的贡献
- 我本月的目标有哪些？
- 给张伟派一个任务：核对合同
- 记一个便签：预订下周的会议室
- 创建一个目标：签下三家新客户
- 拟一套协作方面的行为标准
- 写一篇长文`

/**
 * Has 41 characters and is written 4 at a time, so six copies make 62 pieces. The break comes
 * after piece 20, which a single copy with its 11 pieces would never reach.
 */
const TEXT = '这是一段会遇到意外的回答。无论中途发生什么，它最终都会完整地出现在自己的问题下面。'

function tasksAsked(call: Call, question: string): Script {
  const colleague = colleagueIn(call, question)
  if (isAboutStranger(call, question)) return { text: '公司里没有您说的这位在职同事，请核对姓名后再试。' }
  return colleague ? tasksOf(call, colleague) : waitingTasks(call)
}
const ownOnly =
  (write: (call: Call) => Script) =>
  (call: Call, question: string): Script =>
    question.includes('谁') || colleagueIn(call, question)
      ? { text: '这方面我只能查询您本人的数据，看不到同事的。' }
      : write(call)

type Row = [words: RegExp, write: (call: Call, question: string) => Script]
/** What it is to do. */
const WISHES: Row[] = [
  [/行为标准/, proposeStandards],
  [/[建记写加].*便签/, proposeNote],
  [/(派|建|安排).*任务/, proposeTask],
  [/[建定设].*目标/, proposeTarget],
  [
    /改[到成为]|修改|取消|删[除掉]|关闭|驳回|转发|延期/,
    () => ({ text: '我只能新建任务、便签、目标和行为标准，不能改动已有的内容。请打开它的详情页操作。' }),
  ],
]
/** What it is to tell. */
const QUESTION = /^(帮我)?查|哪|谁|吗|多少|什么|[?？]/
/**
 * The first match wins: a question that names both 任务 and 目标 is answered with tasks, and 出错 beats
 * them both.
 */
const ANSWERS: Row[] = [
  [/出错/, () => ({ text: '正在查询，', error: '模型服务繁忙，本次回答没有完成' })],
  [/断流/, () => ({ text: TEXT.repeat(6), breaks: true })],
  [/日志过期/, () => ({ text: TEXT.repeat(2), refusals: 1 })],
  [/长文/, longText],
  [/任务|待办/, tasksAsked],
  [/贡献/, ownOnly(contribution)],
  [/目标/, ownOnly(targetsNow)],
]
export function scriptFor(call: Call, question: string): Script {
  // A question skips the wishes, so asking about tasks proposes none. Otherwise wishes go first,
  // because "给张伟派一个任务" also matches 任务 among the answers and would merely list tasks.
  const rows = QUESTION.test(headOf(question)) ? ANSWERS : [...WISHES, ...ANSWERS]
  return rows.find(([words]) => words.test(question))?.[1](call, question) ?? { text: ABOUT }
}
