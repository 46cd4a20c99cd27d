import { defineComponent } from 'vue'
import { useDrift } from '../../comm/drift'

/** Makes the strip of a `live` chart scroll by itself. As a component of its own, it is only loaded for such charts. */
export default defineComponent(
  (props: { strip: HTMLElement }) => {
    useDrift(() => props.strip, { aside: true })
    return () => undefined
  },
  { props: ['strip'] },
)
