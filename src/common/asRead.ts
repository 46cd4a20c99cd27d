import { answerOf, type Envelope } from '@/service/request'

/**
 * The call of a step that rests on what the user has read, such as an approval: for `post` in a table of operations, or
 * for a form to send. The service's calls carry no version, so the record is loaded once more. Where one of these fields
 * reads differently by now, nothing is sent, the user is told, and his page loads again; a form may `show` the news.
 */
export const asRead =
  <T extends object, Answer = null>(
    read: T,
    fields: (keyof T)[],
    load: () => Promise<Envelope<Partial<T>>>,
    post: () => Promise<Envelope<Answer>>,
    show?: () => unknown,
  ) =>
  async (): Promise<Envelope<Answer>> => {
    const answer = await answerOf(load())
    const now = answer.data
    // A row of a list shows less than the whole record.
    const isNews = (field: keyof T) =>
      read[field] !== undefined && JSON.stringify(read[field]) !== JSON.stringify(now?.[field])
    if (answer.statusCode === 100 && !fields.some(isNews)) return post()
    const refusal = { ...answer, data: null as Answer, rows: [] }
    if (answer.statusCode !== 100) return refusal
    await show?.()
    return { ...refusal, statusCode: 101, msg: '内容刚刚有变动，请核对后再操作' }
  }
