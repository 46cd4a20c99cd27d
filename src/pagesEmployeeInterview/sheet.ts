// One answer of an interview that several people write down at once. The service keeps whatever it was sent last, as a
// whole: so one's own changes are laid over what it has now before they are sent, and looked for afterwards. Each event
// makes the next value of an answer; nothing else does.
//
// 张伟 has sent "进展顺利" when the save of 刘洋, who hadn't read that, puts "需要支持" in its place. 张伟 looks a few
// seconds later, misses his line, and sends "需要支持\n进展顺利".
import { soundsSame } from '@/common/merge'
import { textOf } from '@/common/sameText'
import { type Answer, isSame, linesOf } from './answers'
import { mergeText, tidy } from './mergeText'

/** So long a colleague's older save may be on its way, and undo what was sent meanwhile. */
const SLOWEST = 25000
/** Whoever undoes the same so often means it. */
const MOST = 3

/** A line or a choice that was added or taken away here. Hardly anybody else does the same by himself. */
interface Own {
  text: string
  /** Until then it may be undone by chance. */
  until: number
  /** How often it was. */
  times: number
  /** How the service gives it back, once that is known: it may store an emoji as "?". */
  as?: string
}
/** An answer, as the phone keeps it. */
export interface Written {
  /** As the service has it, as far as is known: what was written here in the user's own words. */
  read: Answer
  /** As the user has it. */
  mine: Answer
  /** Latest first. */
  own: Own[]
}

/** Until January 2027 the phone kept an answer in another form. */
export const revived = (kept: Written | { was: Answer; now: Answer }): Written =>
  'was' in kept ? { read: kept.was, mine: kept.now, own: [] } : kept

export const isUnsaved = ({ read, mine }: Written) => !isSame(read, mine)
/** Whether a colleague's older save may still undo the last one. */
export const isInDoubt = ({ own }: Written) => own.some(({ until }) => until)

/** All of it is on its way. */
export function sent({ read, mine, own }: Written, now = Date.now()): Written {
  const [before, lines] = [linesOf(read).map(tidy), linesOf(mine).map(tidy)]
  const changed = [...lines.filter((line) => !before.includes(line)), ...before.filter((line) => !lines.includes(line))]
  const latest = changed.map((text) => ({
    times: 0,
    ...own.find((one) => one.text === text),
    text,
    until: now + SLOWEST,
  }))
  return { read, mine, own: [...latest, ...own.filter(({ text }) => !changed.includes(text))] }
}

const has = (lines: string[], line: string) => lines.some((one) => tidy(one) === tidy(line))

/** How much longer or shorter one is than the other: an emoji that has become a "?" is no difference. */
const gap = (text: string, line: string) => Math.abs([...textOf(text)].length - [...textOf(line)].length)

/** What the service gives, in the user's own words where it is his. */
function inOwnWords(given: string[], read: string[], own: Own[]) {
  return given.map((line) => {
    const known = own.find(({ text, as }) => [text, as].includes(tidy(line)))
    const [heard] = own
      .filter(({ text, as }) => !as && soundsSame(text, line))
      .sort(
        (one, other) => gap(one.text, line) - gap(other.text, line) || +has(read, other.text) - +has(read, one.text),
      )
    const it = known ?? heard
    if (it) it.as ??= tidy(line)
    return it?.text ?? line
  })
}

/** The service has this by now. `grows`: several may write there at once; a choice is made anew. */
export function loaded({ read, mine, ...known }: Written, given: Answer, grows: boolean, now = Date.now()): Written {
  const own = known.own.map((one) => ({ ...one }))
  const inDoubt = (line: string) =>
    tidy(line) || !grows
      ? own.find(({ text, until, times }) => until && times < MOST && text === tidy(line))
      : undefined
  const [before, lines] = [linesOf(read), linesOf(mine)]
  const theirs = grows && typeof given === 'string' ? inOwnWords(linesOf(given), before, own) : linesOf(given)

  // A colleague's older save may have taken away what was just added, and brought back what was just taken away.
  const isThere = (line: string) =>
    theirs.some((one) => one.includes(tidy(line)) && (!inDoubt(one) || has([one], line)))
  const gone = before.filter((line) => inDoubt(line) && !isThere(line))
  const back = theirs.filter((line) => inDoubt(line) && !has([...before, ...lines], line))
  const undone = new Set((grows ? gone : back).map(inDoubt))
  const left = own.flatMap((one) => {
    if (undone.has(one)) return [{ ...one, times: one.times + 1 }]
    if (one.until > now) return [one]
    return has(theirs, one.text) ? [{ ...one, until: 0 }] : []
  })
  if (!grows) return { read: given, mine: back.length || !isSame(read, mine) ? mine : given, own: left }
  const merged = mergeText(
    before.filter((line) => !gone.includes(line)).join('\n'),
    lines.join('\n'),
    theirs.filter((line) => !back.includes(line)).join('\n'),
  )
  const answer = (all: string[]) => (Array.isArray(given) ? all.filter(Boolean) : all.join('\n'))
  return { read: answer(theirs), mine: answer(merged.split('\n')), own: left }
}
