// What is used on an order, in the lists in which its kind sends it.
import type { GasOrder, Material, StoredMaterial } from '@/api/vornelDigital'
import type { Naming } from '@/common/form'
import type { MaterialGroup } from './kinds/kind'

export interface Used {
  lists: Record<string, Material[]>
  /** Of which sort, where a group asks that; 0 for none. */
  choices: Record<string, number>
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
  }
}
/** What all that is called, for when the user is asked about it. */
export const materialNames = (groups: MaterialGroup[]): Naming[] => [
  ...groups.flatMap(({ label, choice }) => (choice ? { ...choice, label } : [])),
  { key: 'quantity', label: '数量' },
  { key: 'unitPrice', label: '单价' },
]
export const nothingUsed = (groups: MaterialGroup[]): Used => ({
  lists: Object.fromEntries(groups.map(({ key }) => [key, []])),
  choices: Object.fromEntries(groups.flatMap(({ choice }) => (choice ? [[choice.key, 0]] : []))),
})

/**
 * The rows of a group. Once the user has said that there are none, they don't count; only what came with a "none" does,
 * and not what was picked and hidden again since.
 */
function countedIn({ key, choice }: MaterialGroup, { lists, choices }: Used, before?: Used) {
  const rows = lists[key] ?? []
  if (!choice || choices[choice.key] !== 0) return rows
  return before?.choices[choice.key] === 0 ? rows.filter(({ recordId }) => recordId) : []
}

/** Some have no price, and a quantity may still have to be typed. */
export const amountOf = (rows: Partial<Pick<Material, 'unitPrice' | 'quantity'>>[]) =>
  rows.reduce(
    (sum, { unitPrice, quantity }) => sum + Math.round((Number(unitPrice) * Number(quantity) || 0) * 100),
    0,
  ) / 100
export const totalOf = (groups: MaterialGroup[], used: Used, before?: Used) =>
  amountOf(groups.flatMap((group) => countedIn(group, used, before)))

export interface Sending {
  /** As the order was when the form opened. */
  before: StoredMaterial[]
  /** As it is now: what the form has brought there before must not be stored, nor charged, again. */
  now?: StoredMaterial[]
}

/** What a form says of the materials of an order that exists. */
export function changesOf(groups: MaterialGroup[], used: Used, start: Used, { before, now = before }: Sending) {
  const isKnown = ({ id }: StoredMaterial) => before.some((one) => one.id === id)
  const gone: string[] = []
  const lists = groups.map((group) => {
    const stored = storedIn(group, now)
    const added = stored.filter((one) => !isKnown(one))
    const rows = countedIn(group, used, start).map((row) => {
      const isIt = ({ id }: StoredMaterial) => id === row.recordId // unless somebody has removed it
      const record = stored.find(isIt) ?? added.find(({ servicePriceId }) => servicePriceId === row.id)
      return { ...row, recordId: record?.id, payableAmount: record?.payableAmount }
    })
    gone.push(...stored.flatMap(({ id }) => (rows.some(({ recordId }) => recordId === id) ? [] : id)))
    return [group.key, rows]
  })
  return { ...Object.fromEntries(lists), ...used.choices, deleteInstallationMaterialIds: gone }
}
/** The same for one that is yet to be. */
export const newMaterials = (groups: MaterialGroup[], used: Used) => ({
  ...Object.fromEntries(groups.map((group) => [group.key, countedIn(group, used)])),
  ...used.choices,
})
