/*
 * Checks the grouping of the menu without a page: each case hands buildMenu some entries and
 * rights, and compares the groups as plain lines of titles.
 */
import { expect, test } from 'vitest'
import type { MenuEntry } from '@/api/user'
import { buildMenu, type MenuRights } from './menu'

/**
 * The brackets mark a title that came from the service, so that a case shows where buildMenu puts
 * its own instead.
 */
const sent = (...names: (string | MenuEntry)[]) =>
  names.map((name) => (typeof name === 'string' ? { name, title: `[${name}]`, icon: '' } : name))

/**
 * A case's rights come last and replace the defaults, which grant nothing. The applications are
 * one string that is searched for the name asked about.
 */
function menuOf(entries: MenuEntry[], { apps = '', ...rights }: Partial<MenuRights> & { apps?: string } = {}) {
  const has = (application: string) => apps.includes(application)
  const groups = buildMenu(entries, { has, transportRole: 0, seesScreens: false, isManager: false, ...rights })
  return groups.map(({ title, entries }) => [title, ...entries.map((one) => one.title)].join(' '))
}

// An expected line is the group's title, then its entries in order. A driver has Work_Transport
// sent, yet sees 货运 alone, since role 2 isn't in [1, 3].
test.each<[string, Parameters<typeof menuOf>, string[]]>([
  ['nothing', [[]], ['其他 请假调休']],
  [
    'tasks and rewards',
    [sent('Work_Task'), { apps: 'App_Reward' }],
    ['任务 [Work_Task] 悬赏 自动化任务 历史任务', '统计 任务统计', '其他 请假调休'],
  ],
  ['no transport role', [sent('Work_Transport')], ['其他 请假调休']],
  ['a driver', [sent('Work_Transport'), { transportRole: 2 }], ['任务 货运', '其他 请假调休']],
  ['both roles', [sent('Work_Transport'), { transportRole: 3 }], ['任务 运输管理 货运', '其他 请假调休']],
  [
    'scores in the order of the service, without what is unknown',
    [
      sent('Work_Honour', 'Work_Achievement', {
        ...sent('Work_Score')[0]!,
        children: sent('Work_Score_Apply', 'Work_Score_Other', 'Work_Score_MyScore'),
      }),
    ],
    [
      '激励 [Work_Score_Apply] [Work_Score_MyScore] [Work_Achievement] [Work_Honour] 成长路线',
      '统计 贡献统计',
      '其他 请假调休',
    ],
  ],
  [
    'a manager',
    [sent('Work_Console', 'Work_Disk'), { isManager: true, seesScreens: true, apps: 'App_ChatAI' }],
    ['统计 数据中台', '其他 请假调休 团队管理 [Work_Disk] 身份授权 管理后台 AI 助手偏好'],
  ],
])('the menu for %s', (_, given, groups) => {
  expect(menuOf(...given)).toEqual(groups)
})
