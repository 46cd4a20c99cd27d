/*
 * Describes the form for installing a gas appliance: its rows, its material group and where it is
 * submitted. Only data and small functions, with nothing run on import.
 */
import { vornelDigitalGasCombustionApplianceInstallationSubmit } from '@/api/vornelDigital'
import { unspoken } from '../fields'
import { customerRows, DEPOSIT, REMARK, type Sale } from './sale'

export const newAppliance: Sale = {
  type: 5,
  paysAs: 5,
  submit: vornelDigitalGasCombustionApplianceInstallationSubmit,
  customer: (values) => unspoken(customerRows(values)),
  address: { label: '用户地址', missing: '请输入用户地址' },
  materials: [{ key: 'installationMaterials', label: '安装耗材' }],
  noMaterials: '请添加安装耗材',
  amount: '金额',
  // A sum of 30 reads 30元, without decimals.
  amountText: (sum) => `${sum}元`,
  more: () => [DEPOSIT, REMARK],
  unasked: [],
  goesOn: true,
  keepsAddress: true,
}
