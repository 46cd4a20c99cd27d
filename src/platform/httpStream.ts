import { type Headers, type HttpAnswer, NetworkError, read } from './http'

/**
 * Sends a request. If a stream of events answers it, hands over the text as it arrives, and resolves to undefined.
 * Resolves to any other answer as a whole. `timeout` is for the whole transfer; `transfer` ends it early.
 */
export async function postForStream(
  url: string,
  headers: Headers,
  body: string,
  timeout: number,
  transfer: AbortController,
  onText: (text: string) => void,
): Promise<HttpAnswer | undefined> {
  const timer = setTimeout(() => transfer.abort(new NetworkError('请求超时')), timeout)
  try {
    const answer = await fetch(url, { method: 'POST', headers, body, redirect: 'error', signal: transfer.signal })
    if (!answer.body || !answer.headers.get('content-type')?.includes('text/event-stream'))
      return { status: answer.status, body: read(await answer.text()) }
    const reader = answer.body.getReader()
    const decoder = new TextDecoder()
    for (let part = await reader.read(); !part.done; part = await reader.read())
      onText(decoder.decode(part.value, { stream: true }))
  } finally {
    clearTimeout(timer)
  }
}
