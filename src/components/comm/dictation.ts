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

/** Types of field whose text isn't for saying aloud. */
const UNSPOKEN = ['number', 'digit', 'tel', 'password', 'email']

type Text = string | number | undefined | null
interface Options {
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
 * What both text fields have beyond the kit's: the host learns of typed text when the typing pauses, or the field is
 * left, and the text can be spoken.
 */
export function useDictation(
  model: Ref<Text>,
  field: Readonly<Ref<FieldInstance | null>>,
  options: Options,
  emit: Events,
) {
  const text = ref(String(model.value ?? ''))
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
    // What is being typed right now is the newer text.
    if (timer === undefined) text.value = String(value ?? '')
  })
  watch(text, (value) => {
    clearTimeout(timer)
    timer = value === String(model.value ?? '') ? undefined : setTimeout(flush, 200)
  })
  // On some phones a tap on a button leaves the field its focus, but the button must find all that was typed.
  useEventListener('pointerdown', flush, { capture: true })
  onBeforeUnmount(flush)

  const unspoken = UNSPOKEN.includes(options.type ?? '') // also once a password is shown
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

  let stop: (() => void) | undefined
  function speak() {
    if (byPopup.value) {
      popup.value = true
      return
    }
    if (speaking.value) return stop?.() // a second tap: enough said
    speaking.value = true
    emit('startSpeech')
    stop = startSpeech({
      onFinal: (said) => {
        text.value += said.replace(/。$/, '')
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

  /** A long press starts something, in place of the phone's own menu, which pastes. */
  const canHold = computed(() => !!options.longtapSpeech && available.value && !focused.value)
  useLongPress(
    computed(() => (canHold.value ? field.value : undefined)),
    () => {
      if (canHold.value && !speaking.value) speak()
    },
  )

  return {
    text,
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
      text.value += spoken
      emit('chatAISpeech', spoken)
    },
  }
}
