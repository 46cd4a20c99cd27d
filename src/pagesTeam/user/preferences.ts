/*
 * Describes the settings that are edited on a page of their own: their texts, the group and field
 * they belong to, the component that edits them and the value it begins with. A page can be built
 * from an entry of PREFERENCES alone, so a further setting takes one more entry.
 */
import type { Component } from 'vue'
import type { UserSettings } from '@/api/user'
import DeadlineReminder from './components/preferences/DeadlineReminder.vue'
import NoResponse from './components/preferences/NoResponse.vue'
import NoticeHours from './components/preferences/NoticeHours.vue'
import QuickTimes from './components/preferences/QuickTimes.vue'
import ScoreList from './components/preferences/ScoreList.vue'

export interface Preference {
  label: string
  /** The service's group. */
  status: 1 | 2
  /**
   * Tied to UserSettings, so a field that does not exist there fails to compile.
   */
  field: keyof UserSettings
  note: string
  /**
   * It has to understand the shape of start, which the compiler does not check: DeadlineReminder
   * gets an object with isOpen and settingsList, NoticeHours a pair of hours.
   */
  editor: Component
  /** What stands there until the user has chosen something. */
  start: unknown
}

/**
 * The given words appear twice in the note: 发送时间 yields 自由选择任务发送时间 and 生成数个常用任务发送时间.
 */
const quick = (time: string) => `注：自由选择任务${time}，并赋予备注（五个字内），生成数个常用任务${time}，方便快捷。`

/** What has a page of its own to be edited on, by the name under which the service keeps it. */
export const PREFERENCES = {
  ScoreArr: {
    label: '发送任务默认贡献',
    status: 1,
    field: 'scoreArr',
    note: '注：创建任务时选择的默认贡献点',
    editor: ScoreList,
    start: [],
  },
  SendTime: {
    label: '任务发送时间',
    status: 1,
    field: 'sendTime',
    note: quick('发送时间'),
    editor: QuickTimes,
    start: [],
  },
  ClosingTime: {
    label: '任务截止时间',
    status: 1,
    field: 'closingTime',
    note: quick('截止时间'),
    editor: QuickTimes,
    start: [],
  },
  ExeCloseReminder: {
    label: '执行任务截止提醒',
    status: 2,
    field: 'exeCloseReminder',
    note: '注：设置执行任务截止时间前通知相关人员。',
    editor: DeadlineReminder,
    start: { isOpen: false, settingsList: [] },
  },
  SendCloseReminder: {
    label: '发出任务截止提醒',
    status: 2,
    field: 'sendCloseReminder',
    note: '注：设置发出任务截止时间前通知相关人员。',
    editor: DeadlineReminder,
    start: { isOpen: false, settingsList: [] },
  },
  NeedOperateNotice: {
    label: '任务无响应提醒',
    status: 2,
    field: 'needOperateNotice',
    note: '注：收到任务相关消息未操作提醒间隔和提醒次数。',
    editor: NoResponse,
    start: { isOpen: false, minute: 0, count: 0 },
  },
  NoticeDuration: {
    label: '通知时间设置',
    status: 2,
    field: 'noticeDuration',
    note: '注：设置平台消息通知时间段，时间段内收到平台全部通知，超出时间只接收任务通知。',
    editor: NoticeHours,
    start: [0, 24],
  },
} satisfies Record<string, Preference>
