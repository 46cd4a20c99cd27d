/*
 * One row of the table of kinds, put together from what company orders share and from its own
 * photo labels. The papers that can be added in the second step appear again among the pictures of
 * the order's page.
 */
import { COMPANY, DOCUMENT_PICTURES, DOCUMENTS, INSTALLED, MATERIALS, PICTURES } from './company'
import type { OrderKind } from './kind'
import { workOrderCalls } from './workOrder'

/**
 * `photosOf` reads the work photos too, and cuts a required label at its first plain "(": the
 * first of them gives 请上传施工中照片.
 */
export const flameout: OrderKind = {
  type: 3,
  folder: 'flameoutProtectionInstallation',
  addPage: '/pagesPlugin/vornelDigital/flameoutProtectionInstallation/add',
  mayAdd: 'VornelDigital_App_FlameoutProtectionInstallation_Add',
  calls: workOrderCalls(3),
  ...COMPANY,
  pictures: [...PICTURES, ...DOCUMENT_PICTURES],
  visit: {
    photos: {
      key: 'beforeConstructionPhoto',
      label: '上传施工前照片（灶具整体照片、厨房全景照片、灶具燃气管道及接口自检照片）',
    },
    cards: [],
    materials: MATERIALS,
    total: '安装耗材总额：',
  },
  work: {
    photos: [
      {
        key: 'duringConstructionPhoto',
        label: '施工中照片(灶具拆装照片、熄保装置固定位置照片、燃气管道照片)',
        required: true,
      },
      {
        key: 'afterConstructionPhoto',
        label: '施工后照片(熄保装置加装后整体照片、灶具燃气管道及接口自检照片、打火测试照片)',
        required: true,
      },
      ...DOCUMENTS,
    ],
    ...INSTALLED,
    repeats: true,
  },
}
