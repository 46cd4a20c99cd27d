import { hideLoading, showLoading, toast } from '@/platform/dialogs'
import { type HttpAnswer, NetworkError, post, upload } from '@/platform/http'
import { acceptAnswer } from './answer'
import type { Envelope, PageWanted } from './envelope'
import { formEncode } from './form'
import { commonHeaders } from './headers'
import { useSession } from './session'

export type { Envelope, PageWanted }

export interface RequestOptions {
  data?: object | null
  /** 1: the console's address in place of the main one. */
  type?: number
  jsonBody?: boolean
  extraHeaders?: Record<string, string>
  /** False: a failed sign-in doesn't open the sign-in page. */
  authFailureRedirect?: boolean
}

const TIMEOUT = 180000
const baseUrl = (type?: number) => (type === 1 ? useSession().baseUrlConsole : useSession().baseUrl)

export async function prepareRequest(path: string, options: RequestOptions) {
  const { data, type, jsonBody, extraHeaders } = options
  const headers = {
    ...(await commonHeaders()),
    'content-type': jsonBody ? 'application/json' : 'application/x-www-form-urlencoded',
    ...extraHeaders,
  }
  return {
    url: baseUrl(type) + path,
    headers,
    body: jsonBody ? JSON.stringify(data ?? {}) : formEncode(data ?? {}),
    timeout: TIMEOUT,
  }
}

/**
 * Asks the service. Resolves with its answer, refused or not: test `statusCode` against 100 and show `msg` otherwise.
 * Rejects without network and when the sign-in has failed; the user has then been told.
 * A loading text, even an empty one, covers the page until the answer is there.
 */
export async function request<T = unknown, Row = never>(
  path: string,
  options: RequestOptions = {},
  loadingText?: string,
): Promise<Envelope<T, Row>> {
  const waits = loadingText !== undefined
  if (waits) showLoading(loadingText)
  let answer: HttpAnswer
  let token: string
  try {
    const { url, headers, body, timeout } = await prepareRequest(path, options)
    token = headers.token
    answer = await post(url, headers, body, timeout)
  } catch (error) {
    if (waits && error instanceof NetworkError) toast('网络错误')
    console.debug(`url:${path}，操作出现异常:`, error)
    throw error
  } finally {
    if (waits) hideLoading()
  }
  if (!acceptAnswer(answer.body, { path, token, authFailureRedirect: options.authFailureRedirect })) throw answer.body
  return answer.body as Envelope<T, Row>
}

/** Always an answer: without network, and after a failed sign-in, one whose `msg` says so. Faults of the app are thrown. */
export const answerOf = <E extends Envelope<unknown, unknown>>(asked: Promise<E>): Promise<E> =>
  asked.catch((error) => {
    if (error instanceof NetworkError) return { statusCode: 0, msg: '网络错误' } as E
    if (error instanceof Error) throw error
    return error as E
  })

/** Sends a file, or several at once. Rejects with a record whose `msg` the caller shows. */
export async function requestUpload<T = unknown>(
  path: string,
  files: File | File[],
  options: Omit<RequestOptions, 'data' | 'jsonBody'> = {},
  loadingText?: string,
): Promise<Envelope<T>> {
  const waits = loadingText !== undefined
  if (waits) showLoading(loadingText)
  try {
    const headers = { ...(await commonHeaders()), ...options.extraHeaders }
    const { body } = await upload(baseUrl(options.type) + path, headers, [files].flat()).catch((error) => {
      throw { statusCode: 0, msg: '上传失败，请检查网络后重试', error }
    })
    if (typeof body !== 'object' || body === null) throw { statusCode: 0, msg: '上传响应格式无效' }
    if (!acceptAnswer(body, { path, token: headers.token, authFailureRedirect: options.authFailureRedirect }))
      throw body
    return body as Envelope<T>
  } finally {
    if (waits) hideLoading()
  }
}
