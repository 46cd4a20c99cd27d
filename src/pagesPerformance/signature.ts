import { uploadPicture } from '@/common/mapp/files'
import { askSignature } from '@/components/quor/askSignature'
import { cover } from '@/platform/dialogs'

function pictureOf(dataUrl: string) {
  const bytes = Uint8Array.from(atob(dataUrl.slice(dataUrl.indexOf(',') + 1)), (sign) => sign.charCodeAt(0))
  return new File([bytes], 'signature.png', { type: 'image/png' })
}

/** Lets the user sign, and promises the address of the stored picture. What can't be stored stays on the screen. */
export async function sign() {
  let address: string | undefined
  await askSignature(async (drawn) => {
    address = (await cover(uploadPicture(pictureOf(drawn)), '正在上传...'))?.url
    return !!address
  })
  return address
}
