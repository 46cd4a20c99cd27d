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

const hosts = new Set([settings.baseUrl, settings.baseUrlConsole, settings.resourceUrl].map((one) => new URL(one).host))

/** Whether an address belongs to the service, which alone may see the sign-in token. */
export function isOwnAddress(address: string) {
  try {
    const { host, protocol } = new URL(address, settings.baseUrl)
    return /^https?:$/.test(protocol) && hosts.has(host)
  } catch {
    return false
  }
}
