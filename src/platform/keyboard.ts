import { Capacitor } from '@capacitor/core'
import { onUnmounted, shallowRef } from 'vue'
import { isIos } from './device'

/** A button keeps the focus: it is given back to it when what it has opened closes. */
export const hideKeyboard = () => document.querySelector<HTMLElement>(':focus:read-write')?.blur()

/**
 * An iPhone's keyboard has no key that puts it away. A tap beside the field does, but only where clicks are listened for,
 * and "完成" on a bar above the keyboard, which the shell hides.
 */
export async function letKeyboardClose() {
  document.getElementById('app')?.addEventListener('click', () => {})
  if (!isIos()) return
  const { Keyboard } = await import('@capacitor/keyboard')
  await Keyboard.setAccessoryBarVisible({ isVisible: true })
}

async function followInShell(set: (height: number) => void) {
  const { Keyboard } = await import('@capacitor/keyboard')
  const listeners = [
    await Keyboard.addListener('keyboardWillShow', ({ keyboardHeight }) => set(keyboardHeight)),
    await Keyboard.addListener('keyboardWillHide', () => set(0)),
  ]
  return () => {
    for (const listener of listeners) listener.remove()
  }
}

async function followInBrowser(set: (height: number) => void) {
  let free = innerHeight
  const measure = () => {
    const typing = document.activeElement?.matches('input, textarea, [contenteditable]')
    if (!typing) free = innerHeight
    set(Math.max(0, free - (visualViewport?.height ?? free)))
  }
  visualViewport?.addEventListener('resize', measure)
  return () => visualViewport?.removeEventListener('resize', measure)
}

/** How high the soft keyboard stands, 0 while it is away. The page has shrunk by as much: nothing needs to move up. */
export function useKeyboardHeight() {
  const height = shallowRef(0)
  const follow = Capacitor.isNativePlatform() ? followInShell : followInBrowser
  const following = follow((now) => {
    height.value = now
  })
  onUnmounted(() => following.then((stop) => stop()))
  return height
}
