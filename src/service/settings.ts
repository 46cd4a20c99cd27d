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
