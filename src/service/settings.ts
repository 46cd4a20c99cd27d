// The deployment's settings, from the build; .env.template explains each. An address may leave out its host where that
// is the app's own, which it never is on a phone.
const absolute = (address: string) => new URL(address, location.origin).href.replace(/\/$/, '')

export const settings = {
  appId: import.meta.env.APP_ID,
  baseUrl: absolute(import.meta.env.APP_BASE_URL),
  baseUrlConsole: absolute(import.meta.env.APP_BASE_URL_CONSOLE),
  baseUrlIM: absolute(import.meta.env.APP_BASE_URL_IM),
  resourceUrl: absolute(import.meta.env.APP_RESOURCE_URL),
  /** The app's number in Apple's store. */
  appleId: import.meta.env.APP_APPLE_ID,
  appDomain: import.meta.env.APP_DOMAIN,
  /** The domain of the gas utility's deployment, which never offers to sign in with WeChat. */
  vornelDomain: import.meta.env.APP_VORNEL_DOMAIN,
}

const origins = new Set(
  [settings.baseUrl, settings.baseUrlConsole, settings.resourceUrl].map((one) => new URL(one).origin),
)

/**
 * Returns the full address if it belongs to the service, else undefined: nobody else may see the sign-in token. Older
 * texts have addresses with HTTP, where others could read along. They become HTTPS.
 */
export function ownAddress(address: string): string | undefined {
  try {
    const url = new URL(address, settings.baseUrl) // the service may leave out its own host
    if (url.protocol === 'http:' && !origins.has(url.origin)) url.protocol = 'https:'
    return /^https?:$/.test(url.protocol) && origins.has(url.origin) ? url.href : undefined
  } catch {
    return
  }
}

/** Matches the calls of the service that return a stored file. */
const READS = /^\/comm\/res\/(?!delete|upload)[^/%]+(\/|$)/
const PLACES = [
  { base: settings.baseUrl, files: READS },
  { base: settings.baseUrlConsole, files: READS },
  { base: settings.resourceUrl, files: /^/ },
].sort((one, other) => other.base.length - one.base.length) // the longest that fits decides

/**
 * Returns the full address if it is that of a stored file, else undefined. People choose the addresses in texts,
 * avatars and attachments. For the user who sees one, the service must do nothing else than return a file.
 */
export function storedFile(address: string): string | undefined {
  const own = ownAddress(address)
  if (!own) return
  const { origin, pathname } = new URL(own)
  const path = (origin + pathname).toLowerCase()
  if (/%(2e|2f|5c|25)/.test(path)) return // encoded dots and slashes could lead to another path
  const place = PLACES.find(({ base }) => path.startsWith(`${base.toLowerCase()}/`))
  return place?.files.test(path.slice(place.base.length)) ? own : undefined
}
