// An interview's content while several people write it down. The service keeps whatever it was sent last, as a whole:
// so one's own changes are laid over what it has now before they are sent, and looked for afterwards.
//
// Two people answer the same question: 张伟 has sent "进展顺利" when 刘洋 types "需要支持".
// - 刘洋 loads before he sends: the sheet lays his line below the other, and "进展顺利\n需要支持" goes out.
// - His save was on its way already: "需要支持" takes the place of what 张伟 has sent. The sheet of 张伟 looks a few
//   seconds later, misses his line, and sends "需要支持\n进展顺利".
import { type Answer, type Content, isAnswered, isSame, serializeQuestionAnswer } from './answers'
import { mergeText } from './mergeText'

/** So long after a save somebody else's, begun before it, may still take its place: then it is looked for. */
export const SETTLE = 4000
/** The same over a bad network, for what nobody has seen yet, and so can't have taken away. */
const SLOWEST = 25000

const keyOf = (answer: Answer) => (typeof answer === 'string' ? answer.trim() : JSON.stringify(answer))
const linesOf = (text: Answer) => String(text).split('\n')

/** An answer that the service doesn't have yet, or may lose again, as the phone keeps it. */
export interface Kept {
  was: Answer
  now: Answer
  past: string[]
  /** Those of the past that may still be overtaken. */
  inDoubt?: string[]
}

/** `isText` tells the texts, which grow, from the choices, which are made anew. */
export function newSheet(isText: (at: number) => boolean, now = Date.now) {
  let mine: Content = []
  /** What the service has, as far as is known. */
  let stored: Content = []
  /**
   * For each answer what others hardly write by themselves: lines sent from here, choices given up here. With each stands
   * until when it may be overtaken, and 0 once it was seen to last.
   */
  let past: Map<string, number>[] = []
  let sent: Content = []
  let sentAt = 0

  function remember() {
    sent = mine
    sentAt = now()
    mine.forEach((own, at) => {
      const old = stored[at]!
      if (isSame(own, old)) return
      const before = linesOf(old)
      const keys = isText(at) ? linesOf(own).filter((line) => !before.includes(line)) : [old]
      for (const key of keys.map(keyOf)) {
        const until = past[at]!.get(key)
        // It has been there before; or somebody may well choose again what was chosen before.
        const isKnown = until !== undefined || (!isText(at) && isAnswered(old))
        past[at]!.set(key, Math.max(until ?? 0, sentAt + (isKnown ? SETTLE : SLOWEST)))
      }
    })
  }
  const inDoubt = () =>
    past.flatMap((keys, at) => [...keys].flatMap(([key, until]) => (until ? [{ at, key, until }] : [])))
  /** What has lasted, or was saved again by somebody else, is taken away from now on where others leave it out. */
  function trust(theirs: Content) {
    const isNews = [stored, sent].every((known) => known.some((one, at) => !isSame(one, theirs[at]!)))
    const isThere = (at: number, key: string) =>
      isText(at) ? String(theirs[at]).includes(key) : isSame(theirs[at]!, mine[at]!)
    for (const { at, key, until } of inDoubt())
      if (until <= now() || (isNews && isThere(at, key))) past[at]!.set(key, 0)
  }

  function mergeTexts(at: number, theirs: string) {
    const isOwn = (line: string) => past[at]!.has(line.trim())
    const isIn = (text: string, line: string) => text === line || (text.includes(line) && !isOwn(text))
    // A line that was just sent and isn't there was overtaken, not taken away.
    const isOvertaken = (line: string) =>
      past[at]!.get(line.trim()) && !linesOf(theirs).some((one) => isIn(one.trim(), line.trim()))
    const before = linesOf(stored[at]!).filter((line) => !isOvertaken(line))
    return mergeText(before.join('\n'), String(mine[at]), theirs, isOwn)
  }
  function merge(at: number, theirs: Answer): Answer {
    if (isText(at)) return mergeTexts(at, String(theirs))
    return past[at]!.get(keyOf(theirs)) || !isSame(mine[at]!, stored[at]!) ? mine[at]! : theirs
  }

  function type(at: number, answer: Answer) {
    mine = mine.map((one, index) => (index === at ? answer : one))
  }

  return {
    mine: () => mine,
    stored: () => stored,
    hasChanges: () => mine.some((one, at) => !isSame(one, stored[at]!)),
    /** Whether somebody's older save may still take the place of the last one. */
    isSettling: () => inDoubt().length > 0,
    /** What the service doesn't have or, with older saves still on their way, may lose again; by its place. */
    kept: () =>
      mine.flatMap((own, at): [number, Kept][] => {
        const keys = [...past[at]!]
        const inDoubt = keys.flatMap(([key, until]) => (until ? key : []))
        const isYoung = keys.length > 0 && now() < sentAt + SLOWEST
        const isSafe = isSame(own, stored[at]!) && !inDoubt.length && !isYoung
        return isSafe ? [] : [[at, { was: stored[at]!, now: own, past: keys.map(([key]) => key), inDoubt }]]
      }),
    /** Lays what was typed earlier, upon something older, over what the service has by now. */
    restore(kept: [number, Kept][]) {
      const theirs = stored
      sentAt = now()
      for (const [at, { was, now: own, past: keys, inDoubt = [] }] of kept) {
        if (theirs[at] === undefined) continue
        for (const key of keys) past[at]!.set(key, inDoubt.includes(key) ? now() + SLOWEST : 0)
        stored = stored.map((one, index) => (index === at ? was : one))
        type(at, own)
        type(at, merge(at, theirs[at]))
      }
      stored = theirs
    },
    type,
    /** What the service has now: one's own changes stay, laid over it. */
    take(theirs: Content) {
      if (!stored.length) {
        past = theirs.map(() => new Map())
        mine = theirs
      } else mine = theirs.map((one, at) => merge(at, one))
      trust(theirs)
      stored = theirs
    },
    /** All of it is on its way. */
    send() {
      remember()
      return mine
    },
    /** The service has it. */
    settle(sent: Content) {
      for (const { at, key, until } of inDoubt()) past[at]!.set(key, until + now() - sentAt)
      stored = sent.map(serializeQuestionAnswer)
    },
  }
}
