/*
 * Describes two forms for the same kind of order: a new one, and work that is done already. The
 * second is built from the first and sends to the same call, but also asks for materials and
 * photos.
 */
import { vornelDigitalAlarmSystemInstallationSubmit } from '@/api/vornelDigital'
import { alarmSystem } from '../kinds/alarmSystem'
import { REMARK } from '../sales/sale'
import { accountRow, COMPANY_NAME, contactRows, type Entry, GAS, NOWHERE, photosOf, type Values } from './entry'

const customer = (values: Values, account: Parameters<typeof accountRow>[0]) => [
  accountRow(account),
  { kind: 'text' as const, ...COMPANY_NAME },
  ...contactRows(values, { label: '使用单位负责人', required: '请输入负责人' }),
]

export const newAlarmSystem: Entry = {
  type: 1,
  submit: vornelDigitalAlarmSystemInstallationSubmit,
  customer: (values) => customer(values, { hint: '请输入户号' }),
  asksPremises: true,
  site: [{ fields: GAS }],
  more: [REMARK],
  unasked: NOWHERE,
}

export const doneAlarmSystem: Entry = {
  ...newAlarmSystem,
  // Replaces the rows of the new order, because here an empty account number has a message of its
  // own.
  customer: (values) => customer(values, { hint: '请输入户号', required: '请输入户号' }),
  hasMaterials: true,
  paysAs: 1,
  photos: photosOf(alarmSystem, '安装场地、探测器位置、控制器位置'),
}
