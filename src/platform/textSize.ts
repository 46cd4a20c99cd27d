import { isIos } from './device'
import { onForeground } from './lifecycle'

/** Of the phone's own texts, where its user hasn't chosen another size. */
const USUAL = 17
/** An Android's texts grow no further, and pages bear it. */
const MOST = 2

/** How much larger this phone's own texts are than usual. */
function wantedSize() {
  const text = document.createElement('p')
  text.style.cssText = 'position: absolute; font: -apple-system-body; -webkit-text-size-adjust: 100%'
  document.body.append(text)
  const size = Number.parseFloat(getComputedStyle(text).fontSize)
  text.remove()
  return Math.min(size / USUAL, MOST)
}

/** An Android's web view makes texts as large as its user wants them; an iPhone's leaves it to the app. */
export function followTextSize() {
  if (!isIos()) return
  const follow = () =>
    document.documentElement.style.setProperty('-webkit-text-size-adjust', `${Math.round(wantedSize() * 100)}%`)
  follow()
  onForeground((isBack) => isBack && follow()) // from the settings, maybe
}
