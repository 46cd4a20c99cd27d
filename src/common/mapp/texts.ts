export const trim = (text: string) => text.trim()

type Plain = Record<string, unknown>
const isPlain = (value: unknown): value is Plain => Object.prototype.toString.call(value) === '[object Object]'

/** Copies the source into the target; plain objects are merged, everything else is replaced. */
export function deepAssign<T extends object>(target: T, source: object): T {
  const into = target as Plain
  for (const [key, value] of Object.entries(source)) {
    if (key === '__proto__') continue
    const old = into[key]
    into[key] = isPlain(old) && isPlain(value) ? deepAssign(old, value) : value
  }
  return target
}

export const getParams = <T, K extends keyof T>(list: T[] | undefined, key: K) => (list ?? []).map((one) => one[key])

/** One value of an address's query, or undefined. */
export function getQueryVariable(address: string, key: string): string | undefined {
  const query = address.split('?').slice(1).join('?')
  const pair = query.split('&').find((one) => one.split('=')[0] === key)
  if (pair === undefined) return
  const text = pair.slice(key.length + 1)
  try {
    return decodeURIComponent(text)
  } catch {
    return unescape(text) // some older addresses are encoded as %uXXXX
  }
}
