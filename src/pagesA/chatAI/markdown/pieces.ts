/** About a screenful. */
const LENGTH = 1000
const FENCE = /^\s*(`{3,}(?!.*`)|~{3,})(.*)/
/** Whatever else begins a line may belong to what stands above it. */
const BEGINS_ANEW = /^(#|\*\*|[^\s\d\p{P}\p{S}])/u

/** Cuts a long text where each piece reads alike by itself. As the text grows, all but the last piece stay. */
export function cut(text: string): string[] {
  const pieces: string[] = []
  let start = 0
  let at = 0
  let fence = ''
  let isAfterGap = false
  for (const line of text.split('\n')) {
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
