import { computed, onUnmounted, type ShallowRef, shallowRef, watch } from 'vue'
import type { Exchange } from './exchange'

/** As many characters as a modest phone draws within a moment. */
const AT_ONCE = 20_000
const lengthOf = ({ question, answer }: Exchange) => question.length + answer.length

/**
 * What is drawn of a conversation: its end at once, as that is in sight, then a piece at a time what stands above it.
 * `keepPlace` puts that in without moving what is read.
 */
export function useDrawn(all: ShallowRef<Exchange[]>, keepPlace: (change: () => void) => unknown) {
  /** The topmost that is drawn. */
  const top = shallowRef('')
  const place = computed(() => all.value.findIndex(({ key }) => key === top.value))
  let timer: ReturnType<typeof setTimeout> | undefined

  /** The next ones above this place, at least one. */
  function drawAbove(end: number) {
    let at = end - 1
    for (let room = AT_ONCE - lengthOf(all.value[at]!); at > 0; at--) {
      room -= lengthOf(all.value[at - 1]!)
      if (room < 0) break
    }
    top.value = all.value[at]!.key
  }
  watch(
    [all, place],
    () => {
      clearTimeout(timer)
      if (place.value < 0 && all.value.length) drawAbove(all.value.length)
      if (place.value > 0) timer = setTimeout(() => keepPlace(() => drawAbove(place.value)), 50)
    },
    { immediate: true, flush: 'sync' },
  )
  onUnmounted(() => clearTimeout(timer))
  return computed(() => all.value.slice(Math.max(0, place.value)))
}
