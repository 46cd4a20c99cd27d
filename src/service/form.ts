const encode = (text: string) =>
  encodeURIComponent(text).replace(/[!'()*]/g, (sign) => `%${sign.charCodeAt(0).toString(16).toUpperCase()}`)

function pairs(value: unknown, key: string): string[] {
  if (value === undefined || typeof value === 'function') return []
  if (value === null) return [`${encode(key)}=`]
  if (value instanceof Date) return [`${encode(key)}=${encode(value.toISOString())}`]
  if (typeof value !== 'object') return [`${encode(key)}=${encode(String(value))}`]
  return Object.entries(value).flatMap(([name, inner]) => pairs(inner, key ? `${key}[${name}]` : name))
}

/**
 * Writes data as a form body: `a[b]=1` for a nested record, `ids[0]=x` for a list. Leaves out undefined values and
 * empty lists, with their keys.
 */
export const formEncode = (data: object) => pairs(data, '').join('&')
