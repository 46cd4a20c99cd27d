const ZONED = /(Z|[+-]\d{2}:?\d{2})$/i

/** Milliseconds, or not a number. A time without a zone is the phone's. */
export function parseChatAITime(value: unknown): number {
  const text = String(value ?? '').trim()
  const wrapped = /^\/Date\((-?\d+)\)\/$/.exec(text)
  if (wrapped) return Number(wrapped[1])
  return text ? Date.parse(ZONED.test(text) ? text : text.replace(' ', 'T')) : Number.NaN
}

const two = (number: number) => String(number).padStart(2, '0')
const parts = (time: Date) => ({
  day: [time.getFullYear(), two(time.getMonth() + 1), two(time.getDate())].join('-'),
  clock: `${two(time.getHours())}:${two(time.getMinutes())}`,
})

/** Until when a proposal can be agreed to, by the phone's clock. What is no time stays as it came. */
export function formatChatAIExpireTime(value: unknown) {
  const text = String(value ?? '').trim()
  const time = new Date(ZONED.test(text) || text.startsWith('/Date(') ? parseChatAITime(text) : Number.NaN)
  if (Number.isNaN(time.getTime())) return text
  const { day, clock } = parts(time)
  return `${day} ${clock}:${two(time.getSeconds())}`
}

/** Under a question: "03/07 09:05". */
export function formatMessageTime(value: unknown) {
  const time = new Date(parseChatAITime(value))
  if (Number.isNaN(time.getTime())) return ''
  const { day, clock } = parts(time)
  return `${day.slice(5).replace('-', '/')} ${clock}`
}

/** When a text was published. What is no time stays as it came. */
export function formatDateTime(value?: string | null) {
  if (!value) return '暂无'
  const time = new Date(parseChatAITime(value))
  const { day, clock } = parts(time)
  return Number.isNaN(time.getTime()) ? value : `${day} ${clock}`
}
