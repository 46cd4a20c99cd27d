import { afterEach, beforeEach, expect, test, vi } from 'vitest'

const heard = { tell: (_words: { matches: string[] }) => {}, listening: false }
vi.mock('@capacitor/core', () => ({ Capacitor: { isNativePlatform: () => true, getPlatform: () => 'ios' } }))
vi.mock('@capacitor-community/speech-recognition', () => ({
  SpeechRecognition: {
    requestPermissions: async () => ({ speechRecognition: 'granted' }),
    addListener: async (_: string, tell: typeof heard.tell) => {
      heard.tell = tell
      return { remove: () => {} }
    },
    start: async () => {
      heard.listening = true
    },
    stop: async () => {
      heard.listening = false
    },
    isListening: async () => ({ listening: heard.listening }), // an iPhone does so for a minute
  },
}))
const { startSpeech } = await import('./speech')

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

test('on an iPhone dictation waits for the first words, and ends when no more come', async () => {
  const onFinal = vi.fn()
  const onEnd = vi.fn()
  startSpeech({ onFinal, onEnd })
  await vi.advanceTimersByTimeAsync(5000)
  for (const words of ['明天', '明天下午', '明天下午开会']) {
    heard.tell({ matches: [words] })
    await vi.advanceTimersByTimeAsync(1300)
  }
  expect(heard.listening).toBe(true)
  await vi.advanceTimersByTimeAsync(1500)
  expect(heard.listening).toBe(false)
  expect(onFinal.mock.calls).toEqual([['明天下午开会']])
  expect(onEnd).toHaveBeenCalledOnce()
})
