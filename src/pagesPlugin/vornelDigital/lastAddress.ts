import { getStorage, setStorage } from '@/platform/storage'

const PLACE = 'vornelDigital_last_address'

/** The address of the last gas appliance that was ordered: forms begin with it, as neighbours often order together. */
export const lastAddress = () => getStorage<string>(PLACE) ?? ''
export const keepAddress = (address: string) => setStorage(PLACE, address)
