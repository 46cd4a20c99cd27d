import { request } from '@/common/request'

export const setRead = (data: { id: string }) => request('/message/notice/read', { data })
