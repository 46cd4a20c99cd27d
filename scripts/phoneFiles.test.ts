import { expect, test } from 'vitest'
import { editAppDelegate, editGradle, editInfo, editManifest, isOrigin, raiseIos } from './phoneFiles.mjs'

const parse = (text: string) => new DOMParser().parseFromString(text, 'application/xml').documentElement

test('the Android app starts upright, keeps what is typed, stays out of backups, finds camera and recogniser', () => {
  const manifest = parse(
    editManifest(`<manifest xmlns:android="a">
    <application
        android:allowBackup="true">
        <activity
            android:configChanges="orientation|keyboard"
            android:name=".MainActivity">
        </activity>
    </application>
</manifest>`),
  )
  const names = (tag: string) =>
    [...manifest.getElementsByTagName(tag)].map((one) => one.getAttribute('android:name')?.split('.').at(-1))
  const activity = manifest.querySelector('activity')
  expect(activity?.getAttribute('android:screenOrientation')).toBe('portrait')
  expect(activity?.getAttribute('android:configChanges')?.split('|')).toEqual(
    expect.arrayContaining(['orientation', 'keyboard', 'fontScale']),
  )
  expect(manifest.querySelector('application')?.getAttribute('android:allowBackup')).toBe('false')
  expect(names('uses-permission')).toContain('CAMERA')
  expect(names('action')).toEqual(['IMAGE_CAPTURE', 'RecognitionService'])
  expect(names('meta-data')).toContain('default_notification_icon')
})

test.each([
  ['http://192.168.1.5:5173', true],
  ['https://demo.example.com', true],
  ['localhost:5173', false],
  ['192.168.1.5:5173', false],
  ['http://192.168.1.5:5173/gallery', false],
  ['http://192.168.1.5:port', false],
])('a phone can ask %s: %s', (address, can) => expect(isOrigin(address)).toBe(can))

test.each([false, true])('the iOS app tells why it asks; a service without HTTPS: %s', (openNetwork) => {
  const info = `<plist>
<dict>
	<key>CFBundleDevelopmentRegion</key>
	<string>en</string>
</dict>
</plist>`
  const entries = [...parse(editInfo(info, openNetwork)).querySelector('dict')!.children]
  const values = new Map(entries.flatMap((one, at) => (at % 2 ? [] : [[one.textContent, entries[at + 1]]])))
  expect(entries.filter((one) => one.tagName === 'key')).toHaveLength(values.size)
  expect(values.get('NSCameraUsageDescription')?.textContent).toMatch(/^用于/)
  expect(values.has('NSAppTransportSecurity')).toBe(openNetwork)
})

test('fresh projects aim at the Android that lets a demo service be reached, and keep files out of an iPhone’s backups', () => {
  const gradle = editGradle('    minSdkVersion 26\n    versionCode 1\n    versionName "1.0"\n', '10203', '1.2.3')
  expect(gradle.split('\n').map((line) => line.trim())).toEqual(
    expect.arrayContaining(['targetSdk = 36', 'versionCode 10203', 'versionName "1.2.3"']),
  )
  const started = 'func application(didFinishLaunchingWithOptions) -> Bool {\n        return true\n    }'
  const delegate = editAppDelegate(`class AppDelegate {\n    ${started}\n}\n`)
  expect(delegate).toMatch(/didFinishLaunchingWithOptions[^}]*excludeFromBackup\(\)\s*return true/)
  expect(delegate.match(/[{}]/g)?.reduce((open, one) => open + (one === '{' ? 1 : -1), 0)).toBe(0)
})

test('a template of another make is refused, not spoilt', () => {
  expect(() => editManifest('<manifest></manifest>')).toThrow('MainActivity')
  expect(() => editAppDelegate('')).toThrow()
  expect(() => raiseIos('MACOSX_DEPLOYMENT_TARGET = 14.0')).toThrow()
})
