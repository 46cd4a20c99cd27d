/** About a screenful. */
const LENGTH = 1000
const FENCE = /^\s*(`{3,}(?!.*`)|~{3,})(.*)/
/** Whatever else begins a line may belong to what stands above it. */
const BEGINS_ANEW = /^(#|\*\*|[^\s\d\p{P}\p{S}])/u

/** Cuts a long text where each piece reads alike by itself. As it grows, all but the last piece of `before` stay. */
export function cut(text: string, before: string[] = []): string[] {
  const kept = before.slice(0, -1)
  const begun = kept.join('')
  const pieces = text.startsWith(begun) ? kept : []
  let start = pieces.length ? begun.length : 0
  let at = start
  let fence = ''
  let isAfterGap = false
  for (const line of text.slice(start).split('\n')) {
    if (at - start >= LENGTH && isAfterGap && !fence && BEGINS_ANEW.test(line)) {
      pieces.push(text.slice(start, at))
      start = at
    }
    const [, mark = '', rest = ''] = FENCE.exec(line) ?? []
    if (!fence) fence = mark
    else if (mark.startsWith(fence) && !rest.trim()) fence = ''
    isAfterGap = !line.trim()
    at += line.length + 1
  }
  return [...pieces, text.slice(start)]
}
