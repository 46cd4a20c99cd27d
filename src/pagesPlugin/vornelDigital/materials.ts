// What is used on an order, in the lists in which its kind sends it.
import type { GasOrder, Material, StoredMaterial } from '@/api/vornelDigital'
import type { MaterialGroup } from './kinds/kind'

export interface Used {
  lists: Record<string, Material[]>
  /** Of which sort, where a group asks that; 0 for none. */
  choices: Record<string, number>
  /** The services that the user has taken off a list. */
  removed: string[]
}

const rowOf = ({ id, servicePriceId, ...stored }: StoredMaterial): Material => {
  const { serviceName, unitPrice, quantity, priceUnit } = stored
  return { id: servicePriceId, recordId: id, serviceName, unitPrice, quantity, priceUnit }
}
const storedIn = ({ materialType }: MaterialGroup, stored: StoredMaterial[]) =>
  stored.filter((one) => materialType === undefined || one.materialType === materialType)

/** What an order has already. */
export const usedOn = (groups: MaterialGroup[], order: GasOrder): Used => {
  const stored = (group: MaterialGroup) => storedIn(group, order.installationMaterialList)
  return {
    lists: Object.fromEntries(groups.map((group) => [group.key, stored(group).map(rowOf)])),
    choices: Object.fromEntries(
      groups.flatMap((group) => (group.choice ? [[group.choice.key, group.choice.start(order, stored(group))]] : [])),
    ),
    removed: [],
  }
}
export const nothingUsed = (groups: MaterialGroup[]): Used => ({
  lists: Object.fromEntries(groups.map(({ key }) => [key, []])),
  choices: Object.fromEntries(groups.flatMap(({ choice }) => (choice ? [[choice.key, 0]] : []))),
  removed: [],
})

/**
 * The rows of a group. Once the user has said that there are none, they don't count; only what an order has in spite of
 * its own "none" does.
 */
function countedIn({ key, choice }: MaterialGroup, { lists, choices }: Used, stored?: Used) {
  const rows = lists[key] ?? []
  if (!choice || choices[choice.key] !== 0) return rows
  return stored?.choices[choice.key] === 0 ? rows.filter(({ recordId }) => recordId) : []
}

/** Some have no price, and a quantity may still have to be typed. */
export const amountOf = (rows: Partial<Pick<Material, 'unitPrice' | 'quantity'>>[]) =>
  rows.reduce(
    (sum, { unitPrice, quantity }) => sum + Math.round((Number(unitPrice) * Number(quantity) || 0) * 100),
    0,
  ) / 100
export const totalOf = (groups: MaterialGroup[], used: Used, stored?: Used) =>
  amountOf(groups.flatMap((group) => countedIn(group, used, stored)))

/**
 * What a form says of the materials of an order, which has just been loaded: those that it has go with their `recordId`,
 * else they would be stored, and charged, twice.
 */
export function changesOf(groups: MaterialGroup[], used: Used, order: GasOrder) {
  const now = usedOn(groups, order)
  const gone: string[] = []
  const lists = groups.map((group) => {
    const stored = storedIn(group, order.installationMaterialList)
    const rows = countedIn(group, used, now).flatMap((row) => {
      const record =
        stored.find(({ id }) => id === row.recordId) ?? stored.find(({ servicePriceId }) => servicePriceId === row.id)
      if (row.recordId && !record) return [] // what was taken off on another phone doesn't come back
      return { ...row, recordId: record?.id, payableAmount: record?.payableAmount }
    })
    const isNone = group.choice && !used.choices[group.choice.key]
    const isGone = ({ id, servicePriceId }: StoredMaterial) =>
      (isNone || used.removed.includes(servicePriceId)) && !rows.some(({ recordId }) => recordId === id)
    gone.push(...stored.filter(isGone).map(({ id }) => id))
    return [group.key, rows]
  })
  return { ...Object.fromEntries(lists), ...used.choices, deleteInstallationMaterialIds: gone }
}
/** The same for one that is yet to be. */
export const newMaterials = (groups: MaterialGroup[], used: Used) => ({
  ...Object.fromEntries(groups.map((group) => [group.key, countedIn(group, used)])),
  ...used.choices,
})
