// What the demo's assistant answers. It is no language model: the words of a question choose one of these answers, which
// are written from the company's real records.
import type { Call } from '../answer'
import { colleagueIn, isAboutStranger } from './asked'
import { proposeStandards, proposeTask } from './cards'
import { contribution, targetsNow, tasksOf, waitingTasks } from './facts'
import { longText } from './long'
import type { Script } from './script'

const ABOUT = `我是演示服务里的助手，只会按脚本回答，不是语言模型。数据都来自演示公司的真实记录，您可以试试：

- 查我待操作的任务
- 分析我本周的贡献
- 我本月的目标有哪些？
- 给张伟派一个任务：核对合同
- 拟一套协作方面的行为标准
- 写一篇长文`

const TEXT = '这是一段会遇到意外的回答。无论中途发生什么，它最终都会完整地出现在自己的问题下面。'

function tasksAsked(call: Call, question: string): Script {
  const colleague = colleagueIn(call, question)
  if (isAboutStranger(call, question)) return { text: '公司里没有您说的这位在职同事，请核对姓名后再试。' }
  return colleague ? tasksOf(call, colleague) : waitingTasks(call)
}
const ownOnly =
  (write: (call: Call) => Script) =>
  (call: Call, question: string): Script => {
    const colleague = colleagueIn(call, question)
    return colleague ? { text: `这方面我只能查询您本人的数据，看不到${colleague.name}的。` } : write(call)
  }

const SCRIPTS: [words: RegExp, write: (call: Call, question: string) => Script][] = [
  [/出错/, () => ({ text: '正在查询，', error: '模型服务繁忙，本次回答没有完成' })],
  [/断流/, () => ({ text: TEXT.repeat(6), breaks: true })],
  [/日志过期/, () => ({ text: TEXT.repeat(2), refusals: 1 })],
  [/长文/, () => longText()],
  [/行为标准/, (call) => proposeStandards(call)],
  [/(派|建|创建|安排).*任务/, proposeTask],
  [/任务|待办/, tasksAsked],
  [/贡献/, ownOnly(contribution)],
  [/目标/, ownOnly(targetsNow)],
]
export const scriptFor = (call: Call, question: string): Script =>
  SCRIPTS.find(([words]) => words.test(question))?.[1](call, question) ?? { text: ABOUT }
