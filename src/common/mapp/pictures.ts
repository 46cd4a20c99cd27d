import { ownAddress, storedFile } from '@/service/settings'
import { store } from '@/store'

/** Adds the sign-in token to the address of a file that the service stores. Other addresses stay as they are. */
export function imgFormat(address: string): string {
  const own = address && storedFile(address)
  if (!own) return address
  const token = `token=${encodeURIComponent(store.token)}`
  if (/token=[^&]*/.test(own)) return own.replace(/token=[^&]*/, () => token)
  return own + (own.includes('?') ? '&' : '?') + token
}

/** Removes the sign-in token from an address, so that the address can be stored or copied. */
export const withoutToken = (address: string): string =>
  ownAddress(address) ? address.replace(/([?&])token=[^&#]*&?/g, '$1').replace(/[?&](?=#|$)/, '') : address

export function imgMiniFormat(address: string, width = 64, height = 64, thumbnail = true): string {
  if (!address || !storedFile(address)) return address
  return `${imgFormat(address)}${thumbnail ? '&min=1' : ''}&w=${width || 64}&h=${height || 64}`
}

/** The full-size picture behind a thumbnail's address. */
export function originalFormat(address: string): string {
  if (!address || !storedFile(address)) return address
  return imgFormat(`${address.split('&')[0]}&min=0`)
}

const PICTURES = 'bmp,jpg,jpeg,png,tif,gif,pcx,tga,exif,fpx,svg,psd,cdr,pcd,dxf,ufo,eps,ai,raw,WMF,webp'
export const isImg = (name: string) => PICTURES.includes(name.slice(name.lastIndexOf('.') + 1).toLowerCase())
