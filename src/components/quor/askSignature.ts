import { toast } from '@/platform/dialogs'
import { showFullScreen } from '@/platform/fullScreen'
import { topPage } from '@/platform/pages/stack'

let isAsking = false

/**
 * Lets somebody sign on the screen. Resolves to the picture (PNG, as a data URL), or to undefined if he cancels. If
 * `accept` returns false, the signature stays on the screen and can be sent again. Further calls do nothing meanwhile.
 */
export async function askSignature(accept: (picture: string) => boolean | Promise<boolean> = () => true) {
  if (isAsking) return
  isAsking = true
  const page = topPage()
  try {
    const pad = await import('./SignaturePad.vue').catch(() => undefined)
    if (page?.closed) return // the user went back before the pad had loaded
    if (pad) return await showFullScreen<string>(pad.default, { accept })
    toast('网络错误')
  } finally {
    isAsking = false
  }
}
