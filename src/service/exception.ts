import { request } from './request'

/** Reports an error of the app to the service. */
export const sendException = (data: { msg: string; stack: string; url: string } | { err: string }) =>
  request('/comm/comm/exception', { data, authFailureRedirect: false })
