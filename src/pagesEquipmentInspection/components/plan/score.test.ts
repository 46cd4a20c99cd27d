/*
 * Checks how `settingOf` sends a stored setting whose number fields the user has emptied, and that
 * id and cycle survive the way through `scoreDraft`.
 */
import { expect, test } from 'vitest'
import { scoreDraft, settingOf } from './score'

test('emptied points are sent as none, an emptied count not at all', () => {
  const stored = { ...settingOf(scoreDraft(), []), id: 'setting', cycle: 2, score: 5, times: 3 }
  const sent = settingOf({ ...scoreDraft(stored), score: '', times: '' }, [])
  expect(sent).toMatchObject({ id: 'setting', cycle: 2, score: 0 })
  expect(sent).not.toHaveProperty('times')
})
