// What an interview holds: an answer to each question, and the interviewer's private note.
import { MULTIPLE, parseRecord, type Question, RATING, titleOf } from './questions'

/** A text, the chosen option or options, or a number of stars. */
export type Answer = string | string[] | number
/** The answers in the order of their questions, and behind them the note. */
export type Content = Answer[]

const texts = (list: unknown[]) => list.map((one) => String(one ?? '').trim()).filter(Boolean)
/** Whatever is stored, as an answer to such a question. */
export function normalizeQuestionAnswer(type: number, given: unknown): Answer {
  if (type === MULTIPLE) return texts(Array.isArray(given) ? given : String(given || '').split(/[\n,，|]/))
  if (type === RATING) return Number(given) > 0 && Number.isFinite(Number(given)) ? Number(given) : 0
  return String(given || '')
}
/** As it is stored. */
export const serializeQuestionAnswer = (answer: Answer) => {
  if (Array.isArray(answer)) return texts(answer)
  return typeof answer === 'string' ? answer.trim() : answer
}
/** Blanks around a text are no difference. */
export const isSame = (...answers: [Answer, Answer]) => {
  const [one, other] = answers.map((answer) => JSON.stringify(serializeQuestionAnswer(answer)))
  return one === other
}
export const formatQuestionAnswer = (answer: Answer) => {
  if (Array.isArray(answer)) return answer.join('、')
  return typeof answer === 'string' ? answer.trim() : answer ? `${answer} 分` : ''
}
export const isAnswered = (answer: Answer) => !!formatQuestionAnswer(answer)

export function readContent(questions: Question[], contentJson: unknown): Content {
  const { note, answers } = parseRecord(contentJson)
  const known = new Map<string, unknown>()
  for (const one of Array.isArray(answers) ? answers : []) {
    if (one?.questionId) known.set(`id:${one.questionId}`, one.answer)
    if (one?.title) known.set(`title:${one.title}`, one.answer)
  }
  const given = ({ id, title }: Question) => {
    const key = `id:${id}`
    return known.get(id && known.has(key) ? key : `title:${title}`)
  }
  return [...questions.map((one) => normalizeQuestionAnswer(one.type, given(one))), String(note || '')]
}

export const buildTaskContentJson = (questions: Question[], content: Content) =>
  JSON.stringify({
    summary: '',
    note: serializeQuestionAnswer(content[questions.length] ?? ''),
    score: null,
    answers: questions.map((question, at) => ({
      questionId: question.id,
      title: titleOf(question),
      sectionName: question.sectionName,
      isRequired: question.isRequired,
      questionType: question.type,
      answer: serializeQuestionAnswer(content[at]!),
    })),
  })
