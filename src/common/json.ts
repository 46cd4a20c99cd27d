/** What a text of the service's holds as JSON; nothing where that can't be read. */
export function readJson(text?: string | null): unknown {
  try {
    return JSON.parse(text ?? '')
  } catch {
    return
  }
}

export function readJsonList<T>(text?: string | null): T[] {
  const list = readJson(text)
  return Array.isArray(list) ? list : []
}
