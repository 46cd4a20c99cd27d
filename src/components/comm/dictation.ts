import { useEventListener, useTimeoutFn } from '@vueuse/core'
import type { FieldInstance } from 'vant'
import { computed, onBeforeUnmount, type Ref, ref, watch } from 'vue'
import { sendDebug } from '@/api/comm'
import { applicationCheck } from '@/common/mapp/checks'
import { speechAvailable, startSpeech } from '@/platform/speech'
import { useLongPress } from './longPress'

const canHear = ref(false)
speechAvailable().then((available) => {
  canHear.value = available
})

/** The types of fields that offer no dictation. */
const UNSPOKEN = ['number', 'digit', 'tel', 'password', 'email']

type Text = string | number | undefined | null
/** Counts characters in the same way as the kit. */
const lengthOf = (text: string) => [...text].length

interface Options {
  maxlength?: string | number
  type?: string
  readonly?: boolean
  disabled?: boolean
  hideSpeech?: boolean
  showChatAI?: boolean
  longtapSpeech?: boolean
}
interface Events {
  (event: 'startSpeech'): void
  (event: 'endSpeech'): void
  (event: 'success'): void
  (event: 'chatAISpeech', text: string): void
}

/**
 * Adds two things to the kit's text fields. `model` takes over typed text only when the user pauses or leaves the
 * field, and the user can speak the text in place of typing it.
 */
export function useDictation(
  model: Ref<Text>,
  field: Readonly<Ref<FieldInstance | null>>,
  options: Options,
  emit: Events,
) {
  const text = ref(String(model.value ?? ''))
  const given = ref(lengthOf(text.value))
  /**
   * The kit cuts texts that are longer than this. So a longer text that comes from the record raises the limit, or the
   * next save would store only a part of it.
   */
  const limit = computed(() => {
    const most = Number(options.maxlength)
    return most >= 0 ? Math.max(most, given.value) : undefined
  })
  const focused = ref(false)
  const speaking = ref(false)
  const popup = ref(false)
  let timer: ReturnType<typeof setTimeout> | undefined

  function flush() {
    if (timer === undefined) return
    clearTimeout(timer)
    timer = undefined
    model.value = text.value
  }
  watch(model, (value) => {
    const now = String(value ?? '')
    if (timer !== undefined || now === text.value) return // the user is typing: his text is newer
    text.value = now
    given.value = lengthOf(now)
  })
  watch(text, (value) => {
    clearTimeout(timer)
    timer = value === String(model.value ?? '') ? undefined : setTimeout(flush, 200)
  })
  // A button must find all that was typed, but on some phones a tap on it doesn't take the focus from the field.
  useEventListener('pointerdown', flush, { capture: true })
  onBeforeUnmount(flush)

  const unspoken = UNSPOKEN.includes(options.type ?? '') // not reactive: a password that is shown stays unspoken
  const available = computed(
    () => canHear.value && !unspoken && !options.hideSpeech && !options.readonly && !options.disabled,
  )
  const byPopup = computed(() => !!options.showChatAI && applicationCheck('App_ChatAI'))
  /** Which button the field shows at its end. */
  const trigger = computed(() => {
    if (!available.value) return
    if (byPopup.value) return 'popup'
    return focused.value || speaking.value ? 'microphone' : undefined
  })

  /** Adds spoken words as far as there is room. Beyond the limit, the kit would cut the text before the cursor. */
  function add(said: string) {
    const room = (limit.value ?? Number.POSITIVE_INFINITY) - lengthOf(text.value)
    text.value += [...said].slice(0, Math.max(0, room)).join('')
  }

  let stop: (() => void) | undefined
  function speak() {
    if (byPopup.value) {
      popup.value = true
      return
    }
    if (speaking.value) return stop?.() // a second tap ends the dictation
    speaking.value = true
    emit('startSpeech')
    stop = startSpeech({
      onFinal: (said) => {
        add(said.replace(/。$/, ''))
        emit('success')
      },
      onEnd: (error) => {
        speaking.value = false
        if (error) sendDebug({ text: `语音识别失败：${JSON.stringify(error)}` }).catch(() => {})
        emit('endSpeech')
      },
    })
  }
  onBeforeUnmount(() => stop?.())

  // The microphone stays for a moment after the field was left, or a tap on it would miss.
  const { start: leave, stop: stay } = useTimeoutFn(
    () => {
      focused.value = false
    },
    500,
    { immediate: false },
  )

  /** Whether a long press starts dictation. The phone's own menu, with "paste", then doesn't open. */
  const canHold = computed(() => !!options.longtapSpeech && available.value && !focused.value)
  useLongPress(
    computed(() => (canHold.value ? field.value : undefined)),
    () => {
      if (canHold.value && !speaking.value) speak()
    },
  )

  return {
    text,
    limit,
    popup,
    speaking,
    trigger,
    flush,
    speak,
    onFocus: () => {
      stay()
      focused.value = true
    },
    onBlur: () => {
      flush()
      leave()
    },
    onMenu: (event: Event) => {
      if (canHold.value) event.preventDefault()
    },
    addSpoken: (said: string) => {
      const spoken = said.trim()
      if (!spoken) return
      add(spoken)
      emit('chatAISpeech', spoken)
    },
  }
}
