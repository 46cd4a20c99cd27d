import { useResizeObserver } from '@vueuse/core'
import type { FieldInstance } from 'vant'
import { onMounted, type Ref, shallowRef, watch } from 'vue'

/** Returns how high a text is in this field. It measures a copy, as the page would jump if the field itself shrank. */
function heightOf(field: HTMLTextAreaElement, text: string) {
  const copy = field.cloneNode() as HTMLTextAreaElement
  copy.value = text
  copy.style.cssText = `position: absolute; visibility: hidden; width: ${field.offsetWidth}px; height: 0; min-height: 0`
  field.after(copy)
  const height = copy.scrollHeight
  copy.remove()
  return height
}

function scrollerOf(element: HTMLElement) {
  let one = element.parentElement
  while (one && !/auto|scroll/.test(getComputedStyle(one).overflowY)) one = one.parentElement
  return one
}

/**
 * Keeps the line that is being typed above the page's bar of buttons, also when the keyboard opens. If `grows` returns
 * true, the field is as high as its text.
 */
export function useTyping(kit: Readonly<Ref<FieldInstance | null>>, text: Ref<string>, grows: () => boolean) {
  const field = shallowRef<HTMLInputElement | HTMLTextAreaElement | null>(null)
  const scroller = shallowRef<HTMLElement | null>(null)
  onMounted(() => {
    const typed = (kit.value?.$el as HTMLElement | undefined)?.querySelector<HTMLInputElement>('input, textarea')
    field.value = typed ?? null
    // `scroller` is only looked for when the field is used, as a form may have hundreds of fields.
    typed?.addEventListener('focus', () => (scroller.value = scrollerOf(typed)), { once: true })
  })

  function showLine() {
    const typed = field.value
    if (!typed || !scroller.value || typed !== document.activeElement) return
    const bar = scroller.value.querySelector('.page-foot')
    if (bar?.contains(typed)) return
    const line = typed instanceof HTMLTextAreaElement ? heightOf(typed, typed.value.slice(0, typed.selectionEnd)) : 0
    const end = typed.getBoundingClientRect().top + Math.min(line || typed.offsetHeight, typed.offsetHeight)
    const free = bar ? bar.getBoundingClientRect().top : scroller.value.getBoundingClientRect().bottom
    if (end + 8 > free) scroller.value.scrollTop += end + 8 - free
  }
  useResizeObserver(scroller, showLine)

  function grow() {
    const area = field.value
    if (area instanceof HTMLTextAreaElement && grows() && area.offsetWidth)
      area.style.height = `${heightOf(area, area.value)}px`
  }
  watch(
    text,
    () => {
      grow()
      showLine()
    },
    { flush: 'post' },
  )
  let width = 0
  useResizeObserver(field, () => {
    const now = field.value?.offsetWidth ?? 0
    if (now !== width) requestAnimationFrame(grow) // first seen, or the phone was turned
    width = now
  })
}
