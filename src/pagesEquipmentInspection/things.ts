// Devices and places: two lists of the same kind, each with its form.
import { equipmentApi, placeApi } from '@/api/equipmentInspection'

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
