// Sends plain requests, uploads and downloads. On a phone most of them go through the shell.
import { Capacitor, CapacitorHttp, type HttpOptions } from '@capacitor/core'
import { toBase64 } from './blobs'

export type Headers = Record<string, string>
export interface HttpAnswer {
  status: number
  /** The parsed JSON, or the text if it isn't JSON. */
  body: unknown
}

export const read = (text: string) => {
  try {
    return JSON.parse(text) as unknown
  } catch {
    return text
  }
}

/** There was no answer: no network, or the time is up. */
export class NetworkError extends Error {
  /** The phone was offline, so the request was never sent. Otherwise it may have arrived. */
  isUnsent = false
}
export const isOffline = () => !navigator.onLine

/** Turns any failure into a `NetworkError`. Call it as the request is sent: it notes whether the phone is offline. */
function answered<T>(answer: Promise<T>) {
  const isUnsent = isOffline()
  return answer.catch((cause) => {
    const error = new NetworkError(String(cause?.message ?? cause), { cause })
    error.isUnsent = isUnsent
    throw error
  })
}

// Calls and uploads carry the sign-in, sometimes a password, so they never follow a redirect.
async function ask(question: HttpOptions, timeout: number): Promise<HttpAnswer> {
  const how = { responseType: 'text', disableRedirects: true, connectTimeout: timeout, readTimeout: timeout } as const
  const { status, data } = await answered(CapacitorHttp.request({ ...question, ...how }))
  if (status >= 300 && status < 400) throw new NetworkError(`${question.url}: ${status}`)
  return { status, body: typeof data === 'string' ? read(data) : data }
}

export async function post(url: string, headers: Headers, body: string, timeout: number): Promise<HttpAnswer> {
  if (Capacitor.isNativePlatform()) {
    // In a web view, the service would have to allow the app's own headers. A request of the shell needs no permission.
    return ask({ url, method: 'POST', headers, data: body }, timeout)
  }
  return fetchText(url, { method: 'POST', headers, body }, timeout)
}

/**
 * Writes a multipart form as browsers do. On iPhones, a `FormData` with a file made by the app can't be read, and the
 * shell's own form on Android spoils Chinese file names.
 */
function writeForm(files: File[]) {
  const boundary = `----${crypto.getRandomValues(new Uint32Array(4)).join('')}`
  const parts = files.flatMap((file) => {
    const name = file.name.replace(/["\r\n]/g, encodeURIComponent)
    const type = file.type || 'application/octet-stream'
    const head = `Content-Disposition: form-data; name="file"; filename="${name}"\r\nContent-Type: ${type}`
    return [`--${boundary}\r\n${head}\r\n\r\n`, file, '\r\n']
  })
  return { type: `multipart/form-data; boundary=${boundary}`, body: new Blob([...parts, `--${boundary}--\r\n`]) }
}

/** The shell copies a form several times, as one text. If it has more bytes than this, Android may end the app. */
const TEXT_ROOM = 10_000_000
/** Bytes that even a slow network takes in a millisecond. */
const SLOWEST = 50

/** Sends files as one multipart form. */
export async function upload(url: string, headers: Headers, files: File[], timeout = 60000) {
  const bytes = files.reduce((sum, { size }) => sum + size, 0)
  if (Capacitor.isNativePlatform() && bytes <= TEXT_ROOM) {
    const { type, body } = writeForm(files)
    const data = await toBase64(body)
    return ask({ url, method: 'POST', headers: { ...headers, 'content-type': type }, data, dataType: 'file' }, timeout)
  }
  const form = new FormData()
  for (const file of files) form.append('file', file, file.name)
  // This timeout is for the whole upload, not for each piece of it, so large files get more time.
  return fetchText(url, { method: 'POST', headers, body: form }, timeout + Math.ceil(bytes / SLOWEST))
}

async function fetchText(url: string, question: RequestInit, timeout: number): Promise<HttpAnswer> {
  const asked = fetch(url, { ...question, redirect: 'error', signal: AbortSignal.timeout(timeout) })
  return answered(asked.then(async (answer) => ({ status: answer.status, body: read(await answer.text()) })))
}

/** Downloads a file, and follows redirects: no headers carry the sign-in here, as the address itself holds it. */
export async function download(url: string, { timeout = 60000 } = {}): Promise<{ status: number; file: Blob }> {
  if (Capacitor.isNativePlatform() && url.startsWith('http')) {
    const times = { connectTimeout: timeout, readTimeout: timeout }
    const answer = await answered(CapacitorHttp.get({ url, responseType: 'blob', ...times }))
    // Android and iOS write the names of headers differently, and the browser's `Headers` refuses Chinese values.
    const [, type = ''] = Object.entries(answer.headers).find(([name]) => /^content-type$/i.test(name)) ?? []
    const file = await fetch(`data:${type};base64,${answer.data}`)
    return { status: answer.status, file: await file.blob() }
  }
  const answer = await answered(fetch(url, { signal: AbortSignal.timeout(timeout) }))
  return { status: answer.status, file: await answered(answer.blob()) }
}
