/*
 * One row of the table of kinds, for orders that name a user and not a company. It therefore
 * writes out its own search text, title and customer lines where other kinds spread `COMPANY`, and
 * shares only the materials, the first pictures and the closing statements.
 */
import { INSTALLED, MATERIALS, PICTURES } from './company'
import type { OrderKind } from './kind'
import { workOrderCalls } from './workOrder'

/**
 * Papers are sent under a singular name and shown under the plural: `installationInvoice` goes
 * out, `installationInvoices` is read for the order's page. The two lists have to be changed
 * together. `repeats` is absent, so the photos of the first step do not go along with the second.
 */
export const appliance: OrderKind = {
  type: 5,
  folder: 'gasCombustionApplianceInstallation',
  addPage: '/pagesPlugin/vornelDigital/gasCombustionApplianceInstallation/Add',
  mayAdd: 'VornelDigital_App_GasCombustionApplianceInstallation_Add',
  calls: workOrderCalls(5),
  search: '请输入手机号、用户编号、姓名、地址搜索',
  // The address is the title; a row without one gets an empty title, not the word "undefined".
  titleOf: ({ detailedAddress }) => detailedAddress ?? '',
  customer: [
    ['用户编号', 'accountNumber'],
    ['用户姓名', 'userName'],
    ['用户电话', 'contactPhoneNumber', 'phone'],
    ['用户地址', 'detailedAddress', 'address'],
  ],
  pictures: [
    ...PICTURES,
    ['燃烧器具安装收费单据', 'installationInvoices'],
    ['燃烧器具维修收费单据', 'maintenanceInvoices'],
  ],
  goesOn: '确认用户家中可以安装燃气燃烧器具',
  visit: {
    photos: { key: 'beforeConstructionPhoto', label: '上传施工前照片（最多三张）' },
    cards: [
      {
        fields: [
          { kind: 'dictionary', type: 1, key: 'gasType', label: '使用气源', required: true },
          { kind: 'text', key: 'installationLocation', label: '安装位置', required: true },
          { kind: 'text', key: 'brand', label: '品牌', required: true },
          { kind: 'dictionary', type: 5, key: 'productCategory', label: '产品类型', required: true },
          { kind: 'text', key: 'model', label: '产品型号', required: true },
          { kind: 'text', key: 'serialNumber', label: '机身编号' },
          { kind: 'text', key: 'invoiceNumber', label: '票据编号' },
        ],
      },
    ],
    materials: MATERIALS,
    total: '安装耗材总额：',
    isTold: true,
  },
  work: {
    photos: [
      {
        key: 'duringConstructionPhoto',
        label: '施工中照片(1.新燃烧器具安装后照片，2燃烧器具铭牌标示)',
        required: true,
      },
      {
        key: 'afterConstructionPhoto',
        label: '施工后照片(1.新燃烧器具打火测试照片2新燃烧器具管道接口处检测仪测漏自检照片)',
        required: true,
      },
      { key: 'installationInvoice', label: '燃烧器具安装收费单据' },
      { key: 'maintenanceInvoice', label: '燃烧器具维修收费单据' },
    ],
    ...INSTALLED,
  },
}
