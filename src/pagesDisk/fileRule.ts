/** What would run on a colleague's computer, or as a page of the service. */
const ENDINGS =
  'exe bat cmd com scr msi sh vbs js html htm svg php jsp asp aspx wsf ps1 jar war dll sys ocx hta mht mhtml xhtml jspx cshtml vbe jse wsc wsh lnk url'.split(
    ' ',
  )
const TYPES = [
  'application/x-msdownload',
  'application/x-msdos-program',
  'application/x-bat',
  'application/x-sh',
  'application/javascript',
  'text/javascript',
  'text/html',
  'image/svg+xml',
  'application/x-httpd-php',
]

/** A picked file, as the phone or a browser describes it. */
export interface PickedFile {
  name?: string
  fileName?: string
  path?: string
  url?: string
  type?: string
  mime?: string
  MIME?: string
}

function endingOf(path: string) {
  const name = path.slice(Math.max(path.lastIndexOf('/'), path.lastIndexOf('\\')) + 1)
  return name.includes('.') ? name.slice(name.lastIndexOf('.') + 1).toLowerCase() : ''
}

/** Whether the disk takes this file, and what the user is told otherwise. */
export function validateDiskFile(file?: PickedFile): { valid: boolean; message: string } {
  const name = file?.name || file?.fileName || file?.path || file?.url || ''
  const type = (file?.type || file?.mime || file?.MIME || '').split(';')[0]!.trim().toLowerCase()
  // An address goes on behind these signs, and a name may have them in it.
  const endings = [name.split(/[?#]/)[0]!, name].map(endingOf)
  const refused = endings.find((one) => ENDINGS.includes(one))
  if (!refused && !TYPES.includes(type)) return { valid: true, message: '' }
  const ending = refused ?? endings[0]
  const kind = ending ? `.${ending}` : type
  return { valid: false, message: `不支持直接上传「${kind}」类型文件，请打包为 zip 等压缩格式后再上传` }
}
