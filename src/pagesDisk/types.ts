import type { DiskItem, DiskType } from '@/api/disk'
import { $app } from '@/common/mapp'

/** The disks, with their glyphs and what is counted when they are first seen. */
export const DISKS: { type: DiskType; title: string; icon: string; usage: number }[] = [
  { type: 1, title: '我的网盘', icon: 'cloud', usage: 88 },
  { type: 2, title: '企业网盘', icon: 'warehouse', usage: 89 },
  { type: 3, title: '与我共享', icon: 'users', usage: 90 },
]
export const titleOf = (type: DiskType) => DISKS.find((one) => one.type === type)?.title ?? ''
export const seesCompanyDisk = () => $app.getJurisdiction('Disk_EnterView')

export const FOLDER_COLOUR = '#4892e1'

/** With its ending, which tells the phone what opens it. */
export const fileNameOf = ({ title, format = '' }: DiskItem) => (title.endsWith(format) ? title : title + format)

export const COLOURS = [
  '#549ff6',
  '#2CCCDA',
  '#2DBCFF',
  '#12C1E7',
  '#FC587B',
  '#F969AA',
  '#C472EE',
  '#7076FA',
  '#F6AF54',
  '#FF8B1A',
] as const
