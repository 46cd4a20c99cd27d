/*
 * Checks how chosen standards become entries of a draft, and how one draft turns into two
 * different request bodies. The second test fills a single draft step by step, so its order
 * counts: the first body is built before any standard is chosen, the others after.
 */
import { expect, test } from 'vitest'
import type { ContributionStandard } from '@/api/standard'
import { applicationOf, newDraft, pickOf, prepare, standardApplicationOf } from './draft'

/**
 * Not fixed and with at most 10 points, so `prepare` starts it at 10 and not at its score of 0.
 */
const standard = (id: string, more: Partial<ContributionStandard> = {}) =>
  ({ id, active: id, isFixed: false, score: 0, minScore: -5, maxScore: 10, ...more }) as ContributionStandard
const file = { id: 'file-1', url: '/show?id=1' } as never

test('what stays chosen keeps what was entered for it', () => {
  const [first] = prepare([standard('a')])
  Object.assign(first!, { score: 3, reason: '值班', attachs: [file] })
  // `a` is in both lists and keeps its 3 points, words and file, though it now comes second. `b`
  // is new and fixed, so it starts with its own -2.
  const now = prepare([standard('b', { isFixed: true, score: -2 }), standard('a')], [first!])
  expect(now.map(({ id, score, reason, attachs }) => [id, score, reason, attachs.length])).toEqual([
    ['b', -2, '', 0],
    ['a', 3, '值班', 1],
  ])
})

test('each form sends what its endpoint takes', () => {
  const draft = newDraft()
  Object.assign(draft, {
    users: [pickOf({ id: 'u1', trueName: '张伟', headImg: '/u1' })],
    reason: '50% & 更多',
    files: [file],
  })
  // Without standards the type is 1 and the draft's own reason counts, percent-encoded; an empty
  // QR code id gives source 2.
  expect(applicationOf(draft, '')).toMatchObject({
    type: 1,
    applySource: 2,
    detail: encodeURIComponent('50% & 更多'),
    attachs: ['/show?id=1'],
    userIds: ['u1'],
  })
  // One chosen standard turns the type to 0. Its reason goes out as typed, while the draft's own
  // is encoded.
  draft.standards = prepare([standard('a')])
  draft.standards[0]!.reason = '50% & 更多'
  expect(applicationOf(draft, 'code-1')).toMatchObject({
    type: 0,
    applySource: 3,
    qrCodeId: 'code-1',
    standardList: [{ id: 'a', score: 10, attachs: [], reason: '50% & 更多' }],
  })
  // This endpoint takes files and people as JSON text, where the other one takes arrays.
  expect(standardApplicationOf(draft)).toMatchObject({
    standardList: [{ id: 'a', score: 10 }],
    attachment: '["/show?id=1"]',
    userIds: '["u1"]',
  })
})
