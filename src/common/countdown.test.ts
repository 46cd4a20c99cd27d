/*
 * Runs the countdown in a mounted component under a fake clock that is moved back and then
 * forward.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { useCountdown } from './countdown'

afterEach(() => vi.useRealTimers())

test('a countdown goes on from the number last shown when the phone’s clock is set back', () => {
  vi.useFakeTimers()
  let countdown!: ReturnType<typeof useCountdown>
  const app = createApp({
    setup() {
      countdown = useCountdown()
      return () => null
    },
  })
  app.mount(document.createElement('div'))
  countdown.start()
  vi.advanceTimersByTime(20000)
  expect(countdown.left.value).toBe(40)
  vi.setSystemTime(Date.now() - 5 * 3600000)
  vi.advanceTimersByTime(10000)
  // The first tick after the change sets the end anew from the 40 still shown, so nine of the ten
  // ticks count down.
  expect(countdown.left.value).toBe(31)
  vi.setSystemTime(Date.now() + 25000) // it has slept
  vi.advanceTimersByTime(6000)
  expect(countdown.left.value).toBe(0)
  app.unmount()
})
