import { onLongPress } from '@vueuse/core'

/** Calls `hold` after a long press within `element`, with the part that the finger rests on. */
export const useLongPress = (element: Parameters<typeof onLongPress>[0], hold: (pressed: Element) => void) =>
  onLongPress(element, ({ target }) => {
    const pressed = target as Element
    // Lifting the finger would tap whatever has opened beneath it by then.
    pressed.addEventListener('touchend', (event) => event.preventDefault(), { once: true })
    hold(pressed)
  })
