import { request } from './request'

/** Tells the service of a fault of the app. */
export const sendException = (data: { msg: string; stack: string; url: string } | { err: string }) =>
  request('/comm/comm/exception', { data, authFailureRedirect: false })
