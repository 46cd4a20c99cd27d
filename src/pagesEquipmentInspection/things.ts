// Devices and places: two lists of the same kind, each with its form.
import { equipmentApi, placeApi } from '@/api/equipmentInspection'
import { askRecord, type Search } from '@/common/askRecord'

export const THINGS = {
  equipment: {
    title: '设备',
    ...equipmentApi,
    page: '/pagesEquipmentInspection/operate/addEquipment',
  },
  place: {
    title: '地点',
    ...placeApi,
    page: '/pagesEquipmentInspection/operate/addPlace',
  },
} as const
export type ThingKind = keyof typeof THINGS

interface Named {
  id: string
  name: string
}
/**
 * getSelectList gets no keyword, so each search fetches the whole list and filters it here,
 * regardless of case. A missing list counts as empty, and total is the number of matches.
 */
const searchIn =
  ({ getSelectList }: typeof placeApi): Search =>
  (keyword) =>
  async () => {
    const answer = await getSelectList()
    const all = (answer.data ?? []).map(({ text: name, value: id }) => ({ id, name }))
    const data = all.filter(({ name }) => name.toLowerCase().includes(keyword.toLowerCase()))
    return { ...answer, data, total: data.length }
  }
/**
 * One device at most: the new choice replaces the present one.
 */
export async function askEquipment([present]: Named[]) {
  const one = await askRecord('选择巡检设备', searchIn(equipmentApi), present?.id)
  return one && [one]
}
/**
 * Places add up. One that is chosen again moves to the end without doubling: A, B and then A gives
 * B, A.
 */
export async function askPlace(chosen: Named[]) {
  const one = await askRecord('选择巡检地点', searchIn(placeApi))
  return one && [...chosen.filter(({ id }) => id !== one.id), one]
}
