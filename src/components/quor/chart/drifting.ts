import { defineComponent } from 'vue'
import { useDrift } from '../../comm/drift'

/** Has a strip move by itself. A part of its own, as only the charts that are seen from afar fetch it. */
export default defineComponent(
  (props: { strip: HTMLElement }) => {
    useDrift(() => props.strip, { aside: true })
    return () => undefined
  },
  { props: ['strip'] },
)
