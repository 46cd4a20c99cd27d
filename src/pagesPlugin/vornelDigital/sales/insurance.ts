/*
 * Describes the insurance form: the common customer rows plus an identity number, then the date
 * and number of the policy, both required.
 */
import { vornelDigitalInsuranceSaleSubmit } from '@/api/vornelDigital'
import { dateOf } from '@/common/date'
import { customerRows, REMARK, type Sale } from './sale'

export const insuranceSale: Sale = {
  type: 7,
  submit: vornelDigitalInsuranceSaleSubmit,
  customer: (values) => [...customerRows(values), { kind: 'text', key: 'idCard', label: '身份证号' }],
  address: { label: '用户地址', missing: '请输入用户地址' },
  materials: [{ key: 'installationMaterials', label: '安装耗材' }],
  noMaterials: '请添加安装耗材',
  amount: '保费',
  // Being a function, it counts the ten years back from the day of the call, not from when the
  // module was loaded.
  more: () => [
    {
      kind: 'date',
      key: 'saleDate',
      label: '销售日期',
      mode: 'date',
      minDate: dateOf().subtract(10, 'years').ms,
      required: '请选择销售日期',
    },
    { kind: 'text', key: 'policyNumber', label: '保单编号', required: '请输入保单编号' },
    REMARK,
  ],
  unasked: [],
}
