import type { Due, InstallationType } from '@/api/vornelDigital'
import { ownKey } from '@/common/ownKey'
import { getStorage, setStorage } from '@/platform/storage'

/** What a customer has yet to pay for a sale that is in no list. */
export interface Owed extends Due {
  sale: { id: string; type: InstallationType; customer: string }
  /** The fitter wants it cancelled, and nobody knows whether it is. */
  isGivenUp?: boolean
}

/** Where they lie for the user, in his present company. */
export const owedPlace = () => ownKey('vornelDigital_owed')
const allAt = (place: string) => getStorage<Owed[]>(place) ?? []

/** They stay on the phone until they are paid or given up: nothing else leads back to them. */
export const keepOwed = (place: string, owed: Owed) => setStorage(place, [...allAt(place), owed])
export const owedFor = (type: InstallationType) => allAt(owedPlace()).filter(({ sale }) => sale.type === type)

/** A payment that is in a list of orders has no sale, and nothing lies here for it. */
const change = (id: string | undefined, to: (one: Owed) => Owed[]) =>
  setStorage(
    owedPlace(),
    allAt(owedPlace()).flatMap((one) => (one.sale.id === id ? to(one) : one)),
  )
export const settle = (id?: string) => change(id, () => [])
export const giveUp = (id?: string, isGivenUp = true) => change(id, (one) => [{ ...one, isGivenUp }])
export const isGivenUp = (id?: string) => allAt(owedPlace()).some((one) => one.sale.id === id && one.isGivenUp)
