// One way out of the phone for plain requests, uploads and downloads.
import { Capacitor, CapacitorHttp, type HttpOptions } from '@capacitor/core'
import { toBase64 } from './blobs'

export type Headers = Record<string, string>
export interface HttpAnswer {
  status: number
  /** The parsed JSON, or the text when it isn't JSON. */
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
  /** The phone was offline, so that nothing has left it. Otherwise the question may have arrived. */
  isUnsent = false
}
export const isOffline = () => !navigator.onLine

/** For a question that is being sent now. */
function answered<T>(answer: Promise<T>) {
  const isUnsent = isOffline()
  return answer.catch((cause) => {
    const error = new NetworkError(String(cause?.message ?? cause), { cause })
    error.isUnsent = isUnsent
    throw error
  })
}

// Calls and uploads carry the sign-in, sometimes a password: they go to the service, and never on to where it points.
async function ask(question: HttpOptions, timeout: number): Promise<HttpAnswer> {
  const how = { responseType: 'text', disableRedirects: true, connectTimeout: timeout, readTimeout: timeout } as const
  const { status, data } = await answered(CapacitorHttp.request({ ...question, ...how }))
  if (status >= 300 && status < 400) throw new NetworkError(`${question.url}: ${status}`)
  return { status, body: typeof data === 'string' ? read(data) : data }
}

export async function post(url: string, headers: Headers, body: string, timeout: number): Promise<HttpAnswer> {
  if (Capacitor.isNativePlatform()) {
    // The service's own headers would need its consent in a web view; the shell's request doesn't.
    return ask({ url, method: 'POST', headers, data: body }, timeout)
  }
  return fetchText(url, { method: 'POST', headers, body }, timeout)
}

/**
 * A multipart form as browsers write it. iPhones can't read one of their own that holds a file made in the app, and the
 * shell's on Android spoils Chinese file names.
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

/** The shell takes a form as one text, several times over: with more bytes than this, Android may end the app for it. */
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
  // Here the time counts for all of it, not from one piece to the next.
  return fetchText(url, { method: 'POST', headers, body: form }, timeout + Math.ceil(bytes / SLOWEST))
}

async function fetchText(url: string, question: RequestInit, timeout: number): Promise<HttpAnswer> {
  const asked = fetch(url, { ...question, redirect: 'error', signal: AbortSignal.timeout(timeout) })
  return answered(asked.then(async (answer) => ({ status: answer.status, body: read(await answer.text()) })))
}

/** Gets a file, wherever the way leads: whatever the service must know stands in its address. */
export async function download(url: string, { timeout = 60000 } = {}): Promise<{ status: number; file: Blob }> {
  if (Capacitor.isNativePlatform() && url.startsWith('http')) {
    const times = { connectTimeout: timeout, readTimeout: timeout }
    const answer = await answered(CapacitorHttp.get({ url, responseType: 'blob', ...times }))
    // Each shell writes the names of headers in its own way, and the browser's own reader refuses Chinese values.
    const [, type = ''] = Object.entries(answer.headers).find(([name]) => /^content-type$/i.test(name)) ?? []
    const file = await fetch(`data:${type};base64,${answer.data}`)
    return { status: answer.status, file: await file.blob() }
  }
  const answer = await answered(fetch(url, { signal: AbortSignal.timeout(timeout) }))
  return { status: answer.status, file: await answered(answer.blob()) }
}
