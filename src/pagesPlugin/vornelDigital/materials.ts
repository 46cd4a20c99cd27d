// What is used on an order, in the lists in which its kind sends it.
import type { GasOrder, Material, StoredMaterial } from '@/api/vornelDigital'
import type { MaterialGroup } from './kinds/kind'

export interface Used {
  lists: Record<string, Material[]>
  /** Of which sort, where a group asks that; 0 for none. */
  choices: Record<string, number>
  /** What was in a list before the user has said that there is none. */
  aside: Record<string, Material[]>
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
    aside: {},
    removed: [],
  }
}
export const nothingUsed = (groups: MaterialGroup[]): Used => ({
  lists: Object.fromEntries(groups.map(({ key }) => [key, []])),
  choices: Object.fromEntries(groups.flatMap(({ choice }) => (choice ? [[choice.key, 0]] : []))),
  aside: {},
  removed: [],
})

/** A draft that comes back may be older than the order, which has stored some of its rows since. */
export function recognise(groups: MaterialGroup[], { lists, removed }: Used, order: GasOrder) {
  for (const group of groups) {
    const stored = storedIn(group, order.installationMaterialList)
    const kept = (lists[group.key] ?? []).filter(({ id }) => !removed.includes(id))
    for (const row of kept) row.recordId ??= stored.find(({ servicePriceId }) => servicePriceId === row.id)?.id
  }
}

/** Some have no price, and a quantity may still have to be typed. */
export const amountOf = (rows: Partial<Pick<Material, 'unitPrice' | 'quantity'>>[]) =>
  rows.reduce(
    (sum, { unitPrice, quantity }) => sum + Math.round((Number(unitPrice) * Number(quantity) || 0) * 100),
    0,
  ) / 100
export const totalOf = ({ lists }: Used) => amountOf(Object.values(lists).flat())

/**
 * What a form says of the materials of an order, which has just been loaded: those that it has go with their `recordId`,
 * else they would be stored, and charged, twice.
 */
export function changesOf(groups: MaterialGroup[], used: Used, order: GasOrder) {
  const now = usedOn(groups, order)
  const gone: string[] = []
  const lists = groups.map((group) => {
    const stored = storedIn(group, order.installationMaterialList)
    const isNoneIn = ({ choices }: Used) => !!group.choice && !choices[group.choice.key]
    const isNone = isNoneIn(used)
    /** The order has none by now, but the user wants some again. */
    const isAgain = !isNone && isNoneIn(now)
    const rows = (used.lists[group.key] ?? []).flatMap((row) => {
      if (!isNone && !row.recordId && used.removed.includes(row.id)) return row // picked again, at today's price
      const record =
        stored.find(({ id }) => id === row.recordId) ?? stored.find(({ servicePriceId }) => servicePriceId === row.id)
      // What was taken off on another phone doesn't come back.
      if (!record && (isNone || (row.recordId && !isAgain))) return []
      return { ...row, recordId: record?.id, payableAmount: record?.payableAmount }
    })
    const isGone = ({ id, servicePriceId }: StoredMaterial) =>
      (isNone || used.removed.includes(servicePriceId)) && !rows.some(({ recordId }) => recordId === id)
    gone.push(...stored.filter(isGone).map(({ id }) => id))
    return [group.key, rows]
  })
  return { ...Object.fromEntries(lists), ...used.choices, deleteInstallationMaterialIds: gone }
}
