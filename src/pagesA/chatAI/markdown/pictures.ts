import { imgFormat } from '@/common/mapp/pictures'
import { settings, storedFile } from '@/service/settings'

const isOwn = (address: string) => /^data:image\//i.test(address) || !!storedFile(address)

function hostOf(address: string) {
  try {
    return new URL(address, settings.baseUrl).host
  } catch {
    return ''
  }
}

/** To tap for the picture. Whoever does so tells its host what the address holds: the words say who that is. */
function wordsFor(picture: HTMLImageElement, address: string) {
  const button = document.createElement('button')
  const host = hostOf(address)
  const textContent = [host ? `图片（${host}）` : '图片', picture.alt.trim()].filter(Boolean).join('：')
  Object.assign(button, { type: 'button', className: 'held-picture', textContent })
  button.dataset.address = address
  return button
}

/**
 * Leaves nothing in the text that fetches from a stranger as soon as it stands there. Somebody else's words can have the
 * assistant write an address that tells the company's data. `asked` has the addresses that the user has tapped.
 */
export function holdPictures(text: DocumentFragment, asked: string[]) {
  for (const one of text.querySelectorAll('track, picture source')) one.remove()
  for (const one of text.querySelectorAll<HTMLElement>('[srcset], [poster], [background], [style]')) {
    for (const name of ['srcset', 'poster', 'background']) one.removeAttribute(name)
    for (const name of [...one.style])
      if (/(url|image-set)\(/i.test(one.style.getPropertyValue(name))) one.style.removeProperty(name)
  }
  for (const picture of text.querySelectorAll('img')) {
    const address = picture.getAttribute('src') ?? ''
    if (isOwn(address) || asked.includes(address)) picture.setAttribute('src', imgFormat(address))
    else picture.replaceWith(wordsFor(picture, address))
  }
}
