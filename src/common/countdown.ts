import { onUnmounted, ref } from 'vue'

/** Counts seconds down to 0. The count is still right after the phone has slept. */
export function useCountdown(seconds = 60) {
  const left = ref(0)
  let end = 0
  let timer: ReturnType<typeof setInterval> | undefined

  const step = () => {
    end = Math.min(end, Date.now() + left.value * 1000) // if the phone's clock is set back, nobody must wait for hours
    left.value = Math.max(0, Math.ceil((end - Date.now()) / 1000))
    if (!left.value) clearInterval(timer)
  }
  const start = () => {
    clearInterval(timer)
    end = Date.now() + seconds * 1000
    left.value = seconds
    timer = setInterval(step, 1000)
  }
  onUnmounted(() => clearInterval(timer))
  return { left, start }
}
