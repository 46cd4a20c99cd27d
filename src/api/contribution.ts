import { request } from '@/service/request'

/** A category of behaviour standards. */
export interface StandardType {
  id: string
  name: string
  children?: StandardType[] | null
}

/** The first node stands for all of them. */
export const getTypeTreeList = () => request<StandardType[]>('/score/standardSort/GetTypeTreeList')
