// Up to three people write down the same interview, over networks that are slow and fail. `LIVES=1000 npx vitest run
// src/pagesEmployeeInterview/lives.test.ts` leads other lives each time; the seed that a failure names leads the same
// again. In about one of 2000 lives of three, colleagues' older saves take the same line away so often that it is lost.
import { setImmediate } from 'node:timers'
import fc from 'fast-check'
import { beforeAll, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import type { Interview, taskSaveContent } from '@/api/employeeInterview'
import { NetworkError } from '@/platform/http'
import { PAGE } from '@/platform/pages/page'
import { openAddress } from '@/platform/pages/stack'
import type { Envelope } from '@/service/request'
import { freshApp } from '../../tests/service'
import { useWriting } from './writing'

/**
 * Without LIVES the seed is 1, so an ordinary run leads the same lives each time. LIVES takes a
 * seed below a million from the clock, unless SEED is given.
 */
const { LIVES, SEED = LIVES ? Date.now() % 1e6 : 1 } = process.env
/**
 * Fifteen minutes of faked time after the last step, for repeated and late saves to settle.
 */
const QUIET = 900000

/** What becomes of a request, and after how long. */
interface Trip {
  there: number
  back: number
  end: 'answered' | 'refused' | 'lost on its way' | 'arrives unheard'
}
interface Step {
  who: number
  /** After the one before. */
  pause: number
  does: 'goes on' | 'begins a line' | 'writes above' | 'takes a word back' | 'rates' | 'opens the page again'
  sign: string
}

/**
 * Vitest moves vi.mock above the imports. The state that its factory refers to has to be hoisted
 * too, so that it is there before a module loads.
 */
const service = vi.hoisted(() => ({
  content: '',
  trips: [] as Trip[],
  turn: 0,
  life: 0,
  /** When each save arrived. */
  saves: [] as number[],
}))
const wait = (time: number) => new Promise((done) => setTimeout(done, time))
/** Trimmed, two blanks as one, HTML for "&", and without emojis. */
const stored = (text: string) =>
  text
    .trim()
    .replace(/[^\S\n]+/g, ' ')
    .replace(/&(?!amp;)/g, '&amp;')
    .replace(/\p{Extended_Pictographic}/gu, '?')
/**
 * Each request takes the next trip. Once the trips are used up it is answered: with none drawn,
 * the first request takes 50 + 37 = 87 ms there and 100 back. The content is read or written
 * between the two waits, so what counts is the order of arrival, not of sending.
 */
async function travel<T>(arrive: () => Partial<Envelope<T>>): Promise<Partial<Envelope<T>>> {
  const { there, back, end } = service.trips[service.turn++] ?? {
    there: 50 + ((service.turn * 37) % 400),
    back: 100,
    end: 'answered',
  }
  // Remembered before waiting. Otherwise a late save of the life before would write into the
  // content of this one.
  const { life } = service
  await wait(there)
  if (life !== service.life) return new Promise(() => {}) // of an earlier life nothing is heard any more
  // Only here does the service act. A refused or lost request never calls arrive. One that arrives
  // unheard does, and fails for the sender although its save is stored.
  const answer = end === 'lost on its way' ? undefined : end === 'refused' ? { statusCode: 101, msg: '忙' } : arrive()
  await wait(back)
  if (end === 'arrives unheard' || !answer) throw new NetworkError('no answer')
  return answer
}
const questions = [
  { id: 'text', title: '近况', questionType: 1 },
  { id: 'stars', title: '评分', questionType: 4 },
]
const ME = { userId: 'user-1', roleType: 3 }
const record = {
  status: 3,
  participants: [ME],
  btnList: [],
  outlineSnapshotJson: JSON.stringify({ contentItems: questions.map((question) => ({ type: 'question', question })) }),
}
/**
 * A word is its writer's letter and a number, so words that touch can still be told apart: "甲1甲2?"
 * gives 甲1 and 甲2.
 */
const wordsIn = (text: string): string[] => text.match(/[甲乙丙]\d+/g) ?? []

vi.mock('@/api/employeeInterview', () => ({
  getTaskDetail: () => travel(() => ({ statusCode: 100, data: { ...record, contentJson: service.content } })),
  taskSaveContent: ({ contentJson }: Parameters<typeof taskSaveContent>[0]) =>
    travel(() => {
      // The writer gets back other text than he sent: "甲1 &  甲2" is stored as "甲1 &amp; 甲2".
      // Merging has to cope with that and not take it for somebody's change.
      const { answers, ...rest } = JSON.parse(contentJson)
      for (const one of answers) if (typeof one.answer === 'string') one.answer = stored(one.answer)
      service.content = JSON.stringify({ ...rest, answers })
      service.saves.push(Date.now())
      return { statusCode: 100, data: null }
    }),
}))

function newWriter(name: string) {
  let writing!: ReturnType<typeof useWriting>
  let leave = () => {}
  const words = new Set<string>()
  const said = () => String(writing.content.value[0] ?? '')
  // Opening again unmounts the page before and mounts a new one, while words and changes live on
  // in the writer. What he wrote before still counts at the end.
  async function open() {
    leave()
    const page = (await openAddress('/interview'))!
    const setup = () => {
      writing = useWriting(name, (_: Interview) => {})
    }
    const app = createApp({ setup, render: () => null }).provide(PAGE, page)
    app.mount(document.createElement('div'))
    leave = () => app.unmount()
    const { load } = writing
    // Tries every three seconds until the record has loaded. It isn't awaited in open: the answer
    // needs faked time, which lead only advances once everybody has opened.
    const begin = async () => (await load()).statusCode === 100 || setTimeout(begin, 3000)
    begin()
  }
  return {
    name,
    open,
    // Looks the variable up when called, since each open puts another function there.
    leave: () => leave(),
    words,
    said,
    changes: 0,
    do({ does, sign }: Step) {
      if (does === 'opens the page again') return open()
      // Until writing is allowed a step does nothing and counts no word, so none is expected of
      // it.
      if (!writing.mayWrite.value) return
      const lines = said().split('\n').filter(Boolean)
      const own = lines.findLastIndex((line) => line.includes(name))
      if (does === 'rates') return writing.choose(1, (Number(writing.content.value[1]) % 5) + 1)
      // Counts on even where a word is taken back, so no word comes twice, and one that turns up
      // twice in the text was doubled by merging.
      const word = `${name}${++this.changes}`
      if (does === 'takes a word back') {
        // Only a word of his own at the end of the line may go. If a colleague's stands last, he
        // leaves the line as it is. The cut also removes the sign after the word.
        const last = wordsIn(lines[own] ?? '').at(-1)
        if (!last?.startsWith(name)) return
        words.delete(last)
        lines[own] = lines[own]!.slice(0, lines[own]!.lastIndexOf(last))
      } else words.add(word)
      if (does === 'goes on' && own >= 0) lines[own] += sign + word
      else if (does === 'writes above') lines.unshift(word + sign)
      else if (does !== 'takes a word back') lines.push(word + sign)
      writing.type(0, said(), lines.join('\n'))
    },
  }
}

async function lead(people: number, steps: Step[], trips: Trip[]) {
  await freshApp()
  localStorage.clear()
  // A higher life silences requests still under way. The object itself stays, because the mocks
  // hold on to it.
  Object.assign(service, { content: '', trips, turn: 0, life: service.life + 1, saves: [] })
  const writers = ['甲', '乙', '丙'].slice(0, people).map(newWriter)
  for (const one of writers) await one.open()
  let time = 5000
  for (const step of steps) {
    time += step.pause
    // The pauses add up: 100 and 5000 make steps at 5100 and 10100. With two people, who 2 is the
    // first again.
    setTimeout(() => writers[step.who % people]!.do(step), time)
  }
  const end = Date.now() + time + QUIET
  // One timer at a time, and then a real setImmediate, which lets the promises that the timer has
  // settled run on before the next one fires.
  while (Date.now() < end && vi.getTimerCount()) {
    vi.advanceTimersToNextTimer()
    await new Promise<void>((done) => setImmediate(done))
  }
  for (const one of writers) one.leave()
  const last = Math.max(0, ...service.saves)
  const text = String(JSON.parse(service.content || '{"answers":[{}]}').answers[0].answer ?? '')
  return { writers, text, quiet: end - last }
}

/**
 * One trip in ten may take up to nine seconds there, so a save can arrive after later ones of
 * colleagues. Seven of the ten ends are answers.
 */
const trip = fc.record({
  there: fc.oneof({ weight: 9, arbitrary: fc.integer({ min: 20, max: 900 }) }, fc.integer({ min: 900, max: 9000 })),
  back: fc.integer({ min: 20, max: 900 }),
  end: fc.constantFrom<Trip['end'][]>(
    'answered',
    'answered',
    'answered',
    'answered',
    'answered',
    'answered',
    'answered',
    'refused',
    'lost on its way',
    'arrives unheard',
  ),
})
const step = fc.record({
  who: fc.nat(2),
  pause: fc.integer({ min: 100, max: 5000 }),
  does: fc.constantFrom<Step['does'][]>(
    'goes on',
    'goes on',
    'goes on',
    'begins a line',
    'writes above',
    'takes a word back',
    'rates',
    'opens the page again',
  ),
  sign: fc.constantFrom('', '', ' &  ', '😀'),
})
/**
 * With its default size fast-check would keep the lists far shorter than these limits.
 */
const life = [
  fc.array(step, { minLength: 1, maxLength: 25, size: 'max' }),
  fc.array(trip, { maxLength: 150, size: 'max' }),
] as const

beforeAll(() => {
  // setImmediate isn't in the list, as lead needs the real one.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date', 'performance', 'requestAnimationFrame'] })
})
test.each([1, 2, 3])(
  '%s who write lose no word, find none twice, and save nothing without need',
  async (people) => {
    const settings = { seed: Number(SEED), numRuns: Math.ceil(Number(LIVES ?? 100) / 3) }
    const all = fc.asyncProperty(...life, async (steps, trips) => {
      const { writers, text, quiet } = await lead(people, steps, trips)
      const words = writers.flatMap((one) => [...one.words])
      // Compared as sorted lists, so a lost word, a doubled one and one that came back after being
      // taken away all fail.
      expect(wordsIn(text).sort(), text).toEqual(words.sort())
      // If pages kept answering each other's saves, the last one would fall near the end.
      expect(quiet).toBeGreaterThan(QUIET / 2)
      const unheard = trips.filter(({ end }) => end === 'arrives unheard').length
      // A writer alone needs at most one save for each step, and one more where an answer was not
      // heard.
      if (people === 1) expect(service.saves.length).toBeLessThanOrEqual(steps.length + unheard)
    })
    await fc.assert(all, settings)
  },
  600000,
)
