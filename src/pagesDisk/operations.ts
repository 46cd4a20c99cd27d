// What is done with the chosen items. Whatever changes the list promises what is to be shown then.
import { type DiskItem, type DiskType, diskDelete, diskDownload } from '@/api/disk'
import { $app } from '@/common/mapp'
import { cover, showModal, toast } from '@/platform/dialogs'
import { ask } from '@/platform/pages/page'
import { answerOf, outcomeOf } from '@/service/request'
import { settings } from '@/service/settings'
import { addTransfers } from './history'
import { fileNameOf } from './types'

/**
 * What shows it: the folder that is open, or the top of the disk. Nothing: all is as it was. Refused: a colleague was
 * quicker, or nobody knows; what is still there stays ticked.
 */
export type Changed = 'folder' | 'top' | 'refused' | undefined

const idsOf = (items: DiskItem[]) => JSON.stringify(items.map(({ id }) => id))
const nameFor = ([first, second]: DiskItem[]) => {
  if (!first || second) return '网盘文件.zip'
  return first.isFolder ? `${first.title}.zip` : fileNameOf(first)
}

export async function download(items: DiskItem[], diskType: DiskType): Promise<Changed> {
  const { statusCode, msg, data } = await cover(answerOf(diskDownload({ ids: idsOf(items) })))
  if (statusCode !== 100 || !data) {
    toast(msg || '保存失败')
    return statusCode ? 'refused' : undefined
  }
  const url = $app.imgFormat(`${settings.baseUrl}/comm/res/download?id=${data}&category=9`)
  const saved = await $app.saveStored(url, nameFor(items), '保存失败')
  if (!saved) return
  addTransfers(diskType, items)
  await $app.offerToOpen(saved.filePath)
}

export async function remove(items: DiskItem[]): Promise<Changed> {
  if (!(await showModal({ title: '提示', content: '你确定要删除选中项吗？' }))) return
  const { statusCode, msg, isUnheard } = await cover(outcomeOf(diskDelete({ ids: idsOf(items) })))
  toast(statusCode === 100 ? '删除成功' : msg || '删除失败，请重试')
  if (statusCode === 100) return 'folder'
  if (statusCode || isUnheard) return 'refused'
}

const changedBy = async (asked: Promise<unknown>, changed: Changed) => ((await asked) ? changed : undefined)

export const share = ([item]: DiskItem[]) => changedBy(ask('/pagesDisk/share', { id: item?.id }), 'folder')

const place = (type: 0 | 1) => (items: DiskItem[], diskType: DiskType) =>
  changedBy(ask('/pagesDisk/copyAndTransfer', { type, diskType }, idsOf(items)), 'top')
export const copy = place(1)
export const move = place(0)

export const edit = (item: DiskItem) =>
  changedBy(ask('/pagesDisk/addOrEditFile', { type: item.isFolder ? 1 : 2, id: item.id }, item), 'folder')
export const addFolder = (id: string, diskType: DiskType) =>
  changedBy(ask('/pagesDisk/addOrEditFile', { type: 0, id, diskType }), 'folder')
