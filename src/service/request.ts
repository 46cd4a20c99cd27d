import { cover, toast } from '@/platform/dialogs'
import { type Headers, NetworkError, post, upload } from '@/platform/http'
import { acceptAnswer } from './answer'
import { complete, type Empty } from './complete'
import { byPage, type Envelope, isEnvelope, type PageWanted } from './envelope'
import { formEncode } from './form'
import { sendSigned } from './send'
import { useSession } from './session'
import { renewalOver } from './signIn'

export { byPage, type Empty, type Envelope, type PageWanted }

export interface RequestOptions<T = unknown> {
  data?: object | null
  /** Replaces values that the service may leave out, such as a list, and that pages read without a check. */
  empty?: Empty<T>
  /** The service may answer without `data`, such as for a form that starts empty. `data` is then `{}`. */
  mayBeNone?: boolean
  /** Money and weights stand as the service writes them, such as "45.50". What counts with them takes `Number(...)`. */
  keepsFigures?: boolean
  /** 1: the call goes to the console's address in place of the main one. */
  type?: number
  jsonBody?: boolean
  extraHeaders?: Record<string, string>
  /** False: a failed sign-in doesn't open the sign-in page. */
  authFailureRedirect?: boolean
}

const TIMEOUT = 180000
const baseUrl = (type?: number) => (type === 1 ? useSession().baseUrlConsole : useSession().baseUrl)

export function prepareRequest(path: string, { data, type, jsonBody, extraHeaders }: RequestOptions) {
  const contentType = jsonBody ? 'application/json' : 'application/x-www-form-urlencoded'
  return {
    url: baseUrl(type) + path,
    headersFor: (signIn: Headers): Headers => ({ ...signIn, 'content-type': contentType, ...extraHeaders }),
    body: jsonBody ? JSON.stringify(data ?? {}) : formEncode(data ?? {}),
    timeout: TIMEOUT,
  }
}

async function ask<T, Row>(path: string, options: RequestOptions<T>) {
  const { url, headersFor, body, timeout } = prepareRequest(path, options)
  const sent = await sendSigned((signIn) => post(url, headersFor(signIn), body, timeout))
  const { status, body: answer } = sent.answer
  if (!isEnvelope<T, Row>(answer)) throw new NetworkError(`${status}, not from the service`)
  const { authFailureRedirect, keepsFigures, empty, mayBeNone } = options
  if (!acceptAnswer(answer, { path, token: sent.token, authFailureRedirect, keepsFigures })) throw answer
  answer.rows ??= []
  if (answer.statusCode === 100 && mayBeNone) answer.data ??= {} as T
  if (answer.statusCode === 100 && empty) answer.data = complete(answer.data, empty)
  return answer
}

/**
 * Calls the service. Resolves to its answer, even to a refusal: unless `statusCode` is 100, show `msg`. Rejects with a
 * `NetworkError` if the service hasn't answered, and with the answer if the sign-in has failed, which the user has then
 * been told. With a `loadingText`, even an empty one, the page is covered until the call has ended.
 */
export function request<T = unknown, Row = never>(
  path: string,
  options: RequestOptions<T> = {},
  loadingText?: string,
): Promise<Envelope<T, Row>> {
  const asked = ask<T, Row>(path, options).catch((error) => {
    if (error instanceof NetworkError && loadingText !== undefined) toast('网络错误')
    console.debug(`url:${path}，操作出现异常:`, error)
    throw error
  })
  return loadingText === undefined ? asked : cover(asked, loadingText)
}

/**
 * Resolves to an answer even if `asked` rejects. If the service hasn't answered, `statusCode` is 0 and `msg` is
 * `offline`. If the app's own code in `asked` has thrown, `statusCode` is 0 as well, and the error is reported.
 */
export const answerOf = <E extends Envelope<unknown, unknown>>(asked: Promise<E>, offline = '网络错误'): Promise<E> =>
  asked.catch((error) => {
    if (error instanceof NetworkError) return { statusCode: 0, msg: offline, isUnheard: !error.isUnsent } as E
    if (!(error instanceof Error)) return error as E
    Promise.reject(error)
    return { statusCode: 0, msg: '出错了，请重试' } as E
  })

const UNHEARD = '没有收到回复，可能已经成功，请核实'

/**
 * Like `answerOf`, for a call that changes something. Without an answer the service may have carried it out all the
 * same, unless the phone was offline. `isUnheard` is then set, and `msg` says so.
 */
export async function outcomeOf<E extends Envelope<unknown, unknown>>(asked: Promise<E>, offline?: string): Promise<E> {
  const answer = await answerOf(asked)
  if (answer.statusCode) return answer
  return { ...answer, msg: answer.isUnheard ? UNHEARD : (offline ?? answer.msg) }
}

/** Sends one file or several. Rejects with a record whose `msg` the caller shows. */
export async function requestUpload<T = unknown>(
  path: string,
  files: File | File[],
  options: Omit<RequestOptions, 'data' | 'jsonBody'> = {},
  loadingText?: string,
): Promise<Envelope<T>> {
  if (loadingText !== undefined) return cover(requestUpload(path, files, options), loadingText)
  const url = baseUrl(options.type) + path
  await renewalOver() // with an old token, all files would have to be sent twice
  const { answer, token } = await sendSigned((signIn) =>
    upload(url, { ...signIn, ...options.extraHeaders }, [files].flat()),
  ).catch((error) => {
    throw { statusCode: 0, msg: '上传失败，请检查网络后重试', error }
  })
  const { body } = answer
  if (!isEnvelope<T>(body)) throw { statusCode: 0, msg: '上传响应格式无效' }
  if (!acceptAnswer(body, { path, token, authFailureRedirect: options.authFailureRedirect })) throw body
  return body
}
