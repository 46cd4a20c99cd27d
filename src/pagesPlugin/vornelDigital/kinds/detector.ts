/*
 * One row of the table of kinds, for calibrations. The fields of its first step come from
 * `calibration`, which the form for work already done uses as well, with other messages. Unlike
 * the installations it has no materials, so the list and the label of its total are empty.
 */
import { calibration } from './calibration'
import { COMPANY, INSTALLED, PICTURES } from './company'
import type { OrderKind } from './kind'
import { workOrderCalls } from './workOrder'

/**
 * With `true` the service decides about an empty field; only the amount has a message here. The
 * remark is not named and so stays optional.
 */
const { place, detectors } = calibration({
  validityPeriod: true,
  calibrationSite: true,
  detectorBrand: true,
  modelSpecification: true,
  instrumentSerialNumber: true,
  manufactureDate: true,
  quantity: true,
  ambientTemperature: true,
  relativeHumidity: true,
  totalAmount: '请输入金额',
})

export const detector: OrderKind = {
  type: 2,
  folder: 'detectorCalibration',
  addPage: '/pagesPlugin/vornelDigital/detectorCalibration/add',
  mayAdd: 'VornelDigital_App_DetectorCalibration_Add',
  calls: workOrderCalls(2),
  ...COMPANY,
  // Has to come after the spread of `COMPANY`, whose title would win otherwise. These orders are
  // named by the company on the certificate, and the customer lines follow suit.
  titleOf: ({ certificationCompanyName }) => certificationCompanyName ?? '',
  customer: [
    ['使用单位', 'certificationCompanyName'],
    ['单位负责人', 'responsiblePerson'],
    ['用户电话', 'contactPhoneNumber', 'phone'],
    ['用户地址', 'detailedAddress', 'address'],
  ],
  pictures: [...PICTURES, ['校准单据照片', 'calibrationCertificatePhotos']],
  visit: {
    photos: {
      key: 'beforeConstructionPhoto',
      label: '上传施工前照片（控制器、探测器、校准人员+设备+客户店铺门头照片）',
    },
    photosFirst: true,
    cards: [{ fields: place }, detectors],
    materials: [],
    total: '',
  },
  work: {
    photos: [
      {
        key: 'duringConstructionPhoto',
        label: '施工中照片(探测器报警照片、控制器报警照片、校准人员校准照片)',
        required: true,
      },
      {
        key: 'afterConstructionPhoto',
        label: '施工后照片(探测器、控制器显示正常、张贴校准证)',
        required: true,
      },
      { key: 'calibrationCertificatePhoto', label: '校准单据单据照片' },
    ],
    ...INSTALLED,
    repeats: true,
  },
}
