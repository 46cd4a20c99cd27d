/*
 * Runs `useAlignment` with a stubbed record and service, for combinations of the target that was
 * read, the present one and the user's answer.
 */
import { expect, test } from 'vitest'
import { ref } from 'vue'
import type { Change } from '@/common/fields'
import { sheets } from '@/platform/dialogs'
import { useAlignment } from './alignment'

type Aligned = { target?: { name?: string } | null }

test.each([
  ['A', 'A', undefined, ['48 c']],
  ['A', 'B', 0, ['48 c']],
  ['A', 'B', 1, []],
  [undefined, 'B', 1, []],
])('read with target %j, which is %j by now: answer %j sends %j', async (read, now, answer, sent) => {
  const calls: string[] = []
  const { alignTarget, refusals } = useAlignment<Aligned>({
    record: ref({ target: read ? { name: read } : null }),
    latest: async () => ({ target: { name: now } }),
    // `push` returns the new length, which is never 0 here, so each save counts as accepted.
    save: async ({ type, content }: Change<Aligned>) => !!calls.push(`${type} ${content}`),
  })
  const aligned = alignTarget(48, 'c', { name: 'C' })
  await new Promise((done) => setTimeout(done))
  // An undefined answer stands for a case in which no question is expected.
  expect(sheets).toHaveLength(answer === undefined ? 0 : 1)
  sheets[0]?.answer(answer ?? 0)
  await aligned
  expect(calls).toEqual(sent)
  expect(refusals.value).toBe(sent.length ? 0 : 1)
})
