/*
 * Describes one kind of order, type 6, as plain data: its calls, its filter, the customer rows it
 * shows and what the two steps of a job ask for. `SAFETY_MATERIALS` stands apart from the order
 * and is taken in as the visit's `materials`; it sorts stored materials by `materialType`, 1 for
 * the stove and 2 for the water heater. `CATEGORY` is likewise written once and serves both the
 * order itself and a field of the visit.
 */
import * as api from '@/api/vornelDigital'
import type { MaterialGroup, OrderKind } from './kind'

const YES = 1
const NONE = 0

/** Of the stove and of the water heater, each with prices of its own. */
export const SAFETY_MATERIALS: MaterialGroup[] = [
  {
    key: 'gasMaterialList',
    label: '燃气灶施工用材',
    materialType: 1,
    choice: {
      key: 'gasMaterialType',
      options: [
        { label: '嵌入式', value: 1 },
        { label: '台式', value: 2 },
        { label: '无', value: NONE },
      ],
      // An order without this value starts as none. `Number` makes a '2' into 2, else it would not
      // equal the value of an option.
      start: ({ gasMaterialType }) => Number(gasMaterialType ?? NONE),
    },
  },
  {
    key: 'waterHeaterMaterialList',
    label: '热水器施工用材',
    materialType: 2,
    choice: {
      key: 'waterHeaterMaterialType',
      options: [
        { label: '有', value: YES },
        { label: '无', value: NONE },
      ],
      // The order itself isn't asked here: one stored row for the water heater gives 1, an empty
      // list gives 0.
      start: (_, stored) => (stored.length ? YES : NONE),
    },
  },
]

const CATEGORY = { type: 7, key: 'userType', label: '用户类型' } as const

export const safeOrder: OrderKind = {
  type: 6,
  folder: 'safeOrder',
  addPage: '/pagesPlugin/vornelDigital/safeOrder/add',
  mayAdd: 'VornelDigital_App_SafetyDeviceInstallation_Add',
  calls: {
    // The blanks come first so that a filter in `data` replaces them; a key that `data` lacks
    // still goes out as ''.
    list: (data) => api.getVornelDigitalSafeOrderList({ county: '', community: '', floor: '', ...data }),
    count: (data) => api.getVornelDigitalSafeOrderCount({ county: '', community: '', floor: '', ...data }),
    detail: (id) => api.getVornelDigitalSafeOrderDetail({ id }),
    accept: (id) => api.vornelDigitalSafeOrderAccept({ id }),
    process: api.vornelDigitalSafeOrderProcess,
    complete: api.vornelDigitalSafeOrderComplete,
    correct: api.vornelDigitalSafeOrderCorrection,
  },
  search: '请输入手机号、用户编号、姓名、地址搜索',
  filter: {
    county: { kind: 'text', title: '区域', placeholder: '请输入区域' },
    community: { kind: 'text', title: '小区', placeholder: '请输入小区' },
    floor: { kind: 'text', title: '楼栋', placeholder: '请输入楼栋' },
  },
  // Empty parts are dropped before joining, so '杭州市', '' and '3栋' give '杭州市 3栋' with a single
  // space.
  titleOf: ({ city, community, floor }) => [city, community, floor].filter(Boolean).join(' '),
  showsAddress: true,
  customer: [
    ['用户编号', 'accountNumber'],
    ['用户姓名', 'userName'],
    ['用户电话', 'contactPhoneNumber', 'phone'],
    ['用气地址', 'detailedAddress', 'address'],
  ],
  category: CATEGORY,
  pictures: [
    ['入户前照片', 'preServicePhotos'],
    ['完成后照片', 'postServicePhotos'],
    ['用户签名', 'userSignaturePhotos'],
    ['自检照片', 'selfInspectionPhotos'],
    ['未完成照片', 'unfinishedPhotos'],
  ],
  goesOn: '确认用户家中可以安装安全装置',
  visit: {
    photos: { key: 'preServicePhoto', label: '上传施工前照片（最多三张）' },
    cards: [{ fields: [{ kind: 'dictionary', ...CATEGORY }] }],
    materials: SAFETY_MATERIALS,
    total: '加装用材总额：',
  },
  work: {
    photos: [
      { key: 'postServicePhoto', label: '上传施工后照片（最多三张）', required: true },
      {
        key: 'selfInspectionPhoto',
        label: '施工方自检照片上传（最多五张）',
        required: true,
        note: '*照片必须包含施工完毕后自检开启阀门、三通、自闭阀处接口，灶具、热水器与金属软管的连接口密闭性检测照片',
      },
    ],
    isComplete: '安装完成，连接完好',
    isNotLeakage: '检漏仪检测结果无漏气。',
  },
}
