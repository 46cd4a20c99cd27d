import { request } from '@/service/request'

/** `role`: 1 manager, 2 driver, 3 both. */
export const getTransportConfig = () => request<{ role: number } | null>('/transport/config')
