/*
 * Runs the update against a faked phone that records what the app asks of it. The phone and its
 * bridge must be in place before the app's modules load, hence the late imports.
 */
import { runInThisContext } from 'node:vm'
import { beforeEach, expect, test, vi } from 'vitest'
import { bridge, makePhone } from '../../../tests/phone'

const phone = makePhone()
runInThisContext(bridge)
// Only now: the app looks once whether it runs on a phone.
const { executeUpdate } = await import('./update')
const { shownToast } = await import('@/platform/dialogs')

// The record and the toast are shared by the tests and would otherwise carry over.
beforeEach(() => {
  vi.spyOn(console, 'debug').mockImplementation(() => {})
  phone.asked = {}
  shownToast.text = ''
})
const url = 'https://downloads.example/app.apk'

test('a package is downloaded once and handed to the installer, however often the app looks for one', async () => {
  // The first call sets its flag before it first waits, so the second one already finds it and
  // leaves.
  await Promise.all([executeUpdate({ isUpdate: true, url }), executeUpdate({ isUpdate: true, url })])
  expect(phone.asked['FileTransfer.downloadFile']).toMatchObject([{ url }])
  expect(phone.asked['FileViewer.openDocumentFromLocalPath']).toHaveLength(1)
  expect(shownToast.text).toBe('')
})

test('a failed download is told only to who was asked, and can be tried again', async () => {
  const open = { isUpdate: true, url: url.replace('https', 'http') }
  await executeUpdate(open)
  expect(shownToast.text).toBe('')
  await executeUpdate({ ...open, isForce: true })
  expect(shownToast.text).toBe('下载失败！')
  // Works only if the failures before it have released that flag.
  await executeUpdate({ isUpdate: true, isForce: true, url })
  expect(shownToast.text).toBe('开始安装...')
})
