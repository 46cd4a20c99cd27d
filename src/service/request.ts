import { cover, toast } from '@/platform/dialogs'
import { emit } from '@/platform/events'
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
  /** What stands where the service leaves out something that pages read without asking, such as a list. */
  empty?: Empty<T>
  /** The service may have nothing to say at all, as of a form that begins empty: no record is then an empty one. */
  mayBeNone?: boolean
  /** 1: the console's address in place of the main one. */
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
  const { authFailureRedirect, empty, mayBeNone } = options
  if (!acceptAnswer(answer, { path, token: sent.token, authFailureRedirect })) throw answer
  answer.rows ??= []
  if (answer.statusCode === 100 && mayBeNone) answer.data ??= {} as T
  if (answer.statusCode === 100 && empty) answer.data = complete(answer.data, empty)
  return answer
}

/**
 * Asks the service. Resolves with its answer, refused or not: test `statusCode` against 100 and show `msg` otherwise.
 * Rejects without network, when something else than the service has answered, and when the sign-in has failed; of that
 * the user has been told. A loading text, even an empty one, covers the page until the answer is there.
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
 * Always an answer, after a failed sign-in too. Without one of the service, and when a reader in `asked` could do
 * nothing with it, the code is 0 and `msg` says so, without network in the words of the caller; a fault of the app is
 * reported as well.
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
 * The same for a call that changes something. Unless the phone was offline, it may have been done without an answer: then
 * `isUnheard` is set, `msg` says so, and what the user sees loads again.
 */
export async function outcomeOf<E extends Envelope<unknown, unknown>>(asked: Promise<E>, offline?: string): Promise<E> {
  const answer = await answerOf(asked)
  if (answer.statusCode) return answer
  if (answer.isUnheard) emit('outdated')
  return { ...answer, msg: answer.isUnheard ? UNHEARD : (offline ?? answer.msg) }
}

/** Sends a file, or several at once. Rejects with a record whose `msg` the caller shows. */
export async function requestUpload<T = unknown>(
  path: string,
  files: File | File[],
  options: Omit<RequestOptions, 'data' | 'jsonBody'> = {},
  loadingText?: string,
): Promise<Envelope<T>> {
  if (loadingText !== undefined) return cover(requestUpload(path, files, options), loadingText)
  const url = baseUrl(options.type) + path
  await renewalOver() // nobody sends so much twice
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
