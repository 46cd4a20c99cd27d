import { ownKey } from '@/common/ownKey'
import { getStorage, setStorage } from '@/platform/storage'

const place = () => ownKey('vornelDigital_last_address')

/** The address of the last gas appliance that the user has ordered: forms begin with it, as neighbours often order together. */
export const lastAddress = () => getStorage<string>(place()) ?? ''
export const keepAddress = (address: string) => setStorage(place(), address)
