// What the company has set for duty: the ways in, the states of tasks, and what can be reported.
import type { ClientConfig } from '../../src/api/assuranceTask'
import { TEXTS } from './texts'

/** By the codes that the app knows their colours by. */
export const STATES: Record<number, string> = { 1: '待开始', 2: '进行中', 4: '已完成', 5: '未按时开始', 7: '已超时' }
export const LEVELS = ['一般', '较重', '严重']
export const FEEDBACK_TYPES: Record<string, string> = {
  device: '设备故障',
  safety: '安全隐患',
  environment: '环境卫生',
}

const page = (name: string) => `/pagesA/assuranceTask/${name}`
export const CONFIG: ClientConfig = {
  textMap: TEXTS,
  quickEntryList: [
    { name: 'scan', title: '扫码', desc: '扫描保障对象的二维码', action: 'scan' },
    { name: 'schedule', title: '值班表', desc: '查看排班和换班', path: page('schedule') },
    { name: 'objects', title: '区域状态', desc: '各对象的任务进展', path: page('areaStatusList') },
    { name: 'feedbacks', title: '我的上报', desc: '查看处理进展', path: page('feedbackList') },
    { name: 'feedback', title: '上报异常', desc: '发现问题随时上报', path: page('feedbackCreate') },
  ],
  taskStatusOptions: Object.entries(STATES).map(([value, label]) => ({ value: Number(value), label })),
  feedbackLevelOptions: LEVELS.map((label, at) => ({ value: at + 1, label })),
}
