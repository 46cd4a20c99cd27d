/*
 * Takes a sample order of five installation kinds through acceptance, a visit and completion, and
 * checks the answers on the way. Each table row brings the visit's own fields and the message
 * expected when the form lacks what it needs. The steps build on each other's state, so their
 * order matters.
 */
import { expect, test } from 'vitest'
import type { Due, GasOrder, InstallationType } from '../../src/api/vornelDigital'
import { company } from '../played'

const PLUGIN = '/plugin/vornelDigital'
const photo = ['/api/comm/res/show?id=1']
const calibration = {
  validityPeriod: '2028-01-01',
  calibrationSite: '后厨',
  detectorBrand: '安可信',
  modelSpecification: 'AEC2332',
  instrumentSerialNumber: 'YQ-1',
  manufactureDate: '2025-03-12',
  quantity: '4',
  ambientTemperature: '-3',
  relativeHumidity: '40',
  totalAmount: '150',
}
const stove = { gasType: '1', installationLocation: '厨房', brand: '方太', productCategory: '1', model: 'JZT' }

test.each<[kind: string, InstallationType, sample: string, visit: object, missing: string]>([
  ['报警系统', 1, 'alarm', {}, '请上传施工前照片'],
  ['探测器校准', 2, 'calibration', calibration, '请选择校准有效期'],
  ['熄保装置', 3, 'flameout', {}, '请上传施工前照片'],
  ['燃烧器具', 5, 'appliance', stove, '请选择使用气源'],
  ['轴流风机', 9, 'fan', {}, '请上传施工前照片'],
])('%s: an order is worked on, and paid for', (_, installationType, sample, visit, missing) => {
  const { ask } = company()
  const step = <T = null>(name: string, more: object = {}) =>
    ask<T>('陈志远', `${PLUGIN}/workOrder/${name}`, { id: `${sample}-1`, installationType, ...more })
  expect(step('accept').statusCode).toBe(100)
  expect(step('process', { abnormalStatus: 0 }).msg).toBe(missing)
  const sent = { abnormalStatus: 0, beforeConstructionPhoto: photo, ...visit }
  expect(step('process', sent).statusCode).toBe(100)
  expect(step<GasOrder>('detail').data).toMatchObject({ orderStatus: 4, ...visit })

  const work = { duringConstructionPhoto: photo, afterConstructionPhoto: photo, isComplete: true, isNotLeakage: true }
  const { data } = step<Due>('complete', { ...work, userSignaturePhoto: photo[0] })
  // Only the calibration sends a fee, and no row sends materials. Its 150 stays below the 200 from
  // which `costOf` takes off 20, so all of it is owed.
  const owed = installationType === 2 ? 150 : 0
  expect(data.needPayMoney).toBe(owed)
  // `settle` keeps finished work at 4 while money is owed, and moves it to 5 otherwise.
  expect(step<GasOrder>('detail').data.orderStatus).toBe(owed ? 4 : 5)
})
