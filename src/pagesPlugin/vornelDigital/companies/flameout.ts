/*
 * Describes two forms for the same kind of order, new and already done. The second takes over the
 * call, the site fields and the remark of the first, and adds materials and photos.
 */
import { vornelDigitalFlameoutProtectionInstallationSubmit } from '@/api/vornelDigital'
import { flameout } from '../kinds/flameout'
import { REMARK } from '../sales/sale'
import { accountRow, COMPANY_NAME, contactRows, type Entry, GAS, NOWHERE, photosOf, type Values } from './entry'

const contact = (values: Values) => contactRows(values, { label: '使用单位负责人', required: '请输入使用单位负责人' })

export const newFlameout: Entry = {
  type: 3,
  submit: vornelDigitalFlameoutProtectionInstallationSubmit,
  customer: (values) => [accountRow({ hint: '请输入户号' }), { kind: 'text', ...COMPANY_NAME }, ...contact(values)],
  site: [
    {
      fields: [
        { kind: 'text', key: 'usageLocation', label: '使用场所', required: '请输入使用场所', hideSpeech: true },
        ...GAS,
        { kind: 'dictionary', type: 4, key: 'stoveType', label: '灶炉类型', required: '请选择灶炉类型' },
      ],
    },
  ],
  more: [REMARK],
  unasked: NOWHERE,
}

/**
 * No `paysAs` here, unlike the done alarm system: the service itself says what is paid for.
 */
export const doneFlameout: Entry = {
  ...newFlameout,
  // `COMPANY_NAME` carries no `kind`, so the same key and message serve a single line in the new
  // order and a long field here.
  customer: (values) => [
    accountRow({ hint: '请输入用户户号', required: '请输入户号' }),
    { kind: 'long', ...COMPANY_NAME, height: 24 },
    ...contact(values),
  ],
  hasMaterials: true,
  photos: photosOf(flameout, '灶具整体照片、厨房全景照片、灶具燃气管道及接口自检照片'),
}
