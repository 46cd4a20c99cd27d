// What the app is told of its deployment. A release takes it from the deployment's settings; whatever else runs or is
// built belongs to the demo service.
import { loadEnv } from 'vite'

/** The demo service runs on the app's own server. An installed app has none, and is told where it runs. */
const demo = (server = '') => ({
  APP_ID: '0123456789abcdef0123456789abcdef',
  APP_BASE_URL: `${server}/api`,
  APP_BASE_URL_CONSOLE: `${server}/console`,
  APP_BASE_URL_IM: `${server}/hub`,
  APP_RESOURCE_URL: `${server}/res`,
  APP_APPLE_ID: '',
  APP_DOMAIN: 'demo.localhost',
  APP_VORNEL_DOMAIN: 'vornel.localhost',
})

/** A path on the app's own address, a secure address, or one on this machine. */
const SAFE = /^(\/(?!\/)|(https|wss):\/\/|(http|ws):\/\/(localhost|127\.0\.0\.1|\[::1\])([:/]|$))/i

export function settings(isRelease: boolean) {
  const set = isRelease ? loadEnv('production', process.cwd(), 'APP_') : {}
  const given = Object.entries(set).filter(([, value]) => value)
  for (const [name, value] of given)
    if (name.includes('_URL') && !SAFE.test(value)) throw new Error(`${name} must be an HTTPS address, not ${value}`)
  return { ...demo(process.env.PHONE_DEMO), ...Object.fromEntries(given) }
}
