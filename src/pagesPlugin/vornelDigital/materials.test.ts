/*
 * Checks how the materials in a form become what is sent. `usedOn` reads an order into lists, the
 * helpers below change these as the page does, and `changesOf` compares them with an order loaded
 * later, which may differ through an earlier send or another phone. A row's `id` is that of the
 * service and its `recordId` that of the stored record, so 'pipe' is stored as 'r1'.
 */
import { expect, test } from 'vitest'
import type { GasOrder, StoredMaterial } from '@/api/vornelDigital'
import { SAFETY_MATERIALS as GROUPS } from './kinds/safeOrder'
import { amountOf, changesOf, recognise, totalOf, type Used, usedOn } from './materials'

const stored = (id: string, servicePriceId: string, materialType: number): StoredMaterial => {
  return {
    id,
    servicePriceId,
    materialType,
    serviceName: servicePriceId,
    unitPrice: 12.5,
    priceUnit: '个',
    quantity: 1,
  }
}
const [pipe, valve] = [stored('r1', 'pipe', 1), stored('r2', 'valve', 2)]
const orderWith = (gasMaterialType: number, ...installationMaterialList: StoredMaterial[]): GasOrder => {
  return { id: 'o', orderStatus: 2, clientBtnList: [], gasMaterialType, installationMaterialList }
}
const picked = (id: string, quantity: number | string = 1) => {
  return { id, serviceName: id, unitPrice: 35.8, priceUnit: '根', quantity }
}

/** What the user takes off a list, as the page notes it. */
function remove(used: Used, list: string, id: string) {
  // Both steps count: a row that is only filtered out, without its service in `removed`, would
  // leave its stored record undeleted.
  used.lists[list] = used.lists[list]!.filter((one) => one.id !== id)
  used.removed.push(id)
}
/** The water heater has none, as the page notes it. */
function chooseNone(used: Used) {
  // Nothing goes into `removed` here, so the records of this group are deleted through the choice
  // of 0 alone.
  used.lists.waterHeaterMaterialList = []
  used.choices.waterHeaterMaterialType = 0
}

test('what was taken off here is deleted, and a group that is none now is neither counted nor sent', () => {
  // 'r3' has type 3, which neither group takes, so it is not listed, counted or deleted.
  const order = orderWith(1, pipe, valve, stored('r3', 'other', 3))
  const used = usedOn(GROUPS, order)
  expect(used.choices).toEqual({ gasMaterialType: 1, waterHeaterMaterialType: 1 })
  remove(used, 'gasMaterialList', 'pipe')
  used.lists.gasMaterialList!.push(picked('hose', '3'))
  chooseNone(used)
  // Only the hose is left: 3 × 35.8, with its quantity still a string as typed.
  expect(totalOf(used)).toBe(107.4)
  const sent = changesOf(GROUPS, used, order)
  expect(sent).toMatchObject({ gasMaterialList: [{ id: 'hose' }], waterHeaterMaterialList: [] })
  expect(sent.deleteInstallationMaterialIds).toEqual(['r1', 'r2'])
})

test('materials of an order that came with none stay as they were', () => {
  const order = orderWith(0, pipe)
  const used = usedOn(GROUPS, order)
  expect(totalOf(used)).toBe(12.5)
  const sent = changesOf(GROUPS, used, order)
  // The choice is 0, yet the row finds its record, and a record that a row still points to isn't
  // deleted.
  expect(sent.gasMaterialList).toMatchObject([{ recordId: 'r1' }])
  expect(sent.deleteInstallationMaterialIds).toEqual([])
})

test('what an earlier send has stored isn’t stored twice, and goes if it was taken off since', () => {
  const used = usedOn(GROUPS, orderWith(1))
  used.lists.gasMaterialList = [picked('pipe', 3), picked('hose')]
  used.choices.waterHeaterMaterialType = 1
  used.lists.waterHeaterMaterialList = [picked('valve')]
  const order = orderWith(1, pipe, stored('r4', 'hose', 1), valve)
  remove(used, 'gasMaterialList', 'hose')
  chooseNone(used)
  const sent = changesOf(GROUPS, used, order)
  // The row had no `recordId` and finds 'r1' by its service; the typed quantity of 3 wins over the
  // stored 1.
  expect(sent.gasMaterialList).toMatchObject([{ id: 'pipe', recordId: 'r1', quantity: 3 }])
  expect(sent.waterHeaterMaterialList).toEqual([])
  expect(sent.deleteInstallationMaterialIds).toEqual(['r4', 'r2'])
})

test('what is picked again after it was taken off is new', () => {
  const order = orderWith(1, pipe)
  const used = usedOn(GROUPS, order)
  remove(used, 'gasMaterialList', 'pipe')
  used.lists.gasMaterialList!.push(picked('pipe'))
  const sent = changesOf(GROUPS, used, order)
  // The new row keeps its price of 35.8 and gets no `recordId`, while the old record at 12.5 goes.
  expect(sent.gasMaterialList).toEqual([picked('pipe')])
  expect(sent.deleteInstallationMaterialIds).toEqual(['r1'])
})

test('a group that is stored as none, and is to have some again, gets the materials that the form still shows', () => {
  const used = usedOn(GROUPS, orderWith(1, pipe, valve))
  const sent = changesOf(GROUPS, used, orderWith(0))
  expect(sent).toMatchObject({ gasMaterialList: [{ id: 'pipe' }], waterHeaterMaterialList: [{ id: 'valve' }] })
  // The rows began with 'r1' and 'r2', which the later order no longer has; their `recordId`
  // becomes undefined, and that `JSON.stringify` leaves out.
  expect(JSON.stringify(sent)).not.toContain('recordId')
})

test('beside changes here, what another phone has taken off doesn’t come back, and what it has added stays', () => {
  const used = usedOn(GROUPS, orderWith(1, pipe, stored('r4', 'hose', 1)))
  used.lists.gasMaterialList!.push(picked('clamp'))
  // 'r1' is missing from the later order, so the pipe is dropped; 'r5' was never in this form, so
  // it is not deleted either.
  const sent = changesOf(GROUPS, used, orderWith(1, stored('r4', 'hose', 1), stored('r5', 'bend', 1)))
  expect(sent.gasMaterialList).toMatchObject([{ id: 'hose', recordId: 'r4' }, { id: 'clamp' }])
  expect(sent.deleteInstallationMaterialIds).toEqual([])
})

test('a draft comes back, and another phone takes off what it had stored: that stays off', () => {
  const used = usedOn(GROUPS, orderWith(1))
  used.lists.gasMaterialList = [picked('pipe')]
  // This gives the draft's row the `recordId` 'r1'. Without it the row would pass for a new one in
  // the next line and be stored again.
  recognise(GROUPS, used, orderWith(1, pipe))
  expect(changesOf(GROUPS, used, orderWith(1)).gasMaterialList).toEqual([])
})

test('what has no price costs nothing, and a discount counts', () => {
  const rows = [{ quantity: 2 }, { unitPrice: 12.5, quantity: '3' }, { unitPrice: -5, quantity: 1 }]
  // A missing price makes NaN, which counts as 0; the rest is 37.5 − 5.
  expect(amountOf(rows)).toBe(32.5)
})
