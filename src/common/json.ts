/** Parses a JSON text from the service. Returns undefined if it isn't valid. */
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
