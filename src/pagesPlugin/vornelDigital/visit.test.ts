/*
 * Checks how a visit is prefilled from an earlier one and how its first step is turned into what
 * the service gets, with the detector as the kind of order.
 */
import { expect, test } from 'vitest'
import type { GasOrder } from '@/api/vornelDigital'
import { detector } from './kinds/detector'
import { newVisit, visitBody, visited } from './visit'

/**
 * `record` is spread last, so a case may also replace one of the defaults.
 */
const orderWith = (record: object): GasOrder => {
  return { id: 'o', orderStatus: 2, clientBtnList: [], installationMaterialList: [], ...record }
}

test.each([
  ['a day', { validityPeriod: '2028-03-01 18:30:00' }, { validityPeriod: '2028-03-01' }],
  ['no day', { validityPeriod: '0001-01-01' }, { validityPeriod: '' }],
  ['one that can’t be read', { manufactureDate: 'unknown' }, { manufactureDate: '' }],
  [
    'figures',
    { quantity: 0, ambientTemperature: -3, totalAmount: 0 },
    { quantity: '', ambientTemperature: '-3', totalAmount: '' },
  ],
  ['nothing', { detectorBrand: null }, { detectorBrand: '', calibrationSite: '' }],
])('an earlier calibration that says %s', (_, record, shown) => {
  // Compares only the keys a case names. A quantity of 0 counts as not filled in and becomes
  // empty, while -3 stays as '-3'.
  expect(visited(detector, orderWith(record)).own).toMatchObject(shown)
})

test('a hidden calibration goes along', () => {
  const draft = { ...newVisit(detector), own: { calibrationSite: '后厨' }, abnormalStatus: 1 }
  expect(visitBody(detector, orderWith({}), draft)).toMatchObject({ calibrationSite: '后厨', abnormalStatus: 1 })
})
