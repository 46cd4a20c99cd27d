import { onLongPress } from '@vueuse/core'

/** Tells what the finger rests on, anywhere within the element. */
export const useLongPress = (element: Parameters<typeof onLongPress>[0], hold: (pressed: Element) => void) =>
  onLongPress(element, ({ target }) => {
    const pressed = target as Element
    // Lifting the finger would tap whatever has opened beneath it by then.
    pressed.addEventListener('touchend', (event) => event.preventDefault(), { once: true })
    hold(pressed)
  })
