import { onUnmounted, ref } from 'vue'

/** Seconds that run down to 0, right also after the phone has slept. */
export function useCountdown(seconds = 60) {
  const left = ref(0)
  let end = 0
  let timer: ReturnType<typeof setInterval> | undefined

  const step = () => {
    left.value = Math.max(0, Math.ceil((end - Date.now()) / 1000))
    if (!left.value) clearInterval(timer)
  }
  const start = () => {
    clearInterval(timer)
    end = Date.now() + seconds * 1000
    timer = setInterval(step, 1000)
    step()
  }
  onUnmounted(() => clearInterval(timer))
  return { left, start }
}
