import { type Envelope, request } from '@/service/request'

/** Stands beside the answer's data: the link where people apply to join, and the address of its QR code. */
interface Link {
  para?: string
  url?: string
}

export const getLink = (data: { depId: string }) =>
  request('/user/emailInvite/appLink', { type: 1, data }) as Promise<Envelope & Link>
/** `email`: JSON of the addresses, each as `text`. */
export const sendEmails = (data: { email: string; depId: string }) =>
  request('/user/emailInvite/add', { type: 1, data })
