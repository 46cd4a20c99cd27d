// Random lives with forms. `LIVES=1600 npx vitest run src/common/formLives.test.ts` leads others each time; the `SEED` that
// a failure names leads the same ones again.
import fc from 'fast-check'
import { beforeAll, expect, test, vi } from 'vitest'
import { lead, type Step } from '../../tests/formLives/lead'
import type { Fault } from '../../tests/formLives/life'
import { type Kind, NEW, SHARED, STEP } from '../../tests/formLives/record'
import type { Answer } from '../../tests/formLives/screen'
import type { End, Load } from '../../tests/formLives/service'

const { LIVES, SEED = LIVES ? Date.now() % 1e6 : 1 } = process.env
const settings = { seed: Number(SEED), numRuns: Math.ceil(Number(LIVES ?? 100) / 3), unbiased: true }

const one = fc.constantFrom
/** By how often it happens. Where a life fails, the first of them is tried in place of the others. */
const often = <T>(ways: [T, number][]) =>
  fc.oneof({ withCrossShrink: true }, ...ways.map(([way, weight]) => ({ weight, arbitrary: fc.constant(way) })))

const at = fc.nat(5)
const answer = often<Answer>([
  ['yes', 4],
  ['no', 2],
  ['back', 1],
])
const load = often<Load>([
  ['answered', 6],
  ['refused', 1],
  ['lost', 1],
])
const end = often<End>([
  ['accepted', 6],
  ['refused', 3],
  ['arrives unheard', 3],
  ['lost on its way', 2],
  ['offline', 1],
  ['the app ends meanwhile', 1],
])
const change = one('title', 'price', 'row changed', 'row added', 'row removed')
const STEPS: [fc.Arbitrary<Step>, number][] = [
  [fc.record({ does: one('types'), field: one('title', 'remark'), text: one('阀门', 'R&D  部 ', ''), answer }), 3],
  [fc.record({ does: one('types'), field: one('price'), text: one('36', '36.50', ''), answer }), 1],
  [fc.record({ does: one('sets back'), field: one('title', 'price', 'remark'), answer }), 1],
  [fc.record({ does: one('taps a switch', 'decides', 'adds a row'), answer }), 3],
  [fc.record({ does: one('renames'), at, text: one('号', ' &  号 '), answer }), 1],
  [fc.record({ does: one('counts', 'removes'), at, answer }), 2],
  [fc.record({ does: one('has a colleague'), change, at, answer }), 4],
  [fc.record({ does: one('sends'), load, end, closes: fc.boolean(), answer }), 7],
  [fc.record({ does: one('goes back', 'reloads'), answer }), 2],
]
const step = fc.oneof(...STEPS.map(([arbitrary, weight]) => ({ arbitrary, weight })))
const life = fc.array(step, { minLength: 2, maxLength: 20, size: 'max' })

/** The shortest life that ends like that, in words. */
async function example(kind: Kind, fault: Fault) {
  let story: string[] = []
  const never = fc.asyncProperty(life, async (steps) => {
    const lines: string[] = []
    if ((await lead(kind, steps, (line) => lines.push(line))) !== fault) return true
    story = lines
    return false
  })
  await fc.check(never, settings)
  return story.join('\n')
}

beforeAll(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date', 'performance', 'requestAnimationFrame'] })
})

const KINDS = [NEW, SHARED, STEP].map((kind) => [kind.name, kind] as const)
test.each(KINDS)('%s: what stands there is sent, once, and nothing typed is lost', async (_, kind) => {
  const faults: Fault[] = []
  const all = fc.asyncProperty(life, async (steps) => {
    const fault = await lead(kind, steps, () => {})
    if (fault) faults.push(fault)
  })
  await fc.assert(all, settings)
  const told: string[] = []
  for (const fault of new Set(faults)) {
    const times = faults.filter((one) => one === fault).length
    told.push(`${times} × ${fault}, such as:\n${await example(kind, fault)}`)
  }
  if (told.length) expect.fail(`of ${settings.numRuns} lives, with SEED=${SEED}:\n\n${told.join('\n\n')}`)
})

test('what the service makes of a text that it has stored is no colleague’s change', async () => {
  const answer = 'yes'
  const sends = { does: 'sends', load: 'answered', end: 'accepted', closes: false, answer } as const
  const types = { does: 'types', field: 'title', answer } as const
  const told: string[] = []
  const steps: Step[] = [
    { does: 'reloads', answer },
    { ...types, text: '好😀' },
    sends,
    { ...types, text: '阀门' },
    sends,
  ]
  await lead(SHARED, steps, (line) => told.push(line))
  expect(told).toHaveLength(steps.length) // nobody was asked anything
})
