/*
 * Sends one message through the service and reads it back as its author and as its reader. Both
 * look at the same list, and the detail then names the readers.
 */
import { expect, test } from 'vitest'
import type { MessageDays, MessageDetail } from '../src/api/message'
import { idOf } from './company'
import { company } from './played'

test('who publishes a message finds it among his own, with those whom it was written to', () => {
  const { ask } = company()
  const [author, reader] = ['陈志远', '张伟'] as const
  // The form carries lists as JSON text, even an empty one.
  const form = { title: '停电通知', contents: '周六', attachment: '[]', userIds: JSON.stringify([idOf(reader)]) }
  expect(ask(author, '/message/notice/send', form).statusCode).toBe(100)
  const latest = (name: string) =>
    ask<MessageDays>(name, '/message/notice/getNoticeList', { type: 5, page: 1 }).data.todayNotice[0]!
  const { businessId: id, contents, isRead } = latest(author)
  // His own message counts as read for the author at once, while it stays unread for the other.
  expect([contents, isRead, latest(reader).isRead]).toEqual(['<b>陈志远</b> 停电通知', true, false])
  const { userIds } = ask<MessageDetail>(author, '/message/notice/detail', { id }).data
  expect(JSON.parse(userIds!)).toMatchObject([{ name: reader, isRead: false }])
})
