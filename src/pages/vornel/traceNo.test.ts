/*
 * Checks that a traceNo of its own wins over the link, and that a broken escape gives an empty
 * string instead of throwing.
 */
import { expect, test } from 'vitest'
import { traceNoOf } from './traceNo'

const LINK = 'https://app.test/qrcode/vr/pay?traceNo=T1'
test.each([
  [{ q: LINK }, 'T1'],
  [{ q: encodeURIComponent(`${LINK}&from=office`) }, 'T1'],
  [{ q: LINK, traceNo: 'T2' }, 'T2'],
  [{ q: 'https://app.test/qrcode/vr/pay' }, ''],
  [{ q: '%E0%A4%A' }, ''],
  [{}, ''],
])('%j names the payment %j', (query, traceNo) => {
  expect(traceNoOf(query)).toBe(traceNo)
})
