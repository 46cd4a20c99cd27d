import { useEventListener } from '@vueuse/core'
import { computed, onBeforeUnmount, type Ref, ref, watch } from 'vue'
import { sendDebug } from '@/api/comm'
import { applicationCheck } from '@/common/mapp/checks'
import { speechAvailable, startSpeech } from '@/platform/speech'

const canHear = ref(false)
speechAvailable().then((available) => {
  canHear.value = available
})

type Text = string | number | undefined | null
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
  options: { hideSpeech?: boolean; showChatAI?: boolean; longtapSpeech?: boolean },
  emit: Events,
) {
  const text = ref(String(model.value ?? ''))
  const focused = ref(false)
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

  const available = computed(() => canHear.value && !options.hideSpeech)
  const byPopup = computed(() => !!options.showChatAI && applicationCheck('App_ChatAI'))
  /** Which button the field shows at its end. */
  const trigger = computed(() => {
    if (!available.value) return
    if (byPopup.value) return 'popup'
    return focused.value ? 'microphone' : undefined
  })

  let stop: (() => void) | undefined
  function speak() {
    if (byPopup.value) {
      popup.value = true
      return
    }
    emit('startSpeech')
    stop = startSpeech({
      onFinal: (said) => {
        text.value += said.replace(/。$/, '')
        emit('success')
      },
      onEnd: (error) => {
        if (error) sendDebug({ text: `语音识别失败：${JSON.stringify(error)}` }).catch(() => {})
        emit('endSpeech')
      },
    })
  }
  onBeforeUnmount(() => stop?.())

  return {
    text,
    popup,
    trigger,
    flush,
    speak,
    onFocus: () => {
      focused.value = true
    },
    onBlur: () => {
      flush()
      // The microphone stays for a moment, or a tap on it would miss.
      setTimeout(() => {
        focused.value = false
      }, 500)
    },
    onLongPress: () => {
      if (options.longtapSpeech && available.value && !focused.value) speak()
    },
    addSpoken: (said: string) => {
      const spoken = said.trim()
      if (!spoken) return
      text.value += spoken
      emit('chatAISpeech', spoken)
    },
  }
}
