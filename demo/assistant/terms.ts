// What a question says of a new task besides its subject: until when, for how many points, who does it and who checks it.
import type { Call } from '../answer'
import type { Person } from '../company'
import { atWork } from '../people'
import { DAY, dayNumber, dayOf, isToCome, startOf, weekday } from '../time'

const WEEKDAYS = '一二三四五六日'
const COUNTS = '零一二三四五六七八九十'
const ofYear = (year: string, month: string, day: string) => `${year}-${month.padStart(2, '0')}-${day.padStart(2, '0')}`

/** How people call a day, and which day that is: YYYY-MM-DD. */
const DAYS: [words: RegExp, dayOf: (...parts: string[]) => string][] = [
  [/(今|明|后)[天日]/, (name) => dayOf(Date.now() + '今明后'.indexOf(name!) * DAY)],
  [
    /(下|本|这)?个?(?:周|星期)([一二三四五六日天])/,
    (week, name) => {
      const today = dayNumber(Date.now())
      const day = today - weekday(today) + WEEKDAYS.indexOf(name!.replace('天', '日'))
      const isNext = week ? week === '下' : day < today
      return dayOf(startOf(isNext ? day + 7 : day))
    },
  ],
  [/(\d{4})[-/年](\d{1,2})[-/月](\d{1,2})[日号]?/, (year, month, day) => ofYear(year!, month!, day!)],
  [
    /(\d{1,2})月(\d{1,2})[日号]/,
    (month, day) => {
      const today = dayOf(Date.now())
      const date = ofYear(today.slice(0, 4), month!, day!)
      return date < today ? ofYear(String(Number(today.slice(0, 4)) + 1), month!, day!) : date
    },
  ],
  [
    /(\d+|[一二两三四五六七八九十])天(?=之?以?内)/,
    (count) => dayOf(Date.now() + (Number(count) || COUNTS.indexOf(count!.replace('两', '二'))) * DAY),
  ],
]
const CLOCK = /^\s*(上午|中午|下午|晚上)?\s*(\d{1,2})(?:[:：](\d{2})|点(半)?)/
const BEFORE = /(?:截止(?:时间|日期)?|期限|最晚)(?:是|为|到|[:：])?\s*$/
const AFTER = /^\s*(?:之前|以前|前|截止|之内|以内|内)?(?:完成|交付|提交|做完|交(?=[，,。；;]|$))?/

interface Deadline {
  /** The words that say so. */
  words: string
  dueAt: string
}
/** A day by itself may belong to the subject, as in "准备周五的会议". */
function deadlineIn(text: string): Deadline | undefined {
  for (const [day, of] of DAYS) {
    const found = day.exec(text)
    if (!found) continue
    const [name, ...parts] = found
    const [before = ''] = BEFORE.exec(text.slice(0, found.index)) ?? []
    const rest = text.slice(found.index + name.length)
    const [clock = '', part = '', hour = '', minute, half] = CLOCK.exec(rest) ?? []
    const [after = ''] = AFTER.exec(rest.slice(clock.length)) ?? []
    if (!before && !after) continue
    const hours = Number(hour) + (/下午|晚上/.test(part) && Number(hour) < 12 ? 12 : 0)
    const evening = isToCome(`${of(...parts)} 18:00`) ? '18:00' : '23:59'
    const time = clock ? `${String(hours).padStart(2, '0')}:${minute ?? (half ? '30' : '00')}` : evening
    return { words: before + name + clock + after, dueAt: `${of(...parts)} ${time}` }
  }
}

/** "贡献点8", "奖励8点贡献" or, between commas, "8点". */
const POINTS =
  /贡献点?(?:是|为|[:：])?\s*(\d+(?:\.\d+)?)\s*点?|(?:价值|奖励)?\s*(\d+(?:\.\d+)?)\s*[个点]?贡献点?|(?<=[，,。；;]\s*)(\d+(?:\.\d+)?)\s*[点分](?=[，,。；;]|$)/
/** "审核人：王建国", or "由王建国审核" at the end of a clause. */
const partOf = (name: string, does: string) =>
  new RegExp(
    `${name}(?:是|为|[:：])?\\s*(\\p{Script=Han}{1,4})|[由让请](\\p{Script=Han}{1,4}?)(?:来|负责)?${does}(?=[，,。；;：:]|$)`,
    'u',
  )
const EXECUTOR = partOf('负责人', '负责')
const CHECKER = partOf('审核人', '审核')

export interface Terms {
  /** The question without all this. */
  rest: string
  dueAt?: string
  score?: number
  executor?: Person
  checker?: Person
  /** Why the task can't be as it was said. */
  fault?: string
}
/** Somebody whom it names for a part. */
function personIn({ world, me }: Call, question: string, part: RegExp) {
  const [words, ...names] = part.exec(question) ?? []
  const name = names.find(Boolean)
  const person = name === '我' ? me : atWork(world).find((one) => one.name === name)
  return { words, person, fault: name && !person ? `公司里没有「${name}」这位在职同事` : undefined }
}

export function termsIn(call: Call, question: string): Terms {
  const deadline = deadlineIn(question)
  const [points, ...numbers] = POINTS.exec(question) ?? []
  const executor = personIn(call, question, EXECUTOR)
  const checker = personIn(call, question, CHECKER)
  const said = [deadline?.words, points, executor.words, checker.words].filter((words) => words !== undefined)
  const isLate = deadline && !isToCome(deadline.dueAt)
  return {
    rest: said
      .reduce((text, words) => text.replace(words, ''), question)
      .replace(/[，,。；;\s]+(?=[，,。；;：:]|$)/g, ''),
    dueAt: deadline?.dueAt,
    score: points ? Number(numbers.find(Boolean)) : undefined,
    executor: executor.person,
    checker: checker.person,
    fault: executor.fault ?? checker.fault ?? (isLate ? `${deadline.dueAt} 已经过去` : undefined),
  }
}

/** Something that seems to be said of the task as well, and wasn't understood. */
export const unclearIn = (rest: string, subject: string) =>
  rest
    .split(/[，,。；;：:]/)
    .find(
      (clause) =>
        /截止|期限|前完成|内完成|贡献点|负责人|审核人/.test(clause) &&
        !clause.includes(subject) &&
        !subject.startsWith(clause),
    )
