import { type Headers, type HttpAnswer, NetworkError, read } from './http'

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
