import { toast } from './dialogs'
import { explainPermission } from './permission'

type Settings = Partial<Pick<HTMLInputElement, 'accept' | 'capture' | 'multiple'>>

/** Opens the web view's own file chooser. It leaves files unchanged, and needs no permission for the album. */
const choose = (settings: Settings) =>
  new Promise<File[]>((done) => {
    const input = Object.assign(document.createElement('input'), { type: 'file', hidden: true, ...settings })
    const end = () => {
      input.remove()
      done([...(input.files ?? [])])
    }
    input.onchange = end
    input.oncancel = end
    document.body.append(input)
    input.click()
  })

async function chooseSeveral(count: number, settings: Settings) {
  const files = await choose({ multiple: count > 1, ...settings })
  if (files.length > count) toast(`最多选择${count}个文件`)
  return files.slice(0, count)
}

/** Resolves to pictures from the album, or to an empty list if the user cancels. */
export const choosePictures = (count = 1) => chooseSeveral(count, { accept: 'image/*' })

/** Resolves to files of the kinds in `accept`, such as ".xls,.xlsx", or to an empty list if the user cancels. */
export const chooseFiles = (count = 1, accept = '') => chooseSeveral(count, { accept })

/** Resolves to a new picture from the camera, or to an empty list if the user cancels. */
export async function takePictures() {
  await explainPermission('camera')
  return choose({ accept: 'image/*', capture: 'environment' })
}
