// A life with a form: its page for real, a service that stores texts in its own words, a colleague, and the user.
import { setImmediate } from 'node:timers'
import { vi } from 'vitest'
import { createApp, reactive } from 'vue'
import { valuesOf } from '@/common/draft'
import { useFormPage } from '@/common/formPage'
import { questions } from '@/platform/dialogs'
import { NetworkError } from '@/platform/http'
import { PAGE } from '@/platform/pages/page'
import { openAddress, topPage, userBack } from '@/platform/pages/stack'
import type { Envelope } from '@/service/request'
import { freshApp } from './service'

export interface Row {
  id: string
  name: string
  count: string
}
export interface Draft {
  title: string
  price: string
  isTight: boolean
  rows: Row[]
}
export type Key = keyof Draft

/** What becomes of a load, and of what is sent. */
export type Load = 'answered' | 'refused' | 'lost'
/**
 * `arrives unheard` is stored by the service and `lost on its way` is not, but the form gets the
 * same error for both and can't tell them apart.
 */
export type End = 'accepted' | 'refused' | 'arrives unheard' | 'lost on its way' | 'offline'
export type Step =
  | { does: 'types'; field: 'title' | 'price'; text: string }
  | { does: 'sets back'; field: Key }
  | { does: 'taps a switch' | 'adds a row' | 'goes back' }
  | { does: 'counts' | 'removes'; at: number }
  | { does: 'has a colleague'; field: Key }
  | { does: 'sends'; load: Load; end: End }

const copy = <T>(value: T): T => JSON.parse(JSON.stringify(value))
/**
 * Compares JSON texts, so the order of keys counts: what `wanted` builds must name its keys in the
 * order of `Draft` and `Row`.
 */
const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other)

function newService() {
  let made = 0
  const newId = () => `id-${++made}`
  const row = (name: string): Row => ({ id: newId(), name, count: '1.00' })
  const price = (text: string) => (text ? Number(text).toFixed(2) : '')
  const service = {
    record: { title: '检修', price: '10.00', isTight: true, rows: [row('阀门'), row('弯头')] } as Draft,
    load: 'answered' as Load,
    end: 'accepted' as End,
    /** What has left the phone since the last tap. */
    got: [] as Draft[],
    async start() {
      if (service.end === 'offline') throw Object.assign(new NetworkError('offline'), { isUnsent: true })
      if (service.load === 'lost') throw new NetworkError('no answer')
      const isRefused = service.load === 'refused'
      return { statusCode: isRefused ? 101 : 100, msg: '系统繁忙', data: copy(service.record) } as Envelope<Draft>
    },
    async post(draft: Draft) {
      const { end } = service
      if (end === 'offline') throw Object.assign(new NetworkError('offline'), { isUnsent: true })
      // Noted before the outcome is decided, so a draft that is refused or lost counts as sent,
      // while an offline one does not.
      service.got.push(copy(draft))
      if (end === 'accepted' || end === 'arrives unheard') {
        // The service rewrites what it takes: a title loses its outer blanks, a price or count of
        // 2 becomes 2.00, and a new row gets an id. So the record may differ from the draft though
        // nobody else has touched it.
        const rows = draft.rows.map(({ id, name, count }) => ({ id: id || newId(), name, count: price(count) }))
        service.record = { ...copy(draft), title: draft.title.trim(), price: price(draft.price), rows }
      }
      if (end === 'arrives unheard' || end === 'lost on its way') throw new NetworkError('no answer')
      return { statusCode: end === 'refused' ? 101 : 100, msg: '好' } as Envelope
    },
    /** A colleague changes the same record. */
    change(field: Key) {
      const { record } = service
      if (field === 'rows') record.rows.push(row(`三通${made}`))
      else if (field === 'isTight') record.isTight = !record.isTight
      else record[field] = field === 'price' ? price(String(100 + ++made)) : `同事${++made}`
      // A new title also changes the first row's count, so one step alters two fields. If it is
      // the first step of a life, `made` goes from 2 to 3 and the count becomes 3.00.
      const [first] = record.rows
      if (first && field === 'title') first.count = price(String(made))
    },
  }
  return service
}

/** Lets time pass until what the user has begun is over. Answers what he was asked or told in dialogs meanwhile. */
async function until(begun: Promise<unknown>) {
  const asked: string[] = []
  let isDone = false
  begun.finally(() => {
    isDone = true
  })
  // Ends after four quiet rounds in a row, 2000 ms of timers; a question, or work not yet done,
  // starts the count again. A round lets promises run before it moves the timers.
  for (let still = 0; still < 4; still++) {
    await new Promise((done) => setImmediate(done))
    vi.advanceTimersByTime(500)
    const [question] = questions
    if (question) {
      asked.push(question.content)
      // Says yes where there is no other choice, and no to a real question, so asking to give up a
      // draft gets a no.
      question.answer(question.showCancel === false)
    }
    if (question || !isDone) still = -1
  }
  return asked
}

/** What must go out: the user's own where he has changed it, and all else as it is `now`. */
function wanted(own: Draft, versions: Draft[], now: Draft): Draft {
  // A field is the user's if it differs from any version. Say 10.00 was loaded, 12 was sent
  // unheard, and the user has set back 10.00: the service may hold 12.00, so his 10.00 must go
  // out.
  const isTouched = (key: Key) => versions.some((one) => !isSame(one[key], own[key]))
  const value = <K extends Key>(key: K) => (isTouched(key) ? own : now)[key]
  const idsOf = ({ rows }: Draft) => rows.map(({ id }) => id).sort()
  // Rows can be merged by id only if none is new and the same ids stand in every version and in
  // `now`. Otherwise a changed list goes out whole, as the user has it.
  const isAligned = idsOf(own).every(Boolean) && [...versions, now].every((one) => isSame(idsOf(one), idsOf(own)))
  const rowOf = ({ rows }: Draft, id: string) => rows.find((one) => one.id === id)!
  const part = (row: Row, key: keyof Row) =>
    (versions.every((one) => rowOf(one, row.id)[key] === row[key]) ? rowOf(now, row.id) : row)[key]
  // A function, because `rowOf` is sure to find its row only once `isAligned` holds.
  const rows = () => own.rows.map((row) => ({ id: row.id, name: part(row, 'name'), count: part(row, 'count') }))
  return {
    title: value('title'),
    price: value('price'),
    isTight: value('isTight'),
    rows: isTouched('rows') && isAligned ? rows() : value('rows'),
  }
}

/** Leads one life, and promises what has gone wrong, with the story. */
export async function lead(isShared: boolean, steps: Step[]): Promise<string | undefined> {
  await freshApp()
  const service = newService()
  const page = (await openAddress('/form'))!
  const draft = reactive<Draft>({ title: '', price: '', isTight: false, rows: [] })
  let form!: ReturnType<typeof useFormPage>
  const app = createApp({
    setup() {
      form = useFormPage<Draft, Draft>(draft, {
        isShared,
        start: service.start,
        take: (given) => Object.assign(draft, given),
      })
    },
    render: () => null,
  }).provide(PAGE, page)
  app.mount(document.createElement('div'))
  // The form's first load must be over before `versions` takes its starting values.
  await until(Promise.resolve())

  const own = () => valuesOf(draft) as unknown as Draft
  /** As the form was loaded or stored last, and as it was sent since without an answer. */
  let versions = [own()]
  const story: string[] = []
  const fault = (what: string, ...values: unknown[]) =>
    [...story, `→ ${what}`, ...values.map((one) => JSON.stringify(one))].join('\n')

  async function send({ load, end }: Step & { does: 'sends' }) {
    const before = own()
    // Copied before the save, which may change the record.
    const now = copy(service.record)
    Object.assign(service, { load, end, got: [] })
    const told = await until(form.save(() => service.post(copy(draft))))
    // A shared form loads the record again before it sends. If that is refused or lost, nothing
    // goes out and the draft must stay as it was.
    const isLoaded = isShared && load === 'answered' && end !== 'offline'
    const goesOut = end !== 'offline' && (isLoaded || !isShared)
    if (service.got.length !== Number(goesOut)) return fault('one tap sends once, if it can', service.got)
    const expected = isLoaded ? wanted(before, versions, now) : before
    if (goesOut && !isSame(service.got[0], expected)) return fault('something else is sent', expected, service.got[0])
    if (!isSame(own(), expected)) return fault('something else stands there', expected, own())
    const isUnheard = goesOut && end !== 'accepted' && end !== 'refused'
    if (told.length !== Number(isUnheard)) return fault('a dialog tells of a lost answer, and of nothing else', told)
    // The order matters: a load tells what the service holds and replaces what was known, then a
    // draft sent unheard joins it as a second possibility. After success the user's own words are
    // the version: if 12 was accepted and stored as 12.00, the next load may replace it, as 12 is
    // no change of his.
    if (isLoaded) versions = [now]
    if (isUnheard) versions.push(expected)
    if (goesOut && end === 'accepted') versions = [expected]
  }
  async function goBack() {
    const before = own()
    const isTyped = versions.some((one) => !isSame(one, before))
    if (!isTyped) return // it would simply close
    const [asked] = await until(userBack())
    // `until` has said no to the question, so the page must still be in front.
    if (!asked?.includes('放弃') || topPage() !== page) return fault('a back drops typed text without a question')
    if (!isSame(own(), before)) return fault('something typed has vanished', before, own())
  }
  function fillIn(step: Step) {
    // Wraps round: 5 means the second of two rows. Without rows the index is NaN, and the step
    // does nothing.
    const row = 'at' in step ? draft.rows[step.at % draft.rows.length] : undefined
    if (step.does === 'types') draft[step.field] = step.text
    // A copy, or later changes of a row would change the version, too.
    if (step.does === 'sets back') Object.assign(draft, { [step.field]: copy(versions[0]![step.field]) })
    if (step.does === 'taps a switch') draft.isTight = !draft.isTight
    if (step.does === 'adds a row') draft.rows.push({ id: '', name: `新${story.length}`, count: '2' })
    if (step.does === 'counts' && row) row.count = String(50 + story.length)
    if (step.does === 'removes' && row) draft.rows.splice(draft.rows.indexOf(row), 1)
  }

  try {
    for (const step of steps) {
      // Told before it is done, so that the story of a fault ends with the step that showed it.
      // Its length also keeps the names and counts of different steps apart.
      story.push(JSON.stringify(step))
      if (step.does === 'has a colleague') service.change(step.field)
      else if (step.does === 'sends' || step.does === 'goes back') {
        const wrong = await (step.does === 'sends' ? send(step) : goBack())
        if (wrong) return wrong
      } else fillIn(step)
    }
  } finally {
    app.unmount()
  }
}
