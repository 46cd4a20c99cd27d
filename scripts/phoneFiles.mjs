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

/** Starts upright; the app itself lets single pages turn. */
export function editManifest(/** @type {string} */ text) {
  const permissions = Object.entries(ANDROID_PERMISSIONS).map(([name, last]) => {
    const until = last ? ` android:maxSdkVersion="${last}"` : ''
    return `    <uses-permission android:name="android.permission.${name}"${until} />\n`
  })
  const upright = edit(text, '".MainActivity"', '".MainActivity"\n            android:screenOrientation="portrait"')
  const saving = edit(upright, '<application', '<application\n        android:requestLegacyExternalStorage="true"')
  return edit(saving, '</manifest>', `${permissions.join('')}</manifest>`)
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
