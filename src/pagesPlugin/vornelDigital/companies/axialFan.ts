/*
 * Describes the form for a new order of this kind: the account number without a message for an
 * empty one, the company, its contact and a remark, with no fields about the site.
 */
import { exProofAxialFanInstallationSubmit } from '@/api/vornelDigital'
import { REMARK } from '../sales/sale'
import { accountRow, COMPANY_NAME, contactRows, type Entry, NOWHERE } from './entry'

export const newAxialFan: Entry = {
  type: 9,
  submit: exProofAxialFanInstallationSubmit,
  customer: (values) => [
    accountRow({ hint: '请输入户号' }),
    { kind: 'text', ...COMPANY_NAME },
    ...contactRows(values, { label: '使用单位负责人', required: '请输入负责人' }),
  ],
  site: [],
  more: [REMARK],
  unasked: NOWHERE,
}
