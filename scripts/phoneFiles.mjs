// What the app adds to the files of fresh Android and iOS projects.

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

/** Replaces the last place where a text stands, and fails when a newer template has none. */
export function edit(/** @type {string} */ text, /** @type {string} */ old, /** @type {string} */ now) {
  const at = text.lastIndexOf(old)
  if (at < 0) throw new Error(`The project's template has no ${old}`)
  return text.slice(0, at) + now + text.slice(at + old.length)
}

/** Starts upright, the app itself lets single pages turn; and no backup takes people's files and texts elsewhere. */
export function editManifest(/** @type {string} */ text) {
  const permissions = Object.entries(ANDROID_PERMISSIONS).map(([name, last]) => {
    const until = last ? ` android:maxSdkVersion="${last}"` : ''
    return `    <uses-permission android:name="android.permission.${name}"${until} />\n`
  })
  const upright = edit(text, '".MainActivity"', '".MainActivity"\n            android:screenOrientation="portrait"')
  const kept = edit(upright, 'android:allowBackup="true"', 'android:allowBackup="false"')
  return edit(kept, '</manifest>', `${permissions.join('')}</manifest>`)
}

/** `openNetwork` lets the app reach a service without HTTPS. */
export function editInfo(/** @type {string} */ text, openNetwork = false) {
  const reasons = Object.entries(IOS_REASONS).map(([key, why]) => `\t<key>${key}</key>\n\t<string>${why}</string>\n`)
  // An iPad turns every app that shares its screen.
  const more = ['\t<key>UIRequiresFullScreen</key>\n\t<true/>\n']
  if (openNetwork)
    more.push(
      '\t<key>NSAppTransportSecurity</key>\n\t<dict>\n\t\t<key>NSAllowsArbitraryLoads</key>\n\t\t<true/>\n\t</dict>\n',
    )
  const chinese = edit(text, '<string>en</string>', '<string>zh_CN</string>')
  return edit(chinese, '</dict>\n</plist>', `${[...reasons, ...more].join('')}</dict>\n</plist>`)
}

export const editAppDelegate = (/** @type {string} */ text) => edit(text, '\n}', `${PUSH_REGISTRATION}\n}`)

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

/** Makes the privacy manifest a part of the iOS app: it is listed wherever the project lists its config.xml. */
export function editProject(/** @type {string} */ text) {
  const beside = (/** @type {string} */ line) =>
    `${line}\n${line.replaceAll('config.xml', 'PrivacyInfo.xcprivacy').replaceAll('2FAD', '2FAE')}`
  const listed = text.replace(/^.*2FAD\w{20} \/\* config\.xml.*$/gm, beside)
  if (listed.split('PrivacyInfo.xcprivacy').length < 5) throw new Error("The project's template has no config.xml")
  return listed
}

/** Shown in place of the app where the phone's web view is too old for it. */
export const OLD_PAGE = `<!doctype html>
<html lang="zh-CN">
  <meta charset="UTF-8">
  <meta name="viewport" content="width=device-width, initial-scale=1">
  <title>Quorvel</title>
  <body style="padding: 24vh 24px 0; background: #96dbf3; color: #303133; font: 17px / 1.6 sans-serif; text-align: center">
    您手机的系统组件版本过低。请在应用商店中更新“Android System WebView”，然后重新打开 Quorvel。
`
