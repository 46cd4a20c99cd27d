import { request } from '@/service/request'

/** What a duty code stands for, and the records that belong to it. */
export interface QrCodeTarget {
  targetType?: string
  taskId?: string
  objectId?: string
  objectName?: string
}

export const resolveQrCode = (data: { content: string }) =>
  request<QrCodeTarget | null>('/assuranceTask/qrcode/resolve', { data })
