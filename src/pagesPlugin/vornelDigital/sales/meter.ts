/*
 * Describes the replacement of a household meter, whose photos make up a second step. The three
 * photos with a `missing` text are required, while the two documents may be left out.
 */
import { vornelDigitalResidentialMeterReplacementSubmit } from '@/api/vornelDigital'
import { customerRows, REMARK, type Sale } from './sale'

/**
 * With InletDirection added, these make eight names for each meter, hence 16 keys sent empty, from
 * `oldMeterBrand` to `newMeterInletDirection`.
 */
const METER = ['Brand', 'Model', 'FinalReading', 'SealNumber', 'SerialNumber', 'InitialReading', 'RemainingVolume']

export const meterReplacement: Sale = {
  type: 4,
  submit: vornelDigitalResidentialMeterReplacementSubmit,
  customer: (values) => customerRows(values, '联系电话'),
  address: { label: '用户地址', missing: '请输入用户地址' },
  materials: [{ key: 'installationMaterials', label: '安装耗材' }],
  noMaterials: '请添加安装耗材',
  amount: '金额',
  more: () => [REMARK],
  photos: [
    {
      key: 'beforeConstructionPhoto',
      label: '施工前照片(旧表具照片、表向照片、表封照片、表号照片)',
      missing: '请上传施工前照片',
    },
    {
      key: 'duringConstructionPhoto',
      label: '施工中照片(新表安装照片、表向照片、表封照片、表号照片)',
      missing: '请上传施工中照片',
    },
    { key: 'afterConstructionPhoto', label: '施工后照片(自检照片)', missing: '请上传施工后照片' },
    { key: 'safetyInspectionDocument', label: '表具安检单据' },
    { key: 'installationCertificate', label: '安装收费单据' },
  ],
  unasked: ['oldMeter', 'newMeter'].flatMap((meter) => [...METER, 'InletDirection'].map((name) => meter + name)),
  isQuiet: true,
}
