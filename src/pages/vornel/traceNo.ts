/** By which the service knows a payment: given by itself, or as the first value of a scanned link. */
export function traceNoOf({ traceNo, q = '' }: Partial<Record<string, string>>) {
  if (traceNo) return traceNo
  // Some bring the link as it was scanned, some encoded once more.
  const link = q.includes('?') ? q : decoded(q)
  return /\?[^=&]*=([^&]*)/.exec(link)?.[1] ?? ''
}
function decoded(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
