/*
 * One row of the table of kinds. It takes the search text, title and customer lines of company
 * orders, but has closing statements of its own, since `INSTALLED` speaks of a leak test and this
 * work is about wiring and seals.
 */
import { COMPANY, MATERIALS, PICTURES } from './company'
import type { OrderKind } from './kind'
import { workOrderCalls } from './workOrder'

/**
 * Only one paper belongs to this kind, so neither `DOCUMENTS` nor `DOCUMENT_PICTURES` is used; its
 * picture line is added by hand, under the plural of the key that is sent.
 */
export const axialFan: OrderKind = {
  type: 9,
  folder: 'exProofAxialFanInstallation',
  addPage: '/pagesPlugin/vornelDigital/exProofAxialFanInstallation/add',
  mayAdd: 'VornelDigital_App_ExProofAxialFanInstallation_Add',
  calls: workOrderCalls(9),
  ...COMPANY,
  pictures: [...PICTURES, ['竣工验收单据', 'projectAcceptanceDocuments']],
  visit: {
    photos: {
      key: 'beforeConstructionPhoto',
      label: '上传施工前照片（安装场地、防爆风机、防爆配电箱、防爆灯位置）',
    },
    cards: [],
    materials: MATERIALS,
    total: '安装耗材总额：',
  },
  work: {
    photos: [
      {
        key: 'duringConstructionPhoto',
        label: '施工中照片(风机固定位置、防爆灯固定位置、防爆配电箱固定位置)',
        required: true,
      },
      {
        key: 'afterConstructionPhoto',
        label:
          '施工后照片(防爆风机调试正常照片、防爆灯调试正常照片、防爆配电箱固定位置、防爆开关固定位置、系统安装后整体照片及线路走向照片)',
        required: true,
      },
      { key: 'projectAcceptanceDocument', label: '耗材单据及竣工调试合格签字后单据' },
    ],
    isComplete: '所有线路连接正确，所有防爆产品接口间隙密封完好',
    isNotLeakage: '防爆配电箱与报警器控制柜线路串接正确',
    repeats: true,
  },
}
