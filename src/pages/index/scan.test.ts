/*
 * These tests feed scanned texts to the parser and look at the page on top of the stack or at the
 * toast. The service is faked by a table of answers. As the parser gives nothing to wait for in
 * each case, the results are polled.
 */
import { beforeEach, expect, test } from 'vitest'
import { shownToast } from '@/platform/dialogs'
import { topPage } from '@/platform/pages/stack'
import { fakeService, freshApp } from '../../../tests/service'
import { parsingQrCode } from './scan'

const browser = { browser: 'Chrome', ip: '10.0.0.1' }
/**
 * Some answers depend on the question: the code "old" counts as expired, and the resolver returns
 * the fourth part of the scanned text as its target, so each example chooses its own outcome.
 */
const answers = {
  '/user/userManage/safeInfo': ({ data }: { data: { codeId?: string } }) =>
    data.codeId === 'old' ? { statusCode: 102, msg: 'expired' } : { statusCode: 100, data: browser },
  '/qrCode/standard/check': { statusCode: 100 },
  '/score/standard/check': { statusCode: 101, msg: '标准已停用' },
  '/assuranceTask/qrcode/resolve': ({ data }: { data: { content: string } }) => ({
    statusCode: 100,
    data: { targetType: data.content.split('|')[3], objectId: 'pump', taskId: null },
  }),
}

// A fresh app before each example puts the index page back on top, which the refused codes rely
// on.
beforeEach(async () => {
  await freshApp()
  fakeService(answers)
})

const HOST = 'https://console.example'
test.each([
  ['quor://safeLogin/c1', '/pagesTeam/common/scanLogin', { cid: 'c1' }],
  [`${HOST}/qrcode/standard/link?id=quor://safeLogin/c2`, '/pagesTeam/common/scanLogin', { cid: 'c2' }],
  [`${HOST}/qrcode/standard/link?id=s1`, '/pagesScore/apply/apply', { qrCodeId: 's1' }],
  [`${HOST}/qrcode/equipmentInspection/plan?id=p1`, '/pagesEquipmentInspection/operate/submit', { scanId: 'p1' }],
  [`${HOST}/qrcode/vr/pay?traceNo=T1&from=office`, '/pages/vornel/easypaywx', { traceNo: 'T1' }],
  ['assuranceTask|object|1|objectStatus', '/pagesA/assuranceTask/objectStatus', { objectId: 'pump' }],
])('%s opens its page', async (text, path, query) => {
  parsingQrCode(text)
  await expect.poll(() => topPage()?.path).toBe(path)
  expect(topPage()?.query).toMatchObject(query)
  // What the service told about the browser must reach the confirmation page along with the code's
  // id.
  if (path.endsWith('scanLogin')) expect(topPage()?.given).toEqual(browser)
})

// The bare path is refused although it is a known link, because something has to stand in front of
// it: indexOf gives 0 there.
test.each([
  ['quor://safeLogin/old', '二维码已过期，请重新获取二维码！'],
  [`${HOST}/standardItem/qrcode/link?id=s1`, '标准已停用'],
  ['assuranceTask|object|1|task', '当前二维码暂不支持处理'],
  ['/qrcode/standard/link?id=s1', '请扫描正确的二维码！'],
  ['4006381333931', '请扫描正确的二维码！'],
])('%s is refused', async (text, reason) => {
  parsingQrCode(text)
  await expect.poll(() => shownToast.text).toBe(reason)
  expect(topPage()?.path).toBe('/pages/index/index')
})
