import { existsSync } from 'node:fs'
import type { CapacitorConfig } from '@capacitor/cli'
import { dependencies } from './package.json'

// Without the push service's project file, its plugin would end the app at the first start.
const withoutPush = Object.keys(dependencies).filter((name) => name.includes('capacitor') && !name.includes('push'))

const config: CapacitorConfig = {
  appId: 'com.quorvel.app',
  appName: 'Quorvel',
  webDir: 'dist',
  android: { includePlugins: existsSync('google-services.json') ? undefined : withoutPush },
  // Set by scripts/phone.mjs: the demo service has no HTTPS, which a page that came by HTTPS couldn't reach.
  server: process.env.PHONE_DEMO ? { androidScheme: 'http', cleartext: true } : undefined,
}

export default config
