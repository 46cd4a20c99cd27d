import { expect, test, vi } from 'vitest'
import { formatTimeBySetting, getPriorityStr, normalizeTaskClosingTime } from './format'
import { canEditTask, canEditTaskField, getTaskEditMode } from './rights'

const moment = new Date(2026, 4, 20, 18, 30)

test.each([
  ['2026-05-20 18:30:00', '2026-05-20 18:30'],
  [`/Date(${moment.getTime()})/`, '2026-05-20 18:30'],
  [String(moment.getTime()), '2026-05-20 18:30'],
  ['0001-01-01 00:00', ''],
  ['Invalid date', ''],
  [' ', ''],
  [null, ''],
])('the deadline %j reads %j', (sent, text) => {
  expect(normalizeTaskClosingTime(sent)).toBe(text)
})

test('presets stand for moments from now on; what has passed can not be chosen', () => {
  vi.useFakeTimers({ now: new Date(2026, 11, 31, 10) })
  const presets = [{ type: 0, time: '09:00' }, { type: 1, time: '09:00' }, { type: 3, hour: 5 }, { type: 9 }]
  expect(formatTimeBySetting(presets).map(({ showTime, disabled }) => [showTime, disabled])).toEqual([
    ['2026-12-31 09:00', true],
    ['2027-01-01 09:00', false],
    ['2026-12-31 15:00', false],
    [undefined, false],
  ])
  vi.useRealTimers()
})

test('an unknown priority reads as the lowest', () => {
  expect([getPriorityStr(5), getPriorityStr(7), getPriorityStr()]).toEqual(['5级：最高', '1级：最低', '1级：最低'])
})

test('nothing may be edited that the service does not clearly allow', () => {
  const sent = JSON.parse(
    '{"editPermission":{"general":"true","score":{"canEdit":true},"closingTime":{"mode":"request"}}}',
  )
  expect(canEditTask(sent)).toBe(false)
  expect([canEditTaskField(sent, 'score'), getTaskEditMode(sent, 'score')]).toEqual([true, 'none'])
  expect([canEditTaskField(sent, 'closingTime'), getTaskEditMode(sent, 'closingTime')]).toEqual([false, 'request'])
  expect([canEditTaskField(null, 'checker'), getTaskEditMode(null, 'checker')]).toEqual([false, 'none'])
})
