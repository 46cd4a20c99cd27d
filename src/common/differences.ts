// Puts into words what two people have changed in one record: with names, never with codes or ids.
import { type Naming, rowsFor } from './form'
import { type Clash, isRecord } from './merge'
import { plainText } from './richText/plainText'

const NAMES = ['name', 'title', 'label', 'text', 'fileName']
const CODED = ['choice', 'chips']
/** Codes and ids aren't shown to the user. */
const isCode = (text: string) => /^[\w-]*$/.test(text)

/** The value as the user reads it; empty if it has no words. */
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
/** Cuts long texts to the part where they begin to differ. */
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

/** Both values under the field's name. A value without words is left out. */
export function compared(label: string, values: [what: string, value: string][]) {
  const texts = excerpts(values.map(([, value]) => value) as [string, string])
  const lines = values.flatMap(([what], at) => (texts[at] ? `${what}：${texts[at]}` : []))
  return lines.length ? [label && `【${label}】`, ...lines].filter(Boolean).join('\n') : ''
}

/** One text for each clash, with both values. `rowNames` names fields that the draft's tables don't have. */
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
