// How people find what the areas have for them.
import { expect, test } from 'vitest'
import type { MessageDetail } from '../src/api/message'
import type { QuickTile } from '../src/api/workbench'
import { messagesOf } from './messages'
import { company } from './played'

/**
 * Other tiles are filtered out before comparing, so adding one for everybody leaves these cases
 * alone.
 */
const FOR_SOME = ['运输管理', '货运', '数据中台']
test.each([
  ['汪洋', '运输管理 数据中台'],
  ['田野', '货运'],
  ['任我行', '货运'],
  ['张伟', ''],
  ['陈志远', '运输管理 货运 数据中台'],
])('the workbench offers %s what is for him', (name, tiles) => {
  // The request is made in the person's own name, since the answer depends on who asks.
  const { systems } = company().ask<{ systems: QuickTile[] }>(name, '/user/userManage/GetIconButtonList').data
  const names = systems.map((tile) => tile.name).filter((one) => FOR_SOME.includes(one ?? ''))
  // Joining makes the order of the tiles count as well, and somebody with none of the three gives
  // an empty string, as in the fourth case.
  expect(names.join(' ')).toBe(tiles)
})

test('a message about what has no page for messages can be read, and says where to go on', () => {
  const { world, ask } = company()
  ask('陈志远', '/employeeInterview/task/notify', { id: 'interview-3' })
  ask('陈志远', '/user/userManage/dimissionApplyNoPass', { id: 'dimission-2', remark: '再谈谈' })
  ask('陈志远', '/comm/comm/join', { company: world.company.id, department: 4, name: '白露', phone: '13711112222' })
  for (const me of world.people)
    for (const { businessId: id, noticeType, senderName } of messagesOf(world, me)) {
      // Other kinds of notice are passed over; for these two, the person who received one must be
      // able to open it.
      if (![5, 33].includes(noticeType)) continue
      expect(senderName).not.toBe('')
      expect(ask(me.name, '/message/notice/detail', { id }).statusCode).toBe(100)
    }
  // Takes the first message of the list, so the invitation has to stand ahead of whatever else she
  // received.
  const [invited] = messagesOf(world, world.people.find(({ name }) => name === '谢雨欣')!)
  const { title, contents } = ask<MessageDetail>('谢雨欣', '/message/notice/detail', { id: invited!.businessId }).data
  expect(title).toMatch(/^陈志远 邀请您于.*参加面谈“季度绩效面谈-谢雨欣”$/)
  expect(contents).toContain('请在“我的”里的“员工面谈”中打开')
})
