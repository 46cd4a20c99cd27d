/*
 * One row of the table of kinds, which the order pages read instead of having code of their own
 * for it. What it shares with other company orders is spread in; the photos and their labels are
 * its own.
 */
import { COMPANY, DOCUMENT_PICTURES, DOCUMENTS, INSTALLED, MATERIALS, PICTURES } from './company'
import type { OrderKind } from './kind'
import { workOrderCalls } from './workOrder'

/**
 * The number stands in `type` and in `workOrderCalls`, and both must agree. Labels of required
 * work photos need a plain "(", where `photosOf` cuts them for its message.
 */
export const alarmSystem: OrderKind = {
  type: 1,
  folder: 'alarmSystemInstallation',
  addPage: '/pagesPlugin/vornelDigital/alarmSystemInstallation/add',
  mayAdd: 'VornelDigital_App_AlarmSystemInstallation_Add',
  calls: workOrderCalls(1),
  ...COMPANY,
  pictures: [...PICTURES, ...DOCUMENT_PICTURES],
  visit: {
    photos: {
      key: 'beforeConstructionPhoto',
      label: '上传施工前照片（安装场地、探测器位置、控制器位置）',
    },
    cards: [],
    materials: MATERIALS,
    total: '安装耗材总额：',
  },
  work: {
    photos: [
      {
        key: 'duringConstructionPhoto',
        label: '施工中照片(控制器固定位置、探测器固定位置、线路)',
        required: true,
      },
      {
        key: 'afterConstructionPhoto',
        label: '施工后照片(控制器调试正常照片、探测器调试正常照片、线路照片)',
        required: true,
      },
      ...DOCUMENTS,
    ],
    ...INSTALLED,
    repeats: true,
  },
}
