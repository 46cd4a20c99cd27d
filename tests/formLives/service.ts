// A service that gives back less than it got, and in its own words.
import { NetworkError } from '@/platform/http'
import type { Envelope } from '@/service/request'
import { type Draft, type Kind, NEW, type Row, SHARED, STEP, tagOf } from './record'

/** What becomes of a load, and of what is sent. */
export type Load = 'answered' | 'refused' | 'lost'
export type End = 'accepted' | 'refused' | 'arrives unheard' | 'lost on its way' | 'offline' | 'the app ends meanwhile'

export const BUSY = '系统繁忙，请稍后再试'
export const OVER = '该申请的状态已变化'

export type Change = 'title' | 'price' | 'row changed' | 'row added' | 'row removed'

/** Trimmed, two blanks as one, HTML for "&", and without emojis. */
const stored = (text: string) =>
  text
    .trim()
    .replace(/\s+/g, ' ')
    .replace(/&(?!amp;)/g, '&amp;')
    .replace(/\p{Extended_Pictographic}/gu, '?')
const copy = <T>(value: T): T => JSON.parse(JSON.stringify(value))
const price = (text: string) => (text ? Number(text).toFixed(2) : '')

function answer(statusCode: number, msg: string, data: Partial<Draft> | null = null) {
  return { statusCode, msg, data, rows: [], total: 0 } as Envelope<Partial<Draft>>
}
function noAnswer(isUnsent: boolean): never {
  throw Object.assign(new NetworkError('no answer'), { isUnsent })
}

export function pretendService(kind: Kind) {
  let made = 0
  const newId = () => `id-${++made}`
  const row = (name: string, count: string): Row => ({ id: newId(), name, count })
  const record: Draft = { ...kind.blank(), price: '10.00' }
  if (kind === SHARED) Object.assign(record, { title: '检修', rows: [row('原1', '1.00'), row('原2', '2.00')] })

  let hangs = () => {}
  /** The ids of the rows that the form has heard of. */
  let known: Row['id'][] = []
  function store({ rows, ...fields }: Draft) {
    service.isOver = kind === STEP
    if (kind === NEW) return
    Object.assign(record, fields, {
      title: stored(fields.title),
      price: price(fields.price),
      rows: rows.map(({ id, name, count }) => ({
        id: id || newId(),
        name: stored(name),
        count: price(count),
      })),
    })
  }

  const service = {
    load: 'answered' as Load,
    end: 'accepted' as End,
    /** What has left the phone. */
    got: [] as Draft[],
    /** Fields and rows that colleagues have changed since the user's form has heard of the record. */
    touched: new Set<string>(),
    /** A step that was taken: nobody can take it any more. */
    isOver: false,

    /** Promises that an answer is awaited which never comes; `giveUp` ends that. */
    hanging: () =>
      new Promise<void>((done) => {
        hangs = done
      }),
    giveUp: () => {},

    given: () => Object.fromEntries(kind.gives.map((key) => [key, copy(record[key])])) as Partial<Draft>,
    idOf: (tag: string) => record.rows.find((one) => tagOf(one) === tag)?.id,

    async start() {
      if (service.end === 'offline') noAnswer(true)
      if (service.load === 'lost') noAnswer(false)
      if (service.load === 'refused') return answer(101, BUSY)
      if (service.isOver) return answer(101, OVER)
      known = record.rows.map(({ id }) => id)
      return answer(100, '', service.given())
    },
    async post(draft: Draft) {
      const { end } = service
      if (end === 'offline') noAnswer(true)
      service.got.push(copy(draft))
      if (end === 'lost on its way') noAnswer(false)
      if (end === 'refused') return answer(101, BUSY)
      const isTaken = service.isOver
      if (!isTaken) store(draft)
      if (end === 'the app ends meanwhile') {
        await new Promise<void>((done) => {
          service.giveUp = done
          hangs()
        })
      }
      if (end !== 'accepted') noAnswer(false)
      return isTaken ? answer(101, OVER) : answer(100, '提交成功')
    },

    /**
     * What a colleague does, in words. He leaves alone the rows that the form hasn't heard of: nobody could tell what he
     * has made of them from a new one.
     */
    change(what: Change, at: number) {
      const rows = record.rows.filter(({ id }) => known.includes(id))
      const one = rows[at % rows.length]
      const number = ++made
      const changes: Record<Change, (one: Row) => [name: string, words: string]> = {
        title() {
          record.title = `同事${number}`
          return ['title', `changes the title to ${record.title}`]
        },
        price() {
          record.price = price(String(100 + number))
          return ['price', `changes the price to ${record.price}`]
        },
        'row added'() {
          record.rows.push(row(`乙${number}`, '5.00'))
          return [`乙${number}`, `adds the row 乙${number}`]
        },
        'row changed'(one) {
          one.count = price(String(100 + number))
          return [tagOf(one), `changes the count of ${tagOf(one)} to ${one.count}`]
        },
        'row removed'(one) {
          record.rows.splice(record.rows.indexOf(one), 1)
          return [tagOf(one), `removes the row ${tagOf(one)}`]
        },
      }
      const [name, words] = one ? changes[what](one) : changes.price(row('', ''))
      service.touched.add(name)
      return words
    },
  }
  return service
}
export type Service = ReturnType<typeof pretendService>
