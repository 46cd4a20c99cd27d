import { Capacitor } from '@capacitor/core'
import { onUnmounted, shallowRef } from 'vue'
import { isIos } from './device'

/** Takes the focus from a text field. A button keeps the focus: the dialog that it opens gives it back later. */
export const hideKeyboard = () => document.querySelector<HTMLElement>(':focus:read-write')?.blur()

/**
 * Lets the user close an iPhone's keyboard, which has no key for that. A tap beside the field closes it, but only if
 * the app listens for clicks. So does "完成" on the bar above the keyboard, which the shell hides.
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

/**
 * Returns the height of the soft keyboard, which is 0 while it is closed. The page shrinks by that height by itself, so
 * that nothing on it has to move up.
 */
export function useKeyboardHeight() {
  const height = shallowRef(0)
  const follow = Capacitor.isNativePlatform() ? followInShell : followInBrowser
  const following = follow((now) => {
    height.value = now
  })
  onUnmounted(() => following.then((stop) => stop()))
  return height
}
