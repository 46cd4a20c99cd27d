// @vitest-environment-options { "url": "https://app.test/" }
import { expect, test } from 'vitest'
import { signedIn } from '../../../tests/service'
import { imgFormat, isImg, withoutToken } from './pictures'

/**
 * The address that different spellings of the same stored file must lead to: absolute, https, and
 * with the token of the present user.
 */
const SHOWN = 'https://app.test/api/comm/res/show?id=1&token=secret'

// A row with one entry expects its address back unchanged, because `shown` falls back to
// `address`. Dots in a path are resolved before it is judged, so /api/salary/../comm/res/show
// counts as a stored file. /resale/pay only shares its first letters with /res/.
test.each([
  ['/api/comm/res/show?id=1', SHOWN],
  ['https://app.test/api/comm/res/show?id=1&token=of-another', SHOWN],
  ['http://app.test/api/comm/res/show?id=1', SHOWN],
  ['/api/salary/../comm/res/show?id=1', SHOWN],
  ['/API/Comm/Res/Show?id=1', 'https://app.test/API/Comm/Res/Show?id=1&token=secret'],
  ['/res/app/logo.png', 'https://app.test/res/app/logo.png?token=secret'],
  ['http://app.test:8080/api/comm/res/show?id=1'],
  ['https://app.test.evil.cn/api/comm/res/show?id=1'],
  ['//evil.cn/api/comm/res/show?id=1'],
  ['blob:https://app.test/1'],
  ['/api/salary/batch/pay?batchId=1'],
  ['//app.test/api/salary/batch/pay?batchId=1'],
  ['/api/comm/res/../../salary/batch/pay'],
  ['/res/%2e%2E/api/salary/batch/pay'],
  ['/res\\..\\api\\salary\\batch\\pay'],
  ['/api/comm/res/..%2f..%2Fsalary/batch/pay'],
  ['/api/comm/res/%252e%252e/%252e%252e/salary/batch/pay'],
  ['/api/Comm/Res/Delete?attId=1'],
  ['/api/comm/res/%64elete?attId=1'],
  ['/api/comm/res//delete?attId=1'],
  ['/api/pay?to=/comm/res/show'],
  ['/resale/pay'],
])('%s gets the token only where it is a stored file, and encrypted', (address, shown = address) => {
  // imgFormat reads the token from the store at each call, so signing in has to come first.
  signedIn('secret')
  expect(imgFormat(address)).toBe(shown)
})

// Only the app's own addresses lose the token; another site's parameter of the same name stays.
// The other parameters and the part after # are kept.
test.each([
  ['/api/show?token=secret', '/api/show'],
  ['https://app.test/api/show?id=1&token=secret&min=1#a', 'https://app.test/api/show?id=1&min=1#a'],
  ['https://map.cn/?token=theirs'],
])('%s is kept without the token', (address, kept = address) => {
  expect(withoutToken(address)).toBe(kept)
})

// The extension is compared in lower case, so .JPEG counts as a picture.
test.each([
  ['现场.JPEG', true],
  ['合同.pdf', false],
])('whether %s is a picture: %s', (name, isPicture) => expect(isImg(name)).toBe(isPicture))
