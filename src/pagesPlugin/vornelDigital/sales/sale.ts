import type { Due, InstallationType } from '@/api/vornelDigital'
import type { FormRow } from '@/common/form'
import type { Envelope } from '@/service/request'
import type { MaterialGroup, Photos } from '../kinds/kind'

type Values = Record<string, string>

/** A form that records what is ordered or sold in one go, with its office, its materials and what they cost. */
export interface Sale {
  type: InstallationType
  submit: (data: object) => Promise<Envelope<Due | null>>
  /** What the form asks of the customer, by the names under which it is sent. */
  customer: (values: Values) => FormRow<Values>[]
  address: { label: string; missing: string }
  materials: MaterialGroup[]
  /** What the user is told while there are none. */
  noMaterials?: string
  /** The sum that is shown, and how it reads. */
  amount: string
  amountText?: (sum: number) => string
  more: (values: Values) => FormRow<Values>[]
  /** On a second step. */
  photos?: (Photos & { missing?: string })[]
  /** Sent empty: the service knows more than the form asks. */
  unasked: string[]
  /** After a payment the next one can be entered. */
  goesOn?: true
  /** As what the customer pays for it; left out where the service says so itself. */
  paysAs?: InstallationType
  /** The form closes without a word once it is stored. */
  isQuiet?: true
  /** The next form begins with this one's address. */
  keepsAddress?: true
}

const PHONE = /^(1[3-9]\d{9}|\d{3,4}-?\d{7,8})$/
export const phoneRow = (values: Values, label: string, required = `请输入${label}`): FormRow<Values> => ({
  kind: 'text',
  key: 'contactPhoneNumber',
  type: 'tel',
  label,
  required,
  fault: !PHONE.test(values.contactPhoneNumber ?? '') && '请输入正确的手机号或座机号',
})
/** The rows that all of them begin with. */
export const customerRows = (values: Values, phone = '联系方式'): FormRow<Values>[] => [
  { kind: 'text', key: 'accountNumber', label: '用户户号' },
  { kind: 'text', key: 'userName', label: '用户姓名', required: '请输入用户姓名' },
  phoneRow(values, phone),
]
export const DEPOSIT: FormRow<Values> = {
  kind: 'number',
  key: 'deposit',
  label: '押金',
  hint: '请输入用户缴纳的押金金额',
  least: 0,
}
export const REMARK: FormRow<Values> = { kind: 'long', key: 'remark', label: '备注' }
