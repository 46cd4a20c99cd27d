// How the kinds of the gas utility's orders differ: a new one is a row here, with its prices in `prices`.
import type { InstallationType } from '../../src/api/vornelDigital'
import { certified, companies } from './companies'
import { TYPES } from './record'

export interface Kind {
  /** On the workbench: its code, and its name. */
  tile: [code: string, name: string]
  /** The right to add one. */
  mayAdd?: string
  /** What forms may set, by the names of the app's records. */
  fields: string[]
  /** Those that a visit can't do without, and what the fitter is told then. */
  needed?: Record<string, string>
  /** Lists of pictures that a form must bring, and what the fitter is told without them. */
  visit?: Record<string, string>
  completion?: Record<string, string>
  /** Those that it may bring. */
  documents?: string[]
  /** Under which names forms send materials, and what each list stands for; empty where none are charged. */
  materials: Record<string, number>
  /** Orders in each state begin with this, such as `safe-order-done`, each at a customer of its own. */
  samples?: {
    id: string
    customers: Record<string, unknown>[]
    /** What a visit has brought. */
    visited?: Record<string, unknown>
    /** What was wrong with the work. */
    toCorrect?: string
  }
}

const CUSTOMER = ['accountNumber', 'userName', 'contactPhoneNumber', 'detailedAddress', 'remark']

const HOMES: [name: string, community: string, floor: string, home: string][] = [
  ['沈春梅', '幸福里小区', '3栋', '2单元 501室'],
  ['马国华', '幸福里小区', '5栋', '1单元 102室'],
  ['钱文彬', '锦绣花园', '12栋', '3单元 1804室'],
  ['何秀英', '滨江名邸', '1栋', '1单元 2301室'],
  ['罗志强', '东风家属院', '7栋', '4单元 302室'],
  ['吴桂芳', '翠湖天地', '9栋', '2单元 704室'],
  ['梁建平', '锦绣花园', '2栋', '1单元 1203室'],
  ['宋雅琴', '滨江名邸', '6栋', '2单元 901室'],
  ['郑海涛', '东风家属院', '3栋', '1单元 201室'],
]

const COMPANY = ['accountNumber', 'companyName', 'responsiblePerson', 'contactPhoneNumber', 'detailedAddress', 'remark']
const BEFORE = { beforeConstructionPhoto: '请上传施工前照片' }
const AFTER = { duringConstructionPhoto: '请上传施工中照片', afterConstructionPhoto: '请上传施工后照片' }
const DOCUMENTS = [
  'hazardRectificationDocument',
  'installationInvoice',
  'projectAcceptanceDocument',
  'reinspectionReport',
  'maintenanceReport',
]
/** Forms for what is new, and for orders that exist, have names of their own. */
const MATERIALS = { materialList: 0, installationMaterials: 0 }

const CALIBRATION = {
  validityPeriod: '请选择校准有效期',
  calibrationSite: '请输入校准地点',
  detectorBrand: '请输入探测器品牌',
  modelSpecification: '请输入型号规格',
  instrumentSerialNumber: '请输入仪器编号',
  manufactureDate: '请选择生产日期',
  quantity: '请输入校准数量',
  ambientTemperature: '请输入环境温度',
  relativeHumidity: '请输入相对湿度',
  totalAmount: '请输入金额',
}
const APPLIANCE = {
  gasType: '请选择使用气源',
  installationLocation: '请输入安装位置',
  brand: '请输入品牌',
  productCategory: '请选择产品类型',
  model: '请输入产品型号',
}

export const KINDS: Partial<Record<InstallationType, Kind>> = {
  [TYPES.alarm]: {
    tile: ['AlarmSystemInstallation', '工、商业报警系统安装'],
    mayAdd: 'VornelDigital_App_AlarmSystemInstallation_Add',
    fields: [...COMPANY, 'premisesType', 'gasType', 'userCategory'],
    visit: BEFORE,
    completion: AFTER,
    documents: DOCUMENTS,
    materials: MATERIALS,
    samples: {
      id: 'alarm',
      customers: companies(() => ({ premisesType: ['1'], gasType: '1', userCategory: '1' })),
      toCorrect: '控制器安装过高，请调整到便于操作的位置后重新拍照',
    },
  },
  [TYPES.calibration]: {
    tile: ['DetectorCalibration', '工、商业探测器校准服务'],
    mayAdd: 'VornelDigital_App_DetectorCalibration_Add',
    fields: [
      'certificationCompanyName',
      'responsiblePerson',
      'contactPhoneNumber',
      'detailedAddress',
      'userCategory',
      'industryCategory',
      'remark',
      ...Object.keys(CALIBRATION),
    ],
    needed: CALIBRATION,
    visit: BEFORE,
    completion: AFTER,
    documents: ['calibrationCertificatePhoto'],
    materials: {},
    samples: {
      id: 'calibration',
      customers: certified(),
      visited: {
        validityPeriod: '2027-12-20 00:00:00',
        calibrationSite: '后厨',
        detectorBrand: '安可信',
        modelSpecification: 'AEC2332',
        instrumentSerialNumber: 'YQ-2026-0417',
        manufactureDate: '2025-03-12 00:00:00',
        quantity: '6',
        ambientTemperature: '-2',
        relativeHumidity: '45',
        totalAmount: '360',
      },
      toCorrect: '校准证未张贴，请补贴后重新拍照',
    },
  },
  [TYPES.flameout]: {
    tile: ['FlameoutProtectionInstallation', '工、商业熄保装置加装'],
    mayAdd: 'VornelDigital_App_FlameoutProtectionInstallation_Add',
    fields: [...COMPANY, 'usageLocation', 'gasType', 'userCategory', 'stoveType'],
    visit: BEFORE,
    completion: AFTER,
    documents: DOCUMENTS,
    materials: MATERIALS,
    samples: {
      id: 'flameout',
      customers: companies((usageLocation) => ({ usageLocation, gasType: '1', userCategory: '1', stoveType: '1' })),
      toCorrect: '熄火后阀门关闭过慢，请调整后重新拍照',
    },
  },
  [TYPES.appliance]: {
    tile: ['GasCombustionApplianceInstallation', '燃气燃烧器具安装'],
    mayAdd: 'VornelDigital_App_GasCombustionApplianceInstallation_Add',
    fields: [...CUSTOMER, ...Object.keys(APPLIANCE), 'serialNumber', 'invoiceNumber'],
    needed: APPLIANCE,
    visit: BEFORE,
    completion: AFTER,
    documents: ['installationInvoice', 'maintenanceInvoice'],
    materials: MATERIALS,
    samples: {
      id: 'appliance',
      customers: HOMES.map(([userName, community, floor, home], at) => ({
        userName,
        accountNumber: `3301${String(20458 + 97 * at)}`,
        contactPhoneNumber: `139571${String(20416 + 1373 * at).padStart(5, '0')}`,
        detailedAddress: `杭州市上城区${community}${floor}${home}`,
      })),
      visited: {
        gasType: '1',
        installationLocation: '厨房',
        brand: '方太',
        productCategory: '1',
        model: 'JZT-02-TH33B',
        serialNumber: 'FT2612030718',
      },
      toCorrect: '灶具软管接口未加管卡，请整改后重新拍照',
    },
  },
  [TYPES.fan]: {
    tile: ['ExProofAxialFanInstallation', '防爆轴流风机安装'],
    mayAdd: 'VornelDigital_App_ExProofAxialFanInstallation_Add',
    fields: COMPANY,
    visit: BEFORE,
    completion: AFTER,
    documents: ['projectAcceptanceDocument'],
    materials: MATERIALS,
    samples: { id: 'fan', customers: companies(), toCorrect: '防爆配电箱接口未密封，请处理后重新拍照' },
  },
  [TYPES.safety]: {
    tile: ['SafetyDeviceInstallation', '安全装置加装'],
    mayAdd: 'VornelDigital_App_SafetyDeviceInstallation_Add',
    fields: [...CUSTOMER, 'city', 'county', 'community', 'userType', 'gasMaterialType'],
    visit: { preServicePhoto: '请上传施工前照片' },
    completion: { postServicePhoto: '请上传施工后照片', selfInspectionPhoto: '请上传施工方自检照片' },
    materials: { gasMaterialList: 1, waterHeaterMaterialList: 2 },
    samples: {
      id: 'safe-order',
      customers: HOMES.map(([userName, community, floor, home], at) => ({
        userName,
        accountNumber: `3301${String(20458 + 97 * at)}`,
        contactPhoneNumber: `139571${String(20416 + 1373 * at).padStart(5, '0')}`,
        city: '杭州市',
        county: '上城区',
        community,
        floor,
        detailedAddress: `杭州市上城区${community}${floor}${home}`,
        userType: '1',
        gasMaterialType: 1,
      })),
    },
  },
  [TYPES.meter]: {
    tile: ['ResidentialMeterReplacement', '民用户计量表更换'],
    fields: CUSTOMER,
    completion: {
      beforeConstructionPhoto: '请上传施工前照片',
      duringConstructionPhoto: '请上传施工中照片',
      afterConstructionPhoto: '请上传施工后照片',
    },
    documents: ['safetyInspectionDocument', 'installationCertificate'],
    materials: { installationMaterials: 0 },
  },
  [TYPES.insurance]: {
    tile: ['InsuranceSale', '保险销售'],
    fields: [...CUSTOMER, 'idCard', 'saleDate', 'policyNumber'],
    materials: { installationMaterials: 0 },
  },
}

export const kindOf = (type: InstallationType) => KINDS[type]!
/** Sales can't be accepted, and no page shows them again. */
export const isListed = (type: InstallationType) => !!kindOf(type).mayAdd
export const typesOf = () => Object.keys(KINDS).map((type) => Number(type) as InstallationType)
export const BACKPACK = 'VornelDigital_Backpack'
/** The tiles of the fitters' workbench, by their codes. */
export const GAS_TILES = Object.fromEntries([...Object.values(KINDS).map(({ tile }) => tile), [BACKPACK, '我的背包']])
