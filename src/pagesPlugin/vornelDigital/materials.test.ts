import { expect, test } from 'vitest'
import type { GasOrder, StoredMaterial } from '@/api/vornelDigital'
import { merge } from '@/common/merge'
import { SAFETY_MATERIALS as GROUPS } from './kinds/safeOrder'
import { amountOf, changesOf, newMaterials, nothingUsed, totalOf, usedOn } from './materials'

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

test('only what is gone from the lists is deleted, and a group that is none now is neither counted nor sent', () => {
  const before = [pipe, valve, stored('r3', 'other', 3)]
  const start = usedOn(GROUPS, orderWith(1, ...before))
  const used = structuredClone(start)
  expect(used.choices).toEqual({ gasMaterialType: 1, waterHeaterMaterialType: 1 })
  used.lists.gasMaterialList = [picked('hose', '3')]
  used.choices.waterHeaterMaterialType = 0
  expect(totalOf(GROUPS, used, start)).toBe(107.4)
  const sent = changesOf(GROUPS, used, start, { before })
  expect(sent).toMatchObject({ gasMaterialList: [{ id: 'hose' }], waterHeaterMaterialList: [] })
  expect(sent.deleteInstallationMaterialIds).toEqual(['r1', 'r2'])
})

test('materials of an order that came with none stay as they were', () => {
  const start = usedOn(GROUPS, orderWith(0, pipe))
  expect(totalOf(GROUPS, start, start)).toBe(12.5)
  // Somebody has looked for more, and thought better of it.
  const used = {
    ...start,
    lists: { ...start.lists, gasMaterialList: [...start.lists.gasMaterialList!, picked('hose')] },
  }
  expect(totalOf(GROUPS, used, start)).toBe(12.5)
  const sent = changesOf(GROUPS, used, start, { before: [pipe] })
  expect(sent.gasMaterialList).toMatchObject([{ recordId: 'r1' }])
  expect(sent.deleteInstallationMaterialIds).toEqual([])
})

test('what a lost answer has stored is not stored again, and what was taken back since is deleted', () => {
  const start = usedOn(GROUPS, orderWith(1))
  const usedWith = (quantities: Record<string, number>) => {
    const rows = Object.entries(quantities).map(([id, quantity]) => {
      return { ...picked(id, quantity), unitPrice: 12.5, priceUnit: '个', materialCode: id }
    })
    return { ...start, lists: { ...start.lists, gasMaterialList: rows } }
  }
  const lost = usedWith({ pipe: 2, hose: 1 })
  const typed = usedWith({ pipe: 3 })
  const now = [{ ...pipe, quantity: 2 }, stored('r4', 'hose', 1), stored('r5', 'bend', 1)] // that one is a colleague's
  const present = usedOn(GROUPS, orderWith(1, ...now))
  const { merged, clashes } = merge({ read: start, sent: [lost] }, typed, present)
  expect(clashes).toEqual([])
  const sent = changesOf(GROUPS, merged, start, { before: [], now })
  expect(sent.gasMaterialList).toMatchObject([
    { id: 'pipe', recordId: 'r1', quantity: 3 },
    { id: 'bend', recordId: 'r5' },
  ])
  expect(sent.deleteInstallationMaterialIds).toEqual(['r4'])
})

test('what has no price costs nothing, and a discount counts', () => {
  const rows = [{ quantity: 2 }, { unitPrice: 12.5, quantity: '3' }, { unitPrice: -5, quantity: 1 }]
  expect(amountOf(rows)).toBe(32.5)
})

test('a new order without materials brings none, whatever was picked before', () => {
  const used = nothingUsed(GROUPS)
  used.lists.gasMaterialList = [picked('pipe')]
  expect(totalOf(GROUPS, used)).toBe(0)
  expect(newMaterials(GROUPS, used)).toMatchObject({ gasMaterialList: [], gasMaterialType: 0 })
})
