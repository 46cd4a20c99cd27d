import { expect, test } from 'vitest'
import { editAppDelegate, editInfo, editManifest } from './phoneFiles.mjs'

const parse = (text: string) => new DOMParser().parseFromString(text, 'application/xml').documentElement

test('the Android app starts upright, keeps out of backups and may ask for the camera', () => {
  const manifest = parse(
    editManifest(`<manifest xmlns:android="a">
    <application
        android:allowBackup="true">
        <activity
            android:name=".MainActivity">
        </activity>
    </application>
</manifest>`),
  )
  expect(manifest.querySelector('activity')?.getAttribute('android:screenOrientation')).toBe('portrait')
  expect(manifest.querySelector('application')?.getAttribute('android:allowBackup')).toBe('false')
  const permissions = [...manifest.children].filter((one) => one.tagName === 'uses-permission')
  expect(permissions.map((one) => one.getAttribute('android:name'))).toContain('android.permission.CAMERA')
})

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

test('a template of another make is refused, not spoilt', () => {
  expect(() => editManifest('<manifest></manifest>')).toThrow('MainActivity')
  expect(() => editAppDelegate('')).toThrow()
})
