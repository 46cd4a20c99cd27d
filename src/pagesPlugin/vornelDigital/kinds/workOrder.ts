/*
 * Builds the calls for one installation type, which each request then carries, so that callers
 * needn't pass it.
 */
import * as api from '@/api/vornelDigital'
import type { OrderCalls } from './kind'

/** The calls of every kind but safety devices. */
export const workOrderCalls = (installationType: api.InstallationType): OrderCalls => ({
  // All three place filters are dropped here, not just the county.
  list: ({ county: _, community, floor, ...data }) =>
    api.getVornelDigitalWorkOrderList({ ...data, InstallationType: installationType }),
  // Of the filters only `key` is counted by.
  count: ({ key }) => api.getVornelDigitalWorkOrderCount({ key, InstallationType: installationType }),
  detail: (id) => api.getVornelDigitalWorkOrderDetail({ id, installationType }),
  accept: (id) => api.vornelDigitalWorkOrderAccept({ id, installationType }),
  process: (data) => api.vornelDigitalWorkOrderProcess({ ...data, installationType }),
  complete: (data) => api.vornelDigitalWorkOrderComplete({ ...data, installationType }),
  // The blanks stand last, so they replace any position in `data`.
  correct: (data) => api.vornelDigitalWorkOrderCorrection({ ...data, installationType, latitude: '', longitude: '' }),
})
