/** The empty id. Depending on the field, it means none, all, or the root. */
export const guid = '00000000-0000-0000-0000-000000000000'

/** Returns an id in the form to compare it by: the service writes its letters in either case. */
export const idKey = (id: unknown) => String(id ?? '').toLowerCase()

/** Makes an id that nobody can guess. `crypto.randomUUID` is missing on pages without HTTPS. */
export const madeId = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join('')
