/*
 * Describes a new safety order. Besides the common customer rows it requires city, county and
 * community, while floor, unit and room are sent empty.
 */
import { vornelDigitalSafeOrderSubmit } from '@/api/vornelDigital'
import { unspoken } from '../fields'
import { SAFETY_MATERIALS } from '../kinds/safeOrder'
import { customerRows, DEPOSIT, REMARK, type Sale } from './sale'

export const newSafeOrder: Sale = {
  type: 6,
  paysAs: 6,
  submit: vornelDigitalSafeOrderSubmit,
  // The placeholders for city and county are spelled out here, and the browser test finds both
  // fields by them.
  customer: (values) =>
    unspoken([
      ...customerRows(values),
      { kind: 'text', key: 'city', label: '市', hint: '请输入用户所在市', required: '请输入用户所在市' },
      { kind: 'text', key: 'county', label: '区县', hint: '请输入用户所在区县', required: '请输入用户所在区县' },
      { kind: 'text', key: 'community', label: '小区/村庄名称', required: '请输入小区/村庄名称' },
    ]),
  address: { label: '详细地址', missing: '请输入详细地址' },
  materials: SAFETY_MATERIALS,
  amount: '金额',
  more: () => [DEPOSIT, REMARK],
  unasked: ['floor', 'unitNumber', 'roomNumber'],
  goesOn: true,
}
