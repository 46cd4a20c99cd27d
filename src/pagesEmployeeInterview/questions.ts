// The questions of an outline, as the editor keeps them and as an interview has taken them over.
import type { SavedContent, SavedQuestion, SavedSection } from '@/api/employeeInterview'

export const TEXT = 1
export const SINGLE = 2
export const MULTIPLE = 3
export const RATING = 4
export const QUESTION_TYPES = [
  { value: TEXT, label: '文本' },
  { value: SINGLE, label: '单选' },
  { value: MULTIPLE, label: '多选' },
  { value: RATING, label: '评分' },
]
export const typeText = (type: number) => QUESTION_TYPES.find(({ value }) => value === type)?.label ?? '文本'
export const hasOptions = (type: number) => type === SINGLE || type === MULTIPLE

/**
 * Spellings in lower case, as normalizeQuestionType looks them up. Text has no entry: it is what
 * remains when nothing is found.
 */
const WORDS: Record<string, number> = {
  ...Object.fromEntries(['2', 'radio', 'single', 'singlechoice'].map((word) => [word, SINGLE])),
  ...Object.fromEntries(['3', 'checkbox', 'multiple', 'multiplechoice'].map((word) => [word, MULTIPLE])),
  ...Object.fromEntries(['4', 'rate', 'score', 'rating'].map((word) => [word, RATING])),
}
/**
 * Numbers and words are treated alike: 2, "2" and " Radio " all give SINGLE. A missing type
 * becomes an empty string and so TEXT.
 */
export const normalizeQuestionType = (type: unknown) =>
  WORDS[
    String(type ?? '')
      .trim()
      .toLowerCase()
  ] ?? TEXT

type Fields = Record<string, unknown>
/** A record within a text that may be anything. */
export function parseRecord(text: unknown): Fields {
  try {
    const read: unknown = JSON.parse(String(text ?? ''))
    // null and lists are valid JSON but no records, and give an empty one. So does an empty text,
    // on which JSON.parse throws.
    return typeof read === 'object' && read && !Array.isArray(read) ? (read as Fields) : {}
  } catch {
    return {}
  }
}
/**
 * The order of the names decides. Empty values are passed over, so an empty tip gives way to a
 * questionTip.
 */
const firstOf = (record: Fields, ...names: string[]) => String(names.map((name) => record[name]).find(Boolean) ?? '')

export interface Option {
  value: string
  label: string
}
function optionOf(given: unknown, at: number): Option {
  const isRecord = typeof given === 'object' && given !== null
  // The label serves as the value too, even where the record has a value of its own: value "a"
  // with label "甲" gives "甲" for both. A blank option is named after its place, the third one "3"
  // and 选项3.
  const text = (isRecord ? firstOf(given as Fields, 'label', 'text', 'name', 'value') : String(given ?? '')).trim()
  return text ? { value: text, label: text } : { value: String(at + 1), label: `选项${at + 1}` }
}
export function parseQuestionExt(extJson: unknown) {
  const ext = parseRecord(extJson)
  // The first that is a list counts, even an empty one; optionList is then not looked at.
  const options = [ext.options, ext.optionList].find(Array.isArray) ?? []
  return { tip: firstOf(ext, 'tip', 'questionTip', 'hint').trim(), options: options.map(optionOf) }
}
/** Only what there is: a question without options and tip has none. */
export function buildExtJson(type: number, options: string[], tip: string) {
  // Spreading false or 0 adds nothing, so options of a text question and empty lists drop out.
  // SINGLE with a, b and the tip " x " gives {"options":["a","b"],"tip":"x"}, which
  // parseQuestionExt can read back.
  const ext = { ...(hasOptions(type) && options.length && { options }), ...(tip.trim() && { tip: tip.trim() }) }
  return Object.keys(ext).length ? JSON.stringify(ext) : ''
}

export interface Question {
  id: string
  title: string
  type: number
  isRequired: boolean
  tip: string
  options: Option[]
  /** Empty where it stands by itself. */
  sectionName: string
}
export const titleOf = ({ title }: Pick<Question, 'title'>) => title || '未命名问题'

/** A section, or a question that stands by itself. */
export interface Part {
  id: string
  type: 'section' | 'question'
  /** Of the section. */
  name: string
  questions: Question[]
}

const readQuestion = (saved: SavedQuestion, sectionName: string): Question => ({
  id: String(saved.id ?? ''),
  title: saved.title ?? '',
  type: normalizeQuestionType(saved.questionType),
  isRequired: !!saved.isRequired,
  ...parseQuestionExt(saved.extJson),
  sectionName,
})
function readSection(saved: SavedSection, id = saved.id): Part {
  // The questions get this name as well, so within a nameless section their sectionName is not
  // empty either.
  const name = saved.name || '未命名分组'
  const questions = (saved.questions ?? []).map((question) => readQuestion(question, name))
  return { id: String(id ?? ''), type: 'section', name, questions }
}

export function readParts({ contentItems, sections }: SavedContent): Part[] {
  // Without contentItems the sections alone give the order. The arrow function matters: map passes
  // the index as second argument, which readSection would take for the id.
  if (!contentItems?.length) return (sections ?? []).map((section) => readSection(section))
  return contentItems.flatMap((item): Part[] => {
    const { type, id, question } = item
    // An item may carry its section or only point to it by id. One that points to none is left
    // out, as is a question item without its question.
    const section = item.section ?? sections?.find((one) => one.id === id)
    if (type === 'section') return section ? [readSection(section, id ?? section.id)] : []
    if (type !== 'question' || !question) return []
    return [{ id: String(id || question.id || ''), type, name: '', questions: [readQuestion(question, '')] }]
  })
}
