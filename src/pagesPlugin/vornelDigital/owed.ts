import type { Due, InstallationType } from '@/api/vornelDigital'
import { ownKey } from '@/common/ownKey'
import { getStorage, setStorage } from '@/platform/storage'

/** What a customer has yet to pay for a sale that is in no list. */
export interface Owed extends Due {
  sale: { id: string; type: InstallationType; customer: string }
}

/** Where they lie for the user, in his present company. */
export const owedPlace = () => ownKey('vornelDigital_owed')
const allAt = (place: string) => getStorage<Owed[]>(place) ?? []

/** They stay on the phone until they are paid or given up: nothing else leads back to them. */
export const keepOwed = (place: string, owed: Owed) => setStorage(place, [...allAt(place), owed])
export const owedFor = (type: InstallationType) => allAt(owedPlace()).filter(({ sale }) => sale.type === type)
export const settle = (id: string) =>
  setStorage(
    owedPlace(),
    allAt(owedPlace()).filter(({ sale }) => sale.id !== id),
  )
