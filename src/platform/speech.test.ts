/*
 * Plays an iPhone's recogniser, which goes on listening until it is stopped and refuses a second
 * start while it runs. Fake timers step through one dictation and the start of the next.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'

const phone = { listeners: new Map<string, (told: object) => void>(), listening: false }
const tell = (event: string, told: object) => phone.listeners.get(event)?.(told)
vi.mock('@capacitor/core', () => ({ Capacitor: { isNativePlatform: () => true, getPlatform: () => 'ios' } }))
vi.mock('@capgo/capacitor-speech-recognition', () => ({
  SpeechRecognition: {
    requestPermissions: async () => ({ speechRecognition: 'granted' }),
    addListener: async (event: string, listener: (told: object) => void) => {
      phone.listeners.set(event, listener)
      return { remove: () => {} }
    },
    start: async () => {
      if (phone.listening) throw new Error('Speech recognition is already running.')
      phone.listening = true // an iPhone does so for a minute
    },
    stop: async () => {
      // The final words arrive a second after the request to stop, so code that took the words at
      // once would miss the last ones.
      await new Promise((done) => setTimeout(done, 1000))
      tell('partialResults', { matches: ['明天下午开会。'] })
      phone.listening = false
      tell('listeningState', { state: 'stopped' })
    },
  },
}))
const { startSpeech } = await import('./speech')

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

test('on an iPhone dictation waits for the first words, ends when no more come, and can then begin anew', async () => {
  const onFinal = vi.fn()
  const onEnd = vi.fn()
  startSpeech({ onFinal, onEnd })
  await vi.advanceTimersByTimeAsync(5000)
  // The words come 1300 ms apart, below the pause of 1500. Each new text restarts the count, so
  // 3900 ms in all don't end the dictation.
  for (const words of ['明天', '明天下午', '明天下午开']) {
    tell('partialResults', { matches: [words] })
    await vi.advanceTimersByTimeAsync(1300)
  }
  expect(onFinal).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(500) // the pause is long enough: what comes now ends it
  // Begins while the first is still stopping. If it didn't wait, `start` would throw and `onEnd`
  // would get an error.
  startSpeech({ onFinal: () => {}, onEnd })
  await vi.advanceTimersByTimeAsync(1500)
  expect(onFinal.mock.calls).toEqual([['明天下午开会。']])
  expect(onEnd.mock.calls).toEqual([[]])
  expect(phone.listening).toBe(true)
})
