// What a deployment sets at build time; .env.template explains each. A phone build can't use addresses without a host.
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
  /** The deployment of the gas utility, in which WeChat sign-in never shows. */
  vornelDomain: import.meta.env.APP_VORNEL_DOMAIN,
}

const origins = new Set(
  [settings.baseUrl, settings.baseUrlConsole, settings.resourceUrl].map((one) => new URL(one).origin),
)

/**
 * The whole address of what the service keeps, and nothing for anybody else's: the service alone may see the sign-in
 * token. Older texts name it by HTTP, where others could read along: they get the secure address.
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

/** Among the service's calls these read a file. */
const READS = /^\/comm\/res\/(?!delete|upload)[^/%]+(\/|$)/
const PLACES = [
  { base: settings.baseUrl, files: READS },
  { base: settings.baseUrlConsole, files: READS },
  { base: settings.resourceUrl, files: /^/ },
].sort((one, other) => other.base.length - one.base.length) // the innermost decides

/**
 * The whole address of a file that the service keeps, and nothing for any other. People choose the addresses in texts,
 * avatars and attachments: whatever else the service does at an address, it must not do in the name of who reads them.
 */
export function storedFile(address: string): string | undefined {
  const own = ownAddress(address)
  if (!own) return
  const { origin, pathname } = new URL(own)
  const path = (origin + pathname).toLowerCase()
  if (/%(2e|2f|5c|25)/.test(path)) return // the service may read them as a way to somewhere else
  const place = PLACES.find(({ base }) => path.startsWith(`${base.toLowerCase()}/`))
  return place?.files.test(path.slice(place.base.length)) ? own : undefined
}
