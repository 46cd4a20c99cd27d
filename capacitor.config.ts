import { existsSync } from 'node:fs'
import type { CapacitorConfig } from '@capacitor/cli'
import { dependencies } from './package.json'

// Without the push service's project file, its plugin would end the app at the first start.
const withoutPush = Object.keys(dependencies).filter((name) => name.includes('capacitor') && !name.includes('push'))

// Of the two, iOS would show this page after any address that failed to open.
const errorPath = process.argv.includes('android') ? 'old.html' : undefined

const config: CapacitorConfig = {
  appId: 'com.quorvel.app',
  appName: 'Quorvel',
  webDir: 'dist',
  android: {
    includePlugins: existsSync('google-services.json') ? undefined : withoutPush,
    // Many phones never get a newer one. `npm run check` refuses what it doesn't know; the build has the same limit.
    minWebViewVersion: 92,
  },
  // Set by scripts/phone.mjs: the demo service has no HTTPS, which a page that came by HTTPS couldn't reach.
  server: { errorPath, ...(process.env.PHONE_DEMO && { androidScheme: 'http', cleartext: true }) },
}

export default config
