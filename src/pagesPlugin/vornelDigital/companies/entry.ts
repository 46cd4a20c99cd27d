import type { Due, InstallationType } from '@/api/vornelDigital'
import type { FormRow } from '@/common/form'
import type { Envelope } from '@/service/request'
import type { OrderKind, OwnCard, OwnField, Photos } from '../kinds/kind'
import { phoneRow } from '../sales/sale'

export type Values = Record<string, string>

/** What a fitter enters about a company: an order that is new or, with `photos`, work that is done already. */
export interface Entry {
  type: InstallationType
  submit: (data: object) => Promise<Envelope<Due | null>>
  customer: (values: Values) => FormRow<Values>[]
  /** Which sort of place it is; several may fit. */
  asksPremises?: true
  site: OwnCard[]
  hasMaterials?: true
  more: FormRow<Values>[]
  photos?: (Photos & { missing?: string | false })[]
  /** As what the customer pays for it; left out where the service says so itself. */
  paysAs?: InstallationType
  /** Sent empty. */
  unasked: string[]
}

export const NOWHERE = ['latitude', 'longitude']

/** Whom the fitter meets there, and how to reach him. */
export const contactRows = (
  values: Values,
  person: { label: string; required: string },
  phone = '联系方式',
): FormRow<Values>[] => [
  { kind: 'text', key: 'responsiblePerson', ...person },
  phoneRow(values, phone, '请输入联系电话'),
]

export const accountRow = (row: { hint: string; required?: string }): FormRow<Values> => {
  return { kind: 'text', key: 'accountNumber', label: '用户户号', ...row }
}
export const COMPANY_NAME = { key: 'companyName', label: '使用单位名称', required: '请输入使用单位名称' } as const

/** Where the gas comes from, and what kind of customer it is. */
export const GAS: OwnField[] = [
  { kind: 'dictionary', type: 1, key: 'gasType', label: '使用气源', required: '请选择使用气源' },
  { kind: 'dictionary', type: 3, key: 'userCategory', label: '用户性质', required: '请选择用户性质' },
]

/** The photos of the whole work: `before` says what must be seen on the first. */
export const photosOf = ({ work }: OrderKind, before: string): Entry['photos'] => [
  { key: 'beforeConstructionPhoto', label: `施工前照片(${before})`, missing: '请上传施工前照片' },
  ...work.photos.map(({ key, label, required }) => {
    return { key, label, missing: required && `请上传${label.slice(0, label.indexOf('('))}` }
  }),
]
