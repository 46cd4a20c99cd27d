// @vitest-environment-options { "url": "https://app.test/" }
import { expect, test } from 'vitest'
import { signedIn } from '../../../tests/service'
import { imgFormat, withoutToken } from './pictures'

const SHOWN = 'https://app.test/api/show?id=1&token=secret'

test.each([
  ['/api/show?id=1', SHOWN],
  ['https://app.test/api/show?id=1&token=of-another', SHOWN],
  ['http://app.test/api/show?id=1', SHOWN],
  ['http://app.test:8080/api/show?id=1'],
  ['https://app.test.evil.cn/api/show?id=1'],
  ['blob:https://app.test/1'],
])('%s shows with the token only at the service itself, and encrypted', (address, shown = address) => {
  signedIn('secret')
  expect(imgFormat(address)).toBe(shown)
})

test.each([
  ['/api/show?token=secret', '/api/show'],
  ['https://app.test/api/show?id=1&token=secret&min=1#a', 'https://app.test/api/show?id=1&min=1#a'],
  ['https://map.cn/?token=theirs'],
])('%s is kept without the token', (address, kept = address) => {
  expect(withoutToken(address)).toBe(kept)
})
