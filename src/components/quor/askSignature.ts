import { toast } from '@/platform/dialogs'
import { showFullScreen } from '@/platform/fullScreen'

let isAsking = false

/**
 * Lets somebody sign on the screen, and promises the picture (PNG, as a data URL), or nothing. While `accept` answers
 * false, the signature stays on the screen and can be handed over again. Only one is asked for at a time.
 */
export async function askSignature(accept: (picture: string) => boolean | Promise<boolean> = () => true) {
  if (isAsking) return
  isAsking = true
  try {
    const pad = await import('./SignaturePad.vue').catch(() => undefined)
    if (pad) return await showFullScreen<string>(pad.default, { accept })
    toast('网络错误')
  } finally {
    isAsking = false
  }
}
