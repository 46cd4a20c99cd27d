import { Capacitor } from '@capacitor/core'

async function write(text: string) {
  // Safari takes a text only in the very moment of the tap: nothing may be loaded first.
  if (!Capacitor.isNativePlatform()) return navigator.clipboard.writeText(text)
  const { Clipboard } = await import('@capacitor/clipboard')
  return Clipboard.write({ string: text })
}

/** Resolves to false if the phone has refused. */
export const copyText = (text: string): Promise<boolean> =>
  write(text).then(
    () => true,
    () => false,
  )
