import { people } from '../company'
import { idOf, newTask } from './task'
import { DAY, textOf } from './time'

const PLACES = [
  '东门仓库',
  '西区厂房',
  '三号泵房',
  '展厅',
  '机房',
  '客服中心',
  '南山门店',
  '物流园',
  '实验室',
  '总部大堂',
]
const WORKS = ['设备点检', '安全巡查', '资料归档', '能耗统计', '客户回访', '库存盘点', '系统升级', '满意度调查']
const COUNT = 1000
const FIRST = 60

function make() {
  const me = idOf('陈志远')
  return Array.from({ length: COUNT }, (_, index) => {
    const time = Date.now() - (FIRST + index) * DAY
    const other = people[1 + (index % (people.length - 2))]!.id
    const [creatorId, executorId] = index % 3 ? [me, other] : [other, me]
    const task = newTask({
      id: `past-${index + 1}`,
      title: `${textOf(time).slice(0, 7).replace('-', '年')}月${PLACES[index % PLACES.length]}${WORKS[index % WORKS.length]}`,
      creatorId,
      executorId,
      type: [2, 2, 1, 3, 4][index % 5],
      status: 3,
      priority: 1 + (index % 5),
      progress: 1,
      score: 2 + (index % 9),
      score1: 2 + (index % 9),
      createdAt: time - 6 * DAY,
      changedAt: time,
      receivedAt: time - 5 * DAY,
      completedAt: time,
      closingTime: textOf(time + DAY),
    })
    return Object.freeze(task)
  })
}

let made: ReturnType<typeof make> | undefined
/** Finished long ago: enough of them to show how a long list behaves. All worlds share them. */
export function past() {
  made ??= make()
  return made
}
