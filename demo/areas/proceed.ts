// Progress on tasks, as people report it.
import type { ProceedRow } from '../../src/api/proceed'
import { area, type Call, ok, refuse, stop } from '../answer'
import { plain } from '../changes'
import { idOf } from '../company'
import { attachmentsOf, setFiles } from '../files'
import { personOf } from '../people'
import { save } from '../tasks/save'
import { findTask } from '../tasks/store'
import type { Task } from '../tasks/task'
import { involved, roleOf } from '../tasks/views'
import { DAY, dayOf } from '../time'
import { records } from '../world'

interface Entry {
  id: string
  taskId: string
  authorId: string
  time: number
  takeTime: number
  confidenceValue: number
  contents: string
  progress: number
}

const SEEDS: [days: number, author: string, hours: number, hearts: number, progress: number, text: string][] = [
  [0, '陈志远', 2, 4, 0.5, '弱网提示的文案已确认，明天开始联调。'],
  [1, '李思涵', 5.5, 3, 0.5, '图形验证接入完成。\n发现倒计时在切换应用后不准，已记录。'],
  [2, '陈志远', 4, 4, 0.25, '短信验证码接口联调通过。'],
]
const entries = records('progress', () =>
  SEEDS.map(([days, author, takeTime, confidenceValue, progress, contents], index): Entry => {
    const time = Date.now() - days * DAY - 60000
    return {
      id: `progress-${index + 1}`,
      taskId: 'task-1',
      authorId: idOf(author),
      time,
      takeTime,
      confidenceValue,
      contents,
      progress,
    }
  }),
)

const isToday = ({ time }: Entry) => dayOf(time) === dayOf(Date.now())
const ROLES: Record<number, string> = { 0: '发起人', 1: '负责人', 2: '参与人', 9: '审核人' }

function rowOf(entry: Entry, task: Task | undefined, { world, me }: Call): ProceedRow {
  const { id, authorId, time, progress: currentProgress, takeTime, confidenceValue, contents } = entry
  return {
    id,
    takeTime,
    confidenceValue,
    contents,
    currentProgress,
    user: personOf(world, authorId)!,
    userRoleStr: ROLES[roleOf(task, authorId)] ?? '',
    attachs: attachmentsOf(world, id, me),
    minute: Math.floor((Date.now() - time) / 60000),
    isCreator: authorId === me.id,
    isToday: isToday(entry),
  }
}

type Sent = Record<'taskId' | 'id' | 'takeTime' | 'confidenceValue' | 'contents', string> & { attachs?: string[] }

export default area({
  '/task/proceed/info': ({ taskId }: { taskId: string }, call) => {
    const all = entries(call.world).filter((one) => one.taskId === taskId)
    const sum = (values: number[]) => values.reduce((total, value) => total + value, 0)
    const average = sum(all.map((one) => one.confidenceValue)) / (all.length || 1)
    const task = findTask(call.world, taskId)
    const days = [...new Set(all.map((one) => dayOf(one.time)))]
    return ok({
      totalTakeTime: sum(all.map((one) => one.takeTime)),
      confidenceAvgValue: Math.round(average * 2) / 2,
      detailList: days.map((date) => ({
        date,
        list: all.filter((one) => dayOf(one.time) === date).map((one) => rowOf(one, task, call)),
      })),
    })
  },
  '/task/proceed/detail': ({ id }: { id: string }, { world, me }) => {
    const entry = entries(world).find((one) => one.id === id)
    if (!entry) return refuse('进展不存在')
    return ok({ ...entry, isToday: isToday(entry), attachs: attachmentsOf(world, id, me) })
  },
  '/task/proceed/submit': ({ taskId, id, takeTime, confidenceValue, contents, attachs = [] }: Sent, call) => {
    const { world, me } = call
    const task = findTask(world, taskId) ?? stop()
    if (!(Number(takeTime) > 0)) return refuse('请输入消耗时间')
    if (!contents?.trim()) return refuse('请输入进展内容')
    const written = { takeTime: Number(takeTime), confidenceValue: Number(confidenceValue), contents }
    const old = entries(world).find((one) => one.id === id)
    if (old && (!isToday(old) || old.authorId !== me.id)) return refuse('只有今日的进展可修改！')
    const entry = old ?? { id: crypto.randomUUID(), taskId, authorId: me.id, time: Date.now(), progress: 0, ...written }
    Object.assign(entry, written, { progress: task.progress })
    if (!old) entries(world).unshift(entry)
    setFiles(world, entry.id, attachs, me)
    const content = [{ remark: plain(contents) }]
    save(call, task, { action: '进展', title: `${old ? '修改' : '提交'}了任务进展`, content }, involved(task), {})
    return ok(null, '提交成功')
  },
  '/task/proceed/read': () => ok(),
})
