import { isOwnAddress, settings } from '@/service/settings'
import { store } from '@/store'

/** The address with the sign-in token, which only the service's own addresses ever get. */
export function imgFormat(address: string): string {
  if (!address || !isOwnAddress(address)) return address
  const token = `token=${encodeURIComponent(store.token)}`
  const { href } = new URL(address, settings.baseUrl) // the service may leave out its own host
  if (/token=[^&]*/.test(href)) return href.replace(/token=[^&]*/, () => token)
  return href + (href.includes('?') ? '&' : '?') + token
}

export function imgMiniFormat(address: string, width = 64, height = 64, thumbnail = true): string {
  if (!address || !isOwnAddress(address)) return address
  return `${imgFormat(address)}${thumbnail ? '&min=1' : ''}&w=${width || 64}&h=${height || 64}`
}

/** The full-size picture behind a thumbnail's address. */
export function originalFormat(address: string): string {
  if (!address || !isOwnAddress(address)) return address
  return imgFormat(`${address.split('&')[0]}&min=0`)
}

const PICTURES = 'bmp,jpg,png,tif,gif,pcx,tga,exif,fpx,svg,psd,cdr,pcd,dxf,ufo,eps,ai,raw,WMF,webp'
export const isImg = (name: string) => PICTURES.includes(name.slice(name.lastIndexOf('.') + 1).toLowerCase())
