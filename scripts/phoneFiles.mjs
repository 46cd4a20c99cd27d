// What the app adds to the files of fresh Android and iOS projects, and what each new build changes in them.
import { isIP } from 'node:net'

const BRAND = '#4892e1'
const SPLASH = '#96dbf3'
/** The build writes for no older one. */
const LEAST_IOS = '16.4'

/** Each with the last Android version, by API level, that wants it. */
const ANDROID_PERMISSIONS = {
  CAMERA: 0,
  RECORD_AUDIO: 0,
  MODIFY_AUDIO_SETTINGS: 0,
  ACCESS_COARSE_LOCATION: 0,
  ACCESS_FINE_LOCATION: 0,
  POST_NOTIFICATIONS: 0,
  REQUEST_INSTALL_PACKAGES: 0,
  READ_EXTERNAL_STORAGE: 32,
  WRITE_EXTERNAL_STORAGE: 29,
}

/** iOS shows these when it asks the user. */
const IOS_REASONS = {
  NSCameraUsageDescription: '用于拍照和扫描二维码',
  NSPhotoLibraryUsageDescription: '用于从相册中选择图片',
  NSPhotoLibraryAddUsageDescription: '用于把图片保存到相册',
  NSMicrophoneUsageDescription: '用于语音输入',
  NSSpeechRecognitionUsageDescription: '用于把您说的话转换成文字',
  NSLocationWhenInUseUsageDescription: '用于记录作业地点',
}

/** What the app and its plugins learn about people; Apple's names and codes. */
const COLLECTED = [
  'Name',
  'EmailAddress',
  'PhoneNumber',
  'UserID',
  'DeviceID',
  'PreciseLocation',
  'PhotosorVideos',
  'AudioData',
  'OtherUserContent',
  'ProductInteraction',
  'OtherDiagnosticData',
]
const REASONS = { FileTimestamp: 'C617.1', UserDefaults: 'CA92.1' }

const PUSH_REGISTRATION = `
    func application(_ application: UIApplication, didRegisterForRemoteNotificationsWithDeviceToken deviceToken: Data) {
        NotificationCenter.default.post(name: .capacitorDidRegisterForRemoteNotifications, object: deviceToken)
    }

    func application(_ application: UIApplication, didFailToRegisterForRemoteNotificationsWithError error: Error) {
        NotificationCenter.default.post(name: .capacitorDidFailToRegisterForRemoteNotifications, object: error)
    }
`

/** Downloaded files and what the web view stores, pay among them. The folders aren't there before the first start. */
const BACKUP = `
    private func excludeFromBackup() {
        let files = FileManager.default
        let documents = files.urls(for: .documentDirectory, in: .userDomainMask)
        let stored = files.urls(for: .libraryDirectory, in: .userDomainMask).map { $0.appendingPathComponent("WebKit") }
        for var folder in documents + stored {
            try? files.createDirectory(at: folder, withIntermediateDirectories: true)
            var values = URLResourceValues()
            values.isExcludedFromBackup = true
            try? folder.setResourceValues(values)
        }
    }
`

/** Pushes that the system shows by itself look like the notifications that the app shows. */
const PUSH_LOOK = {
  icon: 'resource="@drawable/ic_notification"',
  color: 'resource="@color/notification"',
  channel_id: 'value="default"', // that of the app's own, which gives it its name
}

/** Phones show of it what isn't see-through, in a colour of their own. */
export const NOTIFICATION_ICON = `<vector xmlns:android="http://schemas.android.com/apk/res/android"
    android:width="24dp"
    android:height="24dp"
    android:viewportWidth="64"
    android:viewportHeight="64">
    <group android:scaleX="1.3" android:scaleY="1.3" android:pivotX="31.5" android:pivotY="31.5">
        <path
            android:pathData="M47,31a16,16 0,1 1,-32 0a16,16 0,1 1,32 0M37,37l11,11"
            android:strokeColor="#ffffff"
            android:strokeLineCap="round"
            android:strokeWidth="6" />
    </group>
</vector>
`
export const COLOURS = `<?xml version="1.0" encoding="utf-8"?>
<resources>
    <color name="notification">${BRAND}</color>
</resources>
`

/** A server's address, such as http://192.168.1.5:5173, without a path. The demo service answers to no other names. */
export function isDemo(/** @type {string} */ text) {
  if (!/^https?:/.test(text) || !URL.canParse(text)) return false
  const { origin, hostname } = new URL(text)
  return origin === text && (hostname === 'localhost' || isIP(hostname.replace(/[[\]]/g, '')) > 0)
}

/** Replaces the last place where a text stands, and fails when a newer template has none. */
export function edit(/** @type {string} */ text, /** @type {string} */ old, /** @type {string} */ now) {
  const at = text.lastIndexOf(old)
  if (at < 0) throw new Error(`The project's template has no ${old}`)
  return text.slice(0, at) + now + text.slice(at + old.length)
}

const editAll = (/** @type {string} */ text, /** @type {Record<string, string>} */ changes) =>
  Object.entries(changes).reduce((done, [old, now]) => edit(done, old, now), text)

/**
 * Without a target it is the newest, and from API 37 on Android lets an app reach its own network, where a demo service
 * runs, only if the user allows it.
 */
export const editGradle = (/** @type {string} */ text) =>
  edit(text, 'versionCode 1', 'targetSdk = 36\n        versionCode 1')

/** The company commits the project. Who has the key that signs the app can replace it. */
export const hideKeys = (/** @type {string} */ ignored) =>
  editAll(ignored, { '#*.jks': '*.jks', '#*.keystore': '*.keystore' })

/** What the app looks for on the phone: a camera, a speech recogniser, and the home screen, whose icon bears a number. */
const QUERIES = [
  '<action android:name="android.media.action.IMAGE_CAPTURE" />',
  '<action android:name="android.speech.RecognitionService" />',
  '<action android:name="android.intent.action.MAIN" /><category android:name="android.intent.category.HOME" />',
]

/**
 * Starts upright, the app itself lets single pages turn; makes room for the keyboard, and isn't started anew by another
 * text size; and no backup takes people's files and texts elsewhere. Where a deployment's kit says otherwise, Android
 * builds neither, unless the app replaces it.
 */
export function editManifest(/** @type {string} */ text) {
  const permissions = Object.entries(ANDROID_PERMISSIONS).map(([name, last]) => {
    const until = last ? ` android:maxSdkVersion="${last}" tools:replace="android:maxSdkVersion"` : ''
    return `    <uses-permission android:name="android.permission.${name}"${until} />\n`
  })
  const looks = Object.entries(PUSH_LOOK).map(([name, look]) => {
    const key = `com.google.firebase.messaging.default_notification_${name}`
    return `    <meta-data android:name="${key}" android:${look} />\n    `
  })
  const queries = QUERIES.map((query) => `        <intent>${query}</intent>\n`)
  return editAll(text, {
    '<manifest ': '<manifest xmlns:tools="http://schemas.android.com/tools" ',
    '".MainActivity"': `".MainActivity"
            android:screenOrientation="portrait"
            android:windowSoftInputMode="adjustResize"`,
    'android:configChanges="': 'android:configChanges="fontScale|',
    'android:allowBackup="true"': 'android:allowBackup="false"\n        tools:replace="android:allowBackup"',
    '</application>': `${looks.join('')}</application>`,
    '</manifest>': `${permissions.join('')}    <queries>\n${queries.join('')}    </queries>\n</manifest>`,
  })
}

/**
 * The app is light by night too: in front of an older engine, which can't tell pages how much room the phone's bars
 * take, these stand on the theme's own colour.
 */
export const editStyles = (/** @type {string} */ text) =>
  editAll(text, { 'AppCompat.DayNight.': 'AppCompat.Light.', '@drawable/splash</item>': `${SPLASH}</item>` })

export function editInfo(/** @type {string} */ text) {
  const reasons = Object.entries(IOS_REASONS).map(([key, why]) => `\t<key>${key}</key>\n\t<string>${why}</string>\n`)
  const more = [
    '\t<key>UIRequiresFullScreen</key>\n\t<true/>\n', // an iPad turns every app that shares its screen
    '\t<key>UIUserInterfaceStyle</key>\n\t<string>Light</string>\n', // the clock stands on the app's own pages
  ]
  const chinese = edit(text, '<string>en</string>', '<string>zh_CN</string>')
  return edit(chinese, '</dict>\n</plist>', `${[...reasons, ...more].join('')}</dict>\n</plist>`)
}

const ANY_LOADS = '\n\t\t<key>NSAllowsArbitraryLoads</key>\n\t\t<true/>'
/** Whether the iOS app may reach a service without HTTPS. What a company has set beside it stays. */
export function allowHttp(/** @type {string} */ text, /** @type {boolean} */ may) {
  const closed = text
    .replace(/\s*<key>NSAllowsArbitraryLoads<\/key>\s*<(true|false)\/>/, '')
    .replace(/\s*<key>NSAppTransportSecurity<\/key>\s*<dict(\/>|>\s*<\/dict>)/, '')
  if (!may) return closed
  const [own] = /<key>NSAppTransportSecurity<\/key>\s*<dict>/.exec(closed) ?? []
  if (own) return closed.replace(own, own + ANY_LOADS)
  return edit(closed, '</dict>', `\t<key>NSAppTransportSecurity</key>\n\t<dict>${ANY_LOADS}\n\t</dict>\n</dict>`)
}

/** @typedef {ReturnType<typeof releaseOf>} Release */
/**
 * A version as the projects take it, and the number by which stores put builds in order. The last two digits of that are
 * free for further uploads of the same version.
 */
export function releaseOf(/** @type {string} */ text) {
  const [version = ''] = text.split(/[-+]/)
  return { version, code: version.split('.').reduce((sum, part) => sum * 100 + Number(part), 0) * 100 }
}
/** Stores refuse a lower number than the one that was raised by hand. */
const atLeast = (/** @type {number} */ code) => (/** @type {string} */ present) =>
  String(Math.max(code, Number(present) || 0))

export const setGradleVersion = (/** @type {string} */ text, /** @type {Release} */ { version, code }) =>
  text.replace(/(?<=versionName[ =]+)"[^"]*"/, `"${version}"`).replace(/(?<=versionCode[ =]+)\d+/, atLeast(code))

export const setXcodeVersion = (/** @type {string} */ text, /** @type {Release} */ { version, code }) =>
  text
    .replace(/(?<=MARKETING_VERSION = )[^;]+/g, version)
    .replace(/(?<=CURRENT_PROJECT_VERSION = )[^;]+/g, atLeast(code))

export const editAppDelegate = (/** @type {string} */ text) =>
  editAll(text, {
    'return true': 'excludeFromBackup()\n        return true',
    '\n}': `\n${PUSH_REGISTRATION}${BACKUP}}`,
  })

const collected = (/** @type {string} */ name) => `
    <dict>
      <key>NSPrivacyCollectedDataType</key><string>NSPrivacyCollectedDataType${name}</string>
      <key>NSPrivacyCollectedDataTypeLinked</key><true/>
      <key>NSPrivacyCollectedDataTypeTracking</key><false/>
      <key>NSPrivacyCollectedDataTypePurposes</key>
      <array><string>NSPrivacyCollectedDataTypePurposeAppFunctionality</string></array>
    </dict>`
const accessed = (/** @type {[name: string, reason: string]} */ [name, reason]) => `
    <dict>
      <key>NSPrivacyAccessedAPIType</key><string>NSPrivacyAccessedAPICategory${name}</string>
      <key>NSPrivacyAccessedAPITypeReasons</key><array><string>${reason}</string></array>
    </dict>`

export const PRIVACY = `<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
<plist version="1.0">
  <dict>
    <key>NSPrivacyTracking</key><false/>
    <key>NSPrivacyTrackingDomains</key><array/>
    <key>NSPrivacyCollectedDataTypes</key><array>${COLLECTED.map(collected).join('')}</array>
    <key>NSPrivacyAccessedAPITypes</key><array>${Object.entries(REASONS).map(accessed).join('')}</array>
  </dict>
</plist>
`

/** Keeps the app from phones that are too old for it. */
export function raiseIos(/** @type {string} */ text) {
  const raised = text.replace(/(IPHONEOS_DEPLOYMENT_TARGET = )[\d.]+/g, `$1${LEAST_IOS}`)
  if (raised === text) throw new Error("The project's template names no iOS")
  return raised
}

/** Makes the privacy manifest a part of the iOS app: it is listed wherever the project lists its config.xml. */
export function editProject(/** @type {string} */ text) {
  const beside = (/** @type {string} */ line) =>
    `${line}\n${line.replaceAll('config.xml', 'PrivacyInfo.xcprivacy').replaceAll('2FAD', '2FAE')}`
  const listed = text.replace(/^.*2FAD\w{20} \/\* config\.xml.*$/gm, beside)
  if (listed.split('PrivacyInfo.xcprivacy').length < 5) throw new Error("The project's template has no config.xml")
  return listed
}
