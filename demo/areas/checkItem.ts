import type { CheckItemChange, CheckItemRecord } from '../../src/components/task/checkItems'
import { area, ok, refuse } from '../answer'
import { people } from '../company'
import { records, type World } from '../world'

interface ListedRecord {
  id: string
  title: string
  items: CheckItemRecord[]
}
const listed = records('checkItems', (): ListedRecord[] => {
  const named = (...names: string[]) => names.map((name, index) => ({ id: `item-${index + 1}`, name, isFinish: false }))
  const [first, second, third, fourth, ...others] = named(
    '确认各会议室的投影和音响',
    '布置签到台，准备胸卡和资料袋',
    '联系场地方确认停车位',
    '打印议程',
    '核对参会名单，把临时增加的外部嘉宾和他们的随行人员一并登记，并通知前台准备访客证',
    '采购茶歇',
    '通知各部门负责人',
  )
  return [
    {
      id: 'check-task',
      title: '筹备季度经营会',
      items: [
        first!,
        { ...second!, isFinish: true },
        { ...third!, isChange: true, changeType: 6, newName: '联系场地方确认停车位和卸货时间' },
        {
          ...fourth!,
          isDecompose: true,
          sonTask: { id: 'task-9', executor: people[5]!, closingTime: '2026-03-20 18:00' },
        },
        ...others,
      ],
    },
    { id: 'check-note', title: '周末采购', items: named('打印纸', '硒鼓') },
    { id: 'check-reward', title: '整理产品图库', items: named('按系列归档', '补拍缺图') },
  ]
})

interface Edit {
  id: string
  type: string
  content: string
}
const LOCKED = '负责人申请修改、分解、完成的检查项不能操作'
const isLocked = (item: CheckItemRecord) => item.isFinish || item.isChange || item.isDecompose

function apply(record: ListedRecord, change: CheckItemChange) {
  const at = 'id' in change ? record.items.findIndex(({ id }) => id === change.id) : -1
  const item = record.items[at]
  if ('id' in change && !item) return refuse('检查项不存在')
  if (item && isLocked(item)) return refuse(LOCKED)
  if (change.type === 0) {
    const added = change.name.map((name) => ({ id: crypto.randomUUID(), name }))
    record.items.splice(change.displayOrder ?? record.items.length, 0, ...added)
  } else if (change.type === 1) item!.name = change.name[0] ?? ''
  else if (change.type === -1) record.items.splice(at, 1)
  else record.items.sort((a, b) => change.displayOrderIds.indexOf(a.id!) - change.displayOrderIds.indexOf(b.id!))
  return ok()
}

type Handler = Parameters<typeof area>[0][string]
const find = (id: string, world: World) => listed(world).find((one) => one.id === id)
const detail =
  (list: 'checkItems' | 'items'): Handler =>
  ({ id }: { id: string }, { world }) => {
    const record = find(id, world)
    return record ? ok({ id, title: record.title, [list]: record.items }) : refuse('记录不存在或已被删除')
  }
const singleEdit: Handler = ({ id, type, content }: Edit, { world }) => {
  const record = find(id, world)
  return record && type === '6' ? apply(record, JSON.parse(content)) : refuse('不支持的修改')
}

interface Request {
  id: string
  checkItemId: string
  contents: string
}

// Until the areas of these records exist, they have nothing but check items.
export default area({
  '/task/taskInfo/detail': detail('checkItems'),
  '/task/taskInfo/singleEdit': singleEdit,
  '/task/autoTask/detail': detail('checkItems'),
  '/task/autoTask/singleEdit': singleEdit,
  '/task/rewardTask/detail': detail('items'),
  '/task/rewardTask/singleEdit': singleEdit,
  '/note/note/detail': detail('checkItems'),
  '/note/note/singleEdit': singleEdit,
  '/project/task/detail': detail('checkItems'),
  '/project/task/singleEdit': singleEdit,
  '/task/taskInfo/exeSingleEdit': ({ id, checkItemId, contents: newName }: Request, { world }) => {
    const item = find(id, world)?.items.find((one) => one.id === checkItemId)
    if (!item || isLocked(item)) return refuse(LOCKED)
    Object.assign(item, { isChange: true, changeType: 6, newName })
    return ok(null, '已提交申请，等待发起人确认')
  },
  '/task/taskInfo/exeCancelSingleEdit': ({ id }: { id: string }, { world }) => {
    for (const item of find(id, world)?.items ?? [])
      Object.assign(item, { isChange: false, changeType: 0, newName: '' })
    return ok(null, '已取消修改申请')
  },
  '/task/taskInfo/changeCheckItem': ({ id, taskId }: { id: string; taskId: string }, { world }) => {
    const item = find(taskId, world)?.items.find((one) => one.id === id)
    if (!item || item.isChange || item.isDecompose) return refuse(LOCKED)
    item.isFinish = !item.isFinish
    return ok()
  },
})
