// Two people have changed the same text: nothing that either of them has written gets lost, or stands there twice.

/** Blanks are no difference between lines. */
export const tidy = (line: string) => line.replace(/\s+/g, ' ').trim()
/** What it says, and how it was typed. */
interface Line {
  text: string
  typed: string
}
const linesOf = (text: string) => text.split('\n').map((typed): Line => ({ text: tidy(typed), typed }))
const isLike = (one: Line[], other: Line[]) =>
  one.length === other.length && one.every(({ text }, at) => text === other[at]!.text)
const count = (lines: Line[], { text }: Line) => lines.filter((line) => line.text === text).length

/** Where each line of `before` stands in `now`, -1 where it doesn't any more. */
function placesIn(before: Line[], now: Line[]) {
  // How many lines the rest of both has in common, from each pair of lines on.
  const common = Array.from({ length: before.length + 1 }, () => new Array<number>(now.length + 1).fill(0))
  for (let i = before.length - 1; i >= 0; i--)
    for (let j = now.length - 1; j >= 0; j--)
      common[i]![j] =
        before[i]!.text === now[j]!.text ? common[i + 1]![j + 1]! + 1 : Math.max(common[i + 1]![j]!, common[i]![j + 1]!)
  let j = 0
  return before.map(({ text }, i) => {
    while (j < now.length && text !== now[j]!.text && common[i]![j + 1]! > common[i + 1]![j]!) j++
    return text === now[j]?.text ? j++ : -1
  })
}

/** Lines between two that neither has touched. What was written anew follows the line whose place it takes, or the others'. */
function mergeLines(before: Line[], mine: Line[], theirs: Line[]) {
  if (isLike(before, theirs)) return mine
  if (isLike(before, mine)) return theirs
  let added = mine.filter((line) => line.text && !count(before, line) && !count(theirs, line))
  // Somebody has begun a line and is about to go on there.
  if (mine.length > before.length && !mine.at(-1)!.text) added.push(mine.at(-1)!)
  const merged = theirs.flatMap((line) => {
    if (!line.text || count(mine, line) || !count(before, line)) return [line]
    const here = added
    added = []
    return here
  })
  return [...merged.filter((line, at) => line.text || at), ...added]
}

export function mergeText(before: string, mine: string, theirs: string) {
  const [old, own, other] = [before, mine, theirs].map(linesOf) as [Line[], Line[], Line[]]
  if (isLike(old, other)) return mine
  const [inOwn, inOther] = [placesIn(old, own), placesIn(old, other)]
  const merged: Line[] = []
  let [from, ownFrom, otherFrom] = [0, 0, 0]
  for (let at = 0; at <= old.length; at++) {
    const isEnd = at === old.length
    const [ownTo, otherTo] = isEnd ? [own.length, other.length] : [inOwn[at]!, inOther[at]!]
    if (ownTo < 0 || otherTo < 0) continue
    const between = mergeLines(old.slice(from, at), own.slice(ownFrom, ownTo), other.slice(otherFrom, otherTo))
    merged.push(...between, ...(isEnd ? [] : [own[ownTo]!]))
    ;[from, ownFrom, otherFrom] = [at + 1, ownTo + 1, otherTo + 1]
  }
  // One of them may have put a line elsewhere.
  const isNew = (line: Line, at: number) =>
    !line.text || count(merged.slice(0, at), line) < Math.max(count(own, line), count(other, line))
  return merged
    .filter(isNew)
    .map(({ typed }) => typed)
    .join('\n')
}

/** Where the cursor stands in the merged text: in the line that it stood in. */
export function caretIn(before: string, caret: number, now: string) {
  const above = before.slice(0, caret).split('\n')
  const lines = now.split('\n')
  const at = lines.lastIndexOf(before.split('\n')[above.length - 1]!)
  if (at < 0) return now.length
  return lines.slice(0, at).reduce((sum, line) => sum + line.length + 1, 0) + above[above.length - 1]!.length
}
