import { existsSync } from 'node:fs'
import type { CapacitorConfig } from '@capacitor/cli'
import { dependencies, devDependencies } from './package.json'

// Without its project file, Google's push service would end the app at the first start.
const withoutGoogle = Object.keys({ ...dependencies, ...devDependencies }).filter(
  (name) => name !== '@capacitor/push-notifications',
)

const config: CapacitorConfig = {
  appId: 'com.quorvel.app',
  appName: 'Quorvel',
  webDir: 'dist',
  android: { includePlugins: existsSync('google-services.json') ? undefined : withoutGoogle },
  plugins: {
    // The pages reach beneath the phone's bars, and leave room for them. Android's clock is dark, as an iPhone's is.
    SystemBars: { style: 'LIGHT', initialViewportFitValueHint: 'cover' },
    LocalNotifications: { smallIcon: 'ic_notification', iconColor: '#4892e1' },
  },
  // Set by scripts/phone.mjs: the demo service has no HTTPS, which a page that came by HTTPS couldn't reach.
  server: process.env.PHONE_DEMO ? { androidScheme: 'http', cleartext: true } : undefined,
}

export default config
