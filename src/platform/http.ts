// One way out of the phone for plain requests, uploads and downloads.
import { Capacitor, CapacitorHttp } from '@capacitor/core'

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

export async function post(url: string, headers: Headers, body: string, timeout: number): Promise<HttpAnswer> {
  if (Capacitor.isNativePlatform()) {
    // The service's own headers would need its consent in a web view; the shell's request doesn't.
    const question = { url, method: 'POST', headers, data: body, responseType: 'text' as const }
    const answer = await answered(CapacitorHttp.request({ ...question, connectTimeout: timeout, readTimeout: timeout }))
    return { status: answer.status, body: typeof answer.data === 'string' ? read(answer.data) : answer.data }
  }
  return fetchText(url, { method: 'POST', headers, body }, timeout)
}

/** Sends files as one multipart form. */
export function upload(url: string, headers: Headers, files: Record<string, File>, timeout = 60000) {
  const form = new FormData()
  for (const [name, file] of Object.entries(files)) form.append(name, file, file.name)
  return fetchText(url, { method: 'POST', headers, body: form }, timeout)
}

async function fetchText(url: string, question: RequestInit, timeout: number): Promise<HttpAnswer> {
  const answer = await answered(fetch(url, { ...question, signal: AbortSignal.timeout(timeout) }))
  return { status: answer.status, body: read(await answered(answer.text())) }
}

export async function download(
  url: string,
  headers: Headers,
  timeout = 60000,
): Promise<{ status: number; file: Blob }> {
  const answer = await answered(fetch(url, { headers, signal: AbortSignal.timeout(timeout) }))
  return { status: answer.status, file: await answered(answer.blob()) }
}
