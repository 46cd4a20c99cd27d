// Random lives with forms. `LIVES=1600 npx vitest run src/common/formLives.test.ts` leads others each time; the `SEED` that
// a failure names leads the same ones again.
import fc from 'fast-check'
import { beforeAll, expect, test, vi } from 'vitest'
import { type End, type Key, type Load, lead, type Step } from '../../tests/formLife'

/**
 * Without `LIVES` the seed is 1, so an ordinary run leads the same lives each time.
 */
const { LIVES, SEED = LIVES ? Date.now() % 1e6 : 1 } = process.env
/**
 * The property runs for both kinds of form, so each gets half, rounded up: 100 lives make 50 runs
 * each, 1601 make 801.
 */
const settings = { seed: Number(SEED), numRuns: Math.ceil(Number(LIVES ?? 100) / 2) }

const one = fc.constantFrom
const at = fc.nat(5)
const field = one<Key>('title', 'price', 'isTight', 'rows')
/**
 * A value that stands here several times is drawn more often: three loads in five are answered.
 */
const load = one<Load>('answered', 'answered', 'answered', 'refused', 'lost')
const end = one<End>('accepted', 'accepted', 'refused', 'arrives unheard', 'lost on its way', 'offline')
const STEPS: fc.Arbitrary<Step>[] = [
  fc.record({ does: one('types'), field: one('title'), text: one('阀门', ' R&D  部 ', '') }),
  fc.record({ does: one('types'), field: one('price'), text: one('36', '36.50', '') }),
  fc.record({ does: one('sets back'), field }),
  fc.record({ does: one('taps a switch', 'adds a row', 'goes back') }),
  fc.record({ does: one('counts', 'removes'), at }),
  fc.record({ does: one('has a colleague'), field }),
  fc.record({ does: one('sends'), load, end }),
]
const life = fc.array(fc.oneof(...STEPS), { minLength: 2, maxLength: 20, size: 'max' })

beforeAll(() => {
  // What isn't named here, such as `setImmediate`, stays real.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date', 'performance', 'requestAnimationFrame'] })
})

test.each([
  ['a form of its own', false],
  ['an edit of a whole shared record', true],
])('%s: what stands there is sent, all else is as by now, and nothing typed vanishes', async (_, isShared) => {
  await fc.assert(
    fc.asyncProperty(life, async (steps) => {
      // `lead` resolves to undefined if the life went well. Anything else fails the property, and
      // fast-check then looks for a shorter life that fails too.
      expect(await lead(isShared, steps)).toBeUndefined()
    }),
    settings,
  )
})
