/*
 * Checks the edits that fit Android and iOS project files to this app. Most tests hand a small
 * template to an editing function as text and examine the text that comes back. Manifests and
 * property lists are parsed as XML first, so that those checks look at elements and not at
 * spacing. The tests share helpers but no state, so their order doesn't matter.
 */
import { expect, test } from 'vitest'
import {
  allowHttp,
  editAppDelegate,
  editGradle,
  editInfo,
  editManifest,
  isDemo,
  raiseIos,
  releaseOf,
  setGradleVersion,
  setXcodeVersion,
} from './phoneFiles.mjs'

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
  // Compares by the part after the last dot, so that "android.permission.CAMERA" counts as
  // "CAMERA".
  const names = (tag: string) =>
    [...manifest.getElementsByTagName(tag)].map((one) => one.getAttribute('android:name')?.split('.').at(-1))
  const activity = manifest.querySelector('activity')
  expect(activity?.getAttribute('android:screenOrientation')).toBe('portrait')
  expect(activity?.getAttribute('android:configChanges')?.split('|')).toEqual(
    expect.arrayContaining(['orientation', 'keyboard', 'fontScale']),
  )
  expect(manifest.querySelector('application')?.getAttribute('android:allowBackup')).toBe('false')
  expect(names('uses-permission')).toContain('CAMERA')
  // Unlike `toContain`, this fixes number and order as well, in document order. The template has
  // no action, so all three come from the edit.
  expect(names('action')).toEqual(['IMAGE_CAPTURE', 'RecognitionService', 'MAIN'])
  expect(names('meta-data')).toContain('default_notification_icon')
})

test.each([
  ['http://192.168.1.5:5173', true],
  ['http://[fd00::5]:5173', true],
  ['http://localhost:5173', true],
  ['http://annas-mac.local:5173', false],
  ['localhost:5173', false],
  ['192.168.1.5:5173', false],
  ['http://192.168.1.5:5173/gallery', false],
  ['http://192.168.1.5:port', false],
])('the demo service answers to %s: %s', (address, does) => expect(isDemo(address)).toBe(does))

const plist = (entries = '') => `<plist>
<dict>
	<key>CFBundleDevelopmentRegion</key>
	<string>en</string>${entries}
</dict>
</plist>`
/**
 * Children of a dict alternate between key and value, so each even place is paired with the
 * element after it. A Map keeps one entry per key; a key written twice would make it smaller than
 * the count of key elements and fail the check.
 */
function read(info: string) {
  const entries = [...parse(info).querySelector('dict')!.children]
  const values = new Map(entries.flatMap((one, at) => (at % 2 ? [] : [[one.textContent, entries[at + 1]!]])))
  expect(entries.filter((one) => one.tagName === 'key')).toHaveLength(values.size)
  return values
}

test('the iOS app tells why it asks', () => {
  expect(read(editInfo(plist())).get('NSCameraUsageDescription')?.textContent).toMatch(/^用于/)
})

test.each([
  ['none', ''],
  ['the company’s own', '<key>NSAppTransportSecurity</key><dict><key>NSExceptionDomains</key><dict></dict></dict>'],
])('a service without HTTPS is reached until the next release, beside other rules: %s', (_, rules) => {
  // Applied twice, as an edit may meet its own result: the rule must still be there once, and
  // switching it off must give back the very text of the start.
  const open = allowHttp(allowHttp(plist(rules), true), true)
  expect(read(open).get('NSAppTransportSecurity')?.textContent).toContain('NSAllowsArbitraryLoads')
  expect(open.match(/ArbitraryLoads/g)).toHaveLength(1)
  expect(allowHttp(open, false)).toBe(plist(rules))
})

const gradle = (code: string, name: string) => `versionCode ${code}\n  versionName "${name}"\n  applicationId "cn.a.b"`
/**
 * The block stands twice, so an edit that changed only the first occurrence would fail.
 */
const xcode = (code: string, name: string) =>
  `CURRENT_PROJECT_VERSION = ${code};\nMARKETING_VERSION = ${name};\nDEVELOPMENT_TEAM = A7;\n`.repeat(2)

// The build number comes from the version: 1.0.1 gives 1 × 1000000 + 0 × 10000 + 1 × 100 =
// 1000100, and a suffix such as "-beta.1" is dropped. A higher number that is already present,
// such as 1000101, stays until a version exceeds it.
test.each([
  ['a new version', '1000000', '1.0.1', '1000100', '1.0.1'],
  ['before its release', '7', '1.1.0-beta.1', '1010000', '1.1.0'],
  ['uploaded a second time', '1000101', '1.0.1', '1000101', '1.0.1'],
  ['the one after it', '1000101', '1.0.2', '1000200', '1.0.2'],
])('%s comes into the projects, which never go back to a lower build', (_, present, version, code, name) => {
  expect(setGradleVersion(gradle(present, '1.0-rc'), releaseOf(version))).toBe(gradle(code, name))
  expect(setXcodeVersion(xcode(present, '1.0'), releaseOf(version))).toBe(xcode(code, name))
})
test('… however Gradle’s file writes them', () =>
  expect(setGradleVersion('versionCode = 7', releaseOf('1.2.3'))).toBe('versionCode = 1020300'))

test('fresh projects aim at the Android that lets a demo service be reached, and keep files out of an iPhone’s backups', () => {
  expect(editGradle('    minSdkVersion 26\n    versionCode 1\n')).toMatch(/^ +targetSdk = 36\n +versionCode 1$/m)
  const started = 'func application(didFinishLaunchingWithOptions) -> Bool {\n        return true\n    }'
  const delegate = editAppDelegate(`class AppDelegate {\n    ${started}\n}\n`)
  // `[^}]*` lets no closing brace come between, so the call has to stand inside this function,
  // right before its return.
  expect(delegate).toMatch(/didFinishLaunchingWithOptions[^}]*excludeFromBackup\(\)\s*return true/)
  expect(delegate.match(/[{}]/g)?.reduce((open, one) => open + (one === '{' ? 1 : -1), 0)).toBe(0)
})

test('a template of another make is refused, not spoilt', () => {
  expect(() => editManifest('<manifest xmlns="a"></manifest>')).toThrow('MainActivity')
  expect(() => editAppDelegate('')).toThrow()
  expect(() => raiseIos('MACOSX_DEPLOYMENT_TARGET = 14.0')).toThrow()
})
