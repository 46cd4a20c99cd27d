/** The identifier that means none, all, or the root, as the field has it. */
export const guid = '00000000-0000-0000-0000-000000000000'

/** An id as it is compared: a service may write its letters in either case. */
export const idKey = (id: unknown) => String(id ?? '').toLowerCase()

/** An id that nobody can guess; crypto.randomUUID is missing on a page that came without HTTPS. */
export const madeId = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join('')
