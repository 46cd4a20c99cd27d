import { showFullScreen } from '@/platform/fullScreen'

/**
 * Lets somebody sign on the screen, and promises the picture (PNG, as a data URL), or nothing. While `accept` answers
 * false, the signature stays on the screen and can be handed over again.
 */
export async function askSignature(accept: (picture: string) => boolean | Promise<boolean> = () => true) {
  const { default: SignaturePad } = await import('./SignaturePad.vue')
  return showFullScreen<string>(SignaturePad, { accept })
}
