/*
 * Checks with a stubbed clipboard that `copyText` writes before anything is awaited, and then
 * resolves to true.
 */
import { expect, test, vi } from 'vitest'
import { copyText } from './clipboard'

test('a browser gets the text at once: Safari refuses it a moment after the tap', async () => {
  const writeText = vi.fn(async () => {})
  vi.stubGlobal('navigator', { clipboard: { writeText } })
  const copied = copyText('明天下午开会')
  expect(writeText).toHaveBeenCalledWith('明天下午开会')
  expect(await copied).toBe(true)
})
