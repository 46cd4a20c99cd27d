// What orders of companies have in common.
import type { CustomerLine, MaterialGroup, OrderKind } from './kind'

/**
 * The second entry is looked up in the order by its name as plain text, so a misspelt one compiles
 * and shows an empty line.
 */
const CUSTOMER: CustomerLine[] = [
  ['用户编号', 'accountNumber'],
  ['使用单位', 'companyName'],
  ['单位负责人', 'responsiblePerson'],
  ['用户电话', 'contactPhoneNumber', 'phone'],
  ['用户地址', 'detailedAddress', 'address'],
]
/**
 * Without `materialType`, this one group takes all materials of the order.
 */
export const MATERIALS: MaterialGroup[] = [{ key: 'materialList', label: '安装耗材' }]

/**
 * `satisfies` checks the entries but keeps them known as present; declared as a `Partial`, they
 * would be optional and could not fill an `OrderKind` when spread.
 */
export const COMPANY = {
  search: '请输入手机号、单位名称、地址搜索',
  titleOf: ({ companyName }) => companyName ?? '',
  customer: CUSTOMER,
  goesOn: '确认使用单位可以继续安装',
} satisfies Partial<OrderKind>

export const INSTALLED = { isComplete: '安装完成，连接完好', isNotLeakage: '检漏仪检测结果无漏气。' }

/** Papers of the work; the forms let add them, the order's page shows them. */
export const DOCUMENTS = [
  { key: 'hazardRectificationDocument', label: '隐患整改单据' },
  { key: 'installationInvoice', label: '安装收费单据' },
  { key: 'projectAcceptanceDocument', label: '竣工验收单据' },
  { key: 'reinspectionReport', label: '复检单据' },
  { key: 'maintenanceReport', label: '维修单据' },
]
export const PICTURES: OrderKind['pictures'] = [
  ['施工前照片', 'beforeConstructionPhotos'],
  ['施工中照片', 'duringConstructionPhotos'],
  ['施工后照片', 'afterConstructionPhotos'],
  ['用户签名', 'userSignaturePhotos'],
]
/**
 * `installationInvoice` becomes `installationInvoices`, so a new paper fits only if its plural is
 * formed with a plain "s".
 */
export const DOCUMENT_PICTURES: OrderKind['pictures'] = DOCUMENTS.map(({ key, label }) => [label, `${key}s`])
