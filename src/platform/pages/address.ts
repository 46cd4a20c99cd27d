/** The values that a page was opened with, as plain text. */
export type Query = Record<string, string>
export type QueryInput = Record<string, string | number | boolean | null | undefined>

const decode = (text: string) => {
  try {
    return decodeURIComponent(text)
  } catch {
    return text // a lone "%" in an address that somebody wrote by hand
  }
}

/** Splits an address into its path and its decoded query. */
export function readAddress(address: string, more: QueryInput = {}): { path: string; query: Query } {
  const at = address.indexOf('?')
  const path = at < 0 ? address : address.slice(0, at)
  const query: Query = {}
  for (const pair of at < 0 ? [] : address.slice(at + 1).split('&')) {
    const [key = '', ...value] = pair.split('=')
    if (key) query[decode(key)] = decode(value.join('='))
  }
  for (const [key, value] of Object.entries(more)) if (value !== undefined && value !== null) query[key] = String(value)
  return { path: path.startsWith('/') ? path : `/${path}`, query }
}

/** Joins a path and a query to an address, in which each value is encoded once. */
export function writeAddress(path: string, query: Query): string {
  const pairs = Object.entries(query).map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(value)}`)
  return pairs.length ? `${path}?${pairs.join('&')}` : path
}
