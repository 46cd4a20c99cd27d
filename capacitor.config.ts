import { existsSync } from 'node:fs'
import type { CapacitorConfig } from '@capacitor/cli'
import { dependencies } from './package.json'

const BAR = '#4892e1'

// Without its project file, Google's push service would end the app at the first start.
const withoutGoogle = Object.keys(dependencies).filter((name) => name !== '@capacitor/push-notifications')

// On iOS the pages' own colours go on behind the clock. Android's pages begin below it, and only such ones make room
// for the keyboard.
const StatusBar = process.argv.includes('ios')
  ? undefined
  : { overlaysWebView: false, backgroundColor: BAR, style: 'DARK' }

const config: CapacitorConfig = {
  appId: 'com.quorvel.app',
  appName: 'Quorvel',
  webDir: 'dist',
  android: { includePlugins: existsSync('google-services.json') ? undefined : withoutGoogle },
  plugins: { StatusBar, LocalNotifications: { smallIcon: 'ic_notification', iconColor: BAR } },
  // Set by scripts/phone.mjs: the demo service has no HTTPS, which a page that came by HTTPS couldn't reach.
  server: process.env.PHONE_DEMO ? { androidScheme: 'http', cleartext: true } : undefined,
}

export default config
