/*
 * Describes two forms for calibrations, one for a new order and one for work already done. The
 * second starts from the first and adds the fields about place and detectors, which `calibration`
 * builds from the messages given here.
 */
import { vornelDigitalDetectorCalibrationSubmit } from '@/api/vornelDigital'
import { calibration } from '../kinds/calibration'
import { detector } from '../kinds/detector'
import type { OwnField } from '../kinds/kind'
import { REMARK } from '../sales/sale'
import { contactRows, type Entry, NOWHERE, photosOf, type Values } from './entry'

const customer = (values: Values, label: string, phone?: string): ReturnType<Entry['customer']> => [
  {
    kind: 'long',
    key: 'certificationCompanyName',
    label: '证书单位名称',
    required: '请输入证书单位名称',
    height: 24,
  },
  ...contactRows(values, { label, required: '请输入单位负责人' }, phone),
]
const BUSINESS: OwnField[] = [
  { kind: 'dictionary', type: 3, key: 'userCategory', label: '客户类型', required: '请选择客户类型' },
  { kind: 'text', key: 'industryCategory', label: '所属行业', required: '请输入所属行业', hideSpeech: true },
]
/**
 * Each key must match a field's key in `calibration`. The remark and the amount are left out here,
 * so they may stay empty.
 */
const { place, detectors } = calibration({
  validityPeriod: '请选择校准有效期',
  calibrationSite: '请输入校准地点',
  detectorBrand: '请输入品牌',
  modelSpecification: '请输入型号规格',
  instrumentSerialNumber: '请输入仪器编号',
  manufactureDate: '请输入生产日期',
  quantity: '请输入数量',
  ambientTemperature: '请输入环境温度',
  relativeHumidity: '请输入相对湿度',
})

export const newCalibration: Entry = {
  type: 2,
  submit: vornelDigitalDetectorCalibrationSubmit,
  customer: (values) => customer(values, '使用单位负责人'),
  site: [{ fields: BUSINESS }],
  more: [REMARK],
  unasked: [],
}

/**
 * `more` is emptied because the detectors' card has a remark field already. `site` is written out
 * anew, as an entry after the spread replaces the whole list and does not add to it.
 */
export const doneCalibration: Entry = {
  ...newCalibration,
  customer: (values) => customer(values, '单位负责人', '联系电话'),
  site: [{ fields: [...BUSINESS, ...place] }, detectors],
  more: [],
  photos: photosOf(detector, '控制器、探测器、校准人员+设备+客户店铺门头照片'),
  unasked: ['calibrationDate', ...NOWHERE],
}
