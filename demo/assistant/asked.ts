// What a question says of people and tasks. Whatever isn't understood is said to be so, and never made up.
import type { Call } from '../answer'
import { atWork } from '../people'

/** Without what a wish is about. */
export const headOf = (question: string) => question.split(/[：:，,]/)[0] ?? ''

/** The colleagues whom a question names. */
export const colleaguesIn = ({ world, me }: Call, question: string) =>
  atWork(world).filter(({ id, name }) => id !== me.id && question.includes(name))
export const colleagueIn = (call: Call, question: string) => colleaguesIn(call, question)[0]

/** "给张伟派…", "派给张伟一个…", "安排张伟完成…" */
const WHO =
  /(?:给|让|安排)\s*(\p{Script=Han}{1,4}?)\s*(?=派|建|创建|新建|安排|分配|做|完成|处理|负责|去|一[个项]|[，,\s]|$)/u
/** Who is to do a task: by default who asks, nobody where the name is unknown. */
export function executorIn(call: Call, question: string) {
  const head = headOf(question)
  const name = WHO.exec(head)?.[1]
  const colleague = colleagueIn(call, head)
  if (colleague || !name || name === '我' || name.includes('任务')) return colleague ?? call.me
  return atWork(call.world).find((one) => one.name === name)
}

/** What it is to be about: "…：核对合同", "派个任务，核对合同", "派一个核对合同的任务". */
export const subjectIn = (question: string, kind: string) =>
  (/[：:]\s*(.+)$/s.exec(question) ??
    new RegExp(`${kind}[，,\\s]*([^给，,\\s].+)$`, 's').exec(question) ??
    new RegExp(`(?:一个|一项|一条)(.+?)的?${kind}`).exec(question) ??
    new RegExp(`(?:派|建|安排(?!一下)|完成|处理)(.+?)的${kind}`).exec(question))?.[1]?.trim()

/** "赵六的任务有哪些", and nobody has that name: not "我的", "本周的" or "待操作的". */
export const isAboutStranger = (call: Call, question: string) => {
  const owner = /(\p{Script=Han}{2,4})的(?:任务|待办)/u.exec(question)?.[1] ?? '我'
  return (
    !colleagueIn(call, question) && !owner.includes(call.me.name) && !/[我周天日月年待前后办新急]|操作|完成/.test(owner)
  )
}
