import { toast } from './dialogs'
import { explainPermission } from './permission'

type Settings = Partial<Pick<HTMLInputElement, 'accept' | 'capture' | 'multiple'>>

/** The phone's own chooser, in the shell too: it gives files as they are and needs no permission for the album. */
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

/** Pictures from the album; none when the user cancels. */
export const choosePictures = (count = 1) => chooseSeveral(count, { accept: 'image/*' })

/** `accept` as a file field has it, such as ".xls,.xlsx". */
export const chooseFiles = (count = 1, accept = '') => chooseSeveral(count, { accept })

/** A new picture from the camera; none when the user cancels. */
export async function takePictures() {
  await explainPermission('camera')
  return choose({ accept: 'image/*', capture: 'environment' })
}
