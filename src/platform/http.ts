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

/** Rejects only when there is no answer at all: no network, or the time is up. */
export async function post(url: string, headers: Headers, body: string, timeout: number): Promise<HttpAnswer> {
  if (Capacitor.isNativePlatform()) {
    // The service's own headers would need its consent in a web view; the shell's request doesn't.
    const answer = await CapacitorHttp.request({
      url,
      method: 'POST',
      headers,
      data: body,
      responseType: 'text',
      connectTimeout: timeout,
      readTimeout: timeout,
    })
    return { status: answer.status, body: typeof answer.data === 'string' ? read(answer.data) : answer.data }
  }
  const answer = await fetch(url, { method: 'POST', headers, body, signal: AbortSignal.timeout(timeout) })
  return { status: answer.status, body: read(await answer.text()) }
}

/** Sends files as one multipart form. */
export async function upload(
  url: string,
  headers: Headers,
  files: Record<string, File>,
  timeout = 60000,
): Promise<HttpAnswer> {
  const form = new FormData()
  for (const [name, file] of Object.entries(files)) form.append(name, file, file.name)
  const answer = await fetch(url, { method: 'POST', headers, body: form, signal: AbortSignal.timeout(timeout) })
  return { status: answer.status, body: read(await answer.text()) }
}

export async function download(
  url: string,
  headers: Headers,
  timeout = 60000,
): Promise<{ status: number; file: Blob }> {
  const answer = await fetch(url, { headers, signal: AbortSignal.timeout(timeout) })
  return { status: answer.status, file: await answer.blob() }
}
