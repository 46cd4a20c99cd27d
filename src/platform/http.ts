// One way out of the phone for plain requests, uploads and downloads.
import { Capacitor, CapacitorHttp, type HttpOptions } from '@capacitor/core'
import { toBase64 } from './blobs'

export type Headers = Record<string, string>
export interface HttpAnswer {
  status: number
  /** The parsed JSON, or the text when it isn't JSON. */
  body: unknown
}

const read = (text: string) => {
  try {
    return JSON.parse(text) as unknown
  } catch {
    return text
  }
}

/** There was no answer: no network, or the time is up. */
export class NetworkError extends Error {
  override name = 'NetworkError'
}
const answered = <T>(answer: Promise<T>) =>
  answer.catch((cause) => {
    throw new NetworkError(String(cause?.message ?? cause), { cause })
  })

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
 * Sends a question that is answered by a stream of events, and hands over the stream's text as it arrives. Any other
 * answer is the result, whole. The time is for all of it; `transfer` ends it early.
 */
export async function postForStream(
  url: string,
  headers: Headers,
  body: string,
  timeout: number,
  transfer: AbortController,
  onText: (text: string) => void,
): Promise<string | undefined> {
  const timer = setTimeout(() => transfer.abort(new NetworkError('请求超时')), timeout)
  try {
    const answer = await fetch(url, { method: 'POST', headers, body, redirect: 'error', signal: transfer.signal })
    if (!answer.body || !answer.headers.get('content-type')?.includes('text/event-stream')) return await answer.text()
    const reader = answer.body.getReader()
    const decoder = new TextDecoder()
    for (let part = await reader.read(); !part.done; part = await reader.read())
      onText(decoder.decode(part.value, { stream: true }))
  } finally {
    clearTimeout(timer)
  }
}

/** Sends files as one multipart form. */
export async function upload(url: string, headers: Headers, files: File[], timeout = 60000) {
  const form = new FormData()
  for (const file of files) form.append('file', file, file.name)
  if (!Capacitor.isNativePlatform()) return fetchText(url, { method: 'POST', headers, body: form }, timeout)
  // Written out here: of the shell's own forms, Android's spoils Chinese file names.
  const body = new Response(form)
  const type = { 'content-type': body.headers.get('content-type') ?? '' }
  const data = await toBase64(await body.blob())
  return ask({ url, method: 'POST', headers: { ...headers, ...type }, data, dataType: 'file' }, timeout)
}

async function fetchText(url: string, question: RequestInit, timeout: number): Promise<HttpAnswer> {
  const answer = await answered(fetch(url, { ...question, redirect: 'error', signal: AbortSignal.timeout(timeout) }))
  return { status: answer.status, body: read(await answered(answer.text())) }
}

/** Gets a file, wherever the way leads: whatever the service must know stands in its address. */
export async function download(url: string, { timeout = 60000 } = {}): Promise<{ status: number; file: Blob }> {
  if (Capacitor.isNativePlatform() && url.startsWith('http')) {
    const times = { connectTimeout: timeout, readTimeout: timeout }
    const answer = await answered(CapacitorHttp.get({ url, responseType: 'blob', ...times }))
    const file = await fetch(`data:${answer.headers['Content-Type'] ?? ''};base64,${answer.data}`)
    return { status: answer.status, file: await file.blob() }
  }
  const answer = await answered(fetch(url, { signal: AbortSignal.timeout(timeout) }))
  return { status: answer.status, file: await answered(answer.blob()) }
}
