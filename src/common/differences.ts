// What two people have changed in one record, as the user reads it: by names, never by codes or ids.
import { type Naming, rowsFor } from './form'
import { type Clash, isRecord } from './merge'
import { plainText } from './richText/plainText'

const NAMES = ['name', 'title', 'label', 'text', 'fileName']
const CODED = ['choice', 'chips']
/** A code or an id says nothing to anybody. */
const isCode = (text: string) => /^[\w-]*$/.test(text)

/** Nothing where there are no words. */
export function wordsOf(value: unknown, { key = '', label, kind = '', options }: Naming = {}): string {
  if (Array.isArray(value))
    return value
      .map((one) => wordsOf(one, { key, label, kind, options }))
      .filter(Boolean)
      .join('、')
  if (isRecord(value)) return wordsOf(NAMES.map((name) => value[name]).find(Boolean), { key: 'name' })
  if (value === undefined || value === null || value === '') return ''
  if (options || CODED.includes(kind)) return options?.find((one) => String(one.value) === String(value))?.label ?? ''
  if (typeof value === 'boolean') return label ? (value ? '是' : '否') : ''
  const text = plainText(String(value))
  return label || kind || NAMES.includes(key) || !isCode(text) ? text : ''
}

const MOST = 40
/** Long texts from where they begin to differ. */
export function excerpts(texts: [string, string]) {
  const [one, other] = texts
  let same = 0
  while (same < one.length && one[same] === other[same]) same++
  const from = texts.some(({ length }) => length > MOST) ? Math.max(0, same - 8) : 0
  return texts.map((text) => {
    const part = text.slice(from, from + MOST)
    return part && `${from ? '…' : ''}${part}${text.length > from + MOST ? '…' : ''}`
  })
}

/** Both values of one thing, under its name. A line without words is left out. */
export function compared(label: string, values: [what: string, value: string][]) {
  const texts = excerpts(values.map(([, value]) => value) as [string, string])
  const lines = values.flatMap(([what], at) => (texts[at] ? `${what}：${texts[at]}` : []))
  return lines.length ? [label && `【${label}】`, ...lines].filter(Boolean).join('\n') : ''
}

/** Each thing that both have changed, with both values. `rowNames` are for what no table of the draft names. */
export const differences = (clashes: Clash[], draft: object, rowNames: Naming[] = []) =>
  clashes.flatMap(({ path, typed, now }) => {
    const isRow = isRecord(path.at(-1))
    const key = path.findLast((step) => typeof step === 'string')
    const names = path.length > 1 ? rowNames : [...rowsFor(draft), ...rowNames]
    const naming = names.find((row) => row.key === key) ?? { key }
    const say = (value: unknown) => (isRow && value === undefined ? '已删除' : wordsOf(value, naming))
    const [present, own] = [say(now), say(typed)]
    if (present === own) return []
    const rows = path.filter(isRecord).map((row) => wordsOf(row))
    const label = [...rows, !isRow && naming.label].filter(Boolean).join(' · ')
    const told = compared(label, [
      ['现在', present],
      ['您填写的', own],
    ])
    return told || []
  })
