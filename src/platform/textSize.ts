import { isIos } from './device'
import { onForeground } from './lifecycle'

/** The size of an iPhone's texts in pixels, unless its user has chosen another one. */
const USUAL = 17
/** The largest factor. Android's texts grow no further either, and the pages still work with it. */
const MOST = 2

/** Returns how many times larger than usual this phone's texts are. */
function wantedSize() {
  const text = document.createElement('p')
  text.style.cssText = 'position: absolute; font: -apple-system-body; -webkit-text-size-adjust: 100%'
  document.body.append(text)
  const size = Number.parseFloat(getComputedStyle(text).fontSize)
  text.remove()
  return Math.min(size / USUAL, MOST)
}

/** Makes the app's texts as large as the user wants them. On Android the web view does so by itself. */
export function followTextSize() {
  if (!isIos()) return
  const follow = () =>
    document.documentElement.style.setProperty('-webkit-text-size-adjust', `${Math.round(wantedSize() * 100)}%`)
  follow()
  onForeground((isBack) => isBack && follow()) // maybe from the phone's settings
}
