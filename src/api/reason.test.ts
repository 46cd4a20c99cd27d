/*
 * Sends one reason through six actions and compares the body that reaches the faked service with
 * what the endpoint expects, so a changed row or default shows up here.
 */
import { expect, test } from 'vitest'
import { fakeService, signedIn } from '../../tests/service'
import { type ReasonAction, sendReason } from './reason'

const files = [
  { id: 'f1', url: '/res?id=f1' },
  { id: 'f2', url: '/res?id=f2' },
]
/**
 * Both the Chinese text and the % change under encoding, so an encoded body can't pass for a typed
 * one.
 */
const typed = '不足50%'
const encoded = encodeURIComponent(typed)

test.each<[ReasonAction, string, object]>([
  ['refuse', '/task/taskInfo/refuse', { reason: encoded, 'attachs[0]': 'f1', 'attachs[1]': 'f2' }],
  ['complain', '/report/appeal', { reason: encoded, 'attachs[0]': '/res?id=f1', 'attachs[1]': '/res?id=f2' }],
  ['editComplete', '/report/editTip', { content: encoded, attachs: '["f1","f2"]', type: '5' }],
  ['reject', '/task/taskInfo/overrule', { content: typed, 'attachs[0]': 'f1', 'attachs[1]': 'f2', checkitems: '[]' }],
  [
    'changeToIng',
    '/task/taskInfo/changeToIng',
    { reason: encoded, 'attas[0]': 'f1', 'attas[1]': 'f2', score: '8', closingTime: '' },
  ],
  ['sureReject', '/task/taskInfo/confirmReject', {}],
])('%s sends what its endpoint takes', async (type, path, body) => {
  signedIn()
  const calls = fakeService({ [path]: { statusCode: 100 } })
  // Score and files are given every time, so an action without use for them must be seen to drop
  // them: sureReject ends with the id alone.
  await sendReason(type, { id: 'r1', reason: typed, files, score: '8' })
  expect(calls[0]?.data).toEqual({ id: 'r1', ...body })
})
