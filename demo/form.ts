type Fields = { [key: string]: string | Fields | (string | Fields)[] }

/** Without a prototype, so that no key of a form reaches what all objects share. */
const empty = (): Fields => Object.create(null)

/** Reads a form body with bracketed keys: a[b]=1 lies inside a, ids[0]=x in a list. */
export function readForm(text: string): Fields {
  const fields = empty()
  for (const [name, value] of new URLSearchParams(text)) {
    const keys = name.split(/[[\]]+/).filter(Boolean)
    const last = keys.pop()
    if (last === undefined) continue
    let into = fields
    for (const key of keys) {
      into[key] ??= empty()
      into = into[key] as Fields
    }
    into[last] = value
  }
  return lists(fields) as Fields
}

const lists = (value: Fields | string): Fields[string] => {
  if (typeof value === 'string') return value
  const entries = Object.entries(value).map(([key, inner]) => [key, lists(inner as Fields)] as const)
  const isList = entries.length > 0 && entries.every(([key], index) => key === String(index))
  return isList ? entries.map(([, inner]) => inner as Fields) : Object.fromEntries(entries)
}
