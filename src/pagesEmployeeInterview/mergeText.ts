// Two people have changed the same text: nothing that either of them has written gets lost, or stands there twice.

const isSameLine = (one = '', other = '') => one.trim() === other.trim()
const has = (lines: string[], line: string) => lines.some((one) => isSameLine(one, line))

/** Where each line of `before` stands in `now`, -1 where it doesn't any more. */
function placesIn(before: string[], now: string[]) {
  // How many lines the rest of both has in common, from each pair of lines on.
  const common = Array.from({ length: before.length + 1 }, () => new Array<number>(now.length + 1).fill(0))
  for (let i = before.length - 1; i >= 0; i--)
    for (let j = now.length - 1; j >= 0; j--)
      common[i]![j] = isSameLine(before[i], now[j])
        ? common[i + 1]![j + 1]! + 1
        : Math.max(common[i + 1]![j]!, common[i]![j + 1]!)
  let j = 0
  return before.map((line, i) => {
    while (j < now.length && !isSameLine(line, now[j]) && common[i]![j + 1]! > common[i + 1]![j]!) j++
    return j < now.length && isSameLine(line, now[j]) ? j++ : -1
  })
}

/** Lines between two that neither has touched. What was written anew follows the line whose place it takes, or the others'. */
function mergeLines(before: string[], mine: string[], theirs: string[], isOwn: (line: string) => boolean) {
  const isLike = (one: string[], other: string[]) =>
    one.length === other.length && one.every((line, at) => isSameLine(line, other[at]))
  if (isLike(before, theirs)) return mine
  if (isLike(before, mine) || isLike(mine, theirs)) return theirs
  let added = mine.filter((line) => line.trim() && !has(before, line) && !has(theirs, line))
  // Somebody has begun a line and is about to go on there.
  if (mine.length > before.length && !mine[mine.length - 1]!.trim()) added.push('')
  const merged = theirs.flatMap((line) => {
    if (!line.trim() || has(mine, line) || !(has(before, line) || isOwn(line))) return [line]
    const here = added
    added = []
    return here
  })
  return [...merged.filter((line, at) => line.trim() || at), ...added]
}

/** `isOwn` tells older lines of one's own, which the present ones replace wherever they come back. */
export function mergeText(before: string, mine: string, theirs: string, isOwn = (_: string) => false) {
  if (theirs === before) return mine
  if (mine === before) return theirs
  const [old, own, other] = [before, mine, theirs].map((text) => text.split('\n')) as [string[], string[], string[]]
  const [inOwn, inOther] = [placesIn(old, own), placesIn(old, other)]
  const merged: string[] = []
  let [from, ownFrom, otherFrom] = [0, 0, 0]
  for (let at = 0; at <= old.length; at++) {
    const isEnd = at === old.length
    const [ownTo, otherTo] = isEnd ? [own.length, other.length] : [inOwn[at]!, inOther[at]!]
    if (ownTo < 0 || otherTo < 0) continue
    merged.push(
      ...mergeLines(old.slice(from, at), own.slice(ownFrom, ownTo), other.slice(otherFrom, otherTo), isOwn),
      ...(isEnd ? [] : [own[ownTo]!]),
    )
    ;[from, ownFrom, otherFrom] = [at + 1, ownTo + 1, otherTo + 1]
  }
  return merged.join('\n')
}

/** Where the cursor stands in the merged text: in the line that it stood in. */
export function caretIn(before: string, caret: number, now: string) {
  const above = before.slice(0, caret).split('\n')
  const lines = now.split('\n')
  const at = lines.lastIndexOf(before.split('\n')[above.length - 1]!)
  if (at < 0) return now.length
  return lines.slice(0, at).reduce((sum, line) => sum + line.length + 1, 0) + above[above.length - 1]!.length
}
