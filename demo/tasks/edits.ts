// Single fields of a task, by the numbers that the app knows them by.
import type { FieldKey } from '../../src/api/task'
import type { Call } from '../answer'
import { changeItems } from '../checkItems'
import { personOf } from '../people'
import { barFrom, groupOf, overTotal, projectOf } from '../projects/store'
import { setField } from './fields'
import { IN_REVIEW, judgeOf } from './judge'
import { followersOf, setFollowers, setPredecessors } from './order'
import { rightsOf } from './rights'
import { overParent } from './subtasks'
import { NOBODY, progressOf, type Task } from './task'
import { DIFFICULTIES } from './views'

/**
 * `content` is always text, and each edit reads it in its own way: as it is, as a number or as
 * JSON. Only the edit of the checker uses the two optional fields.
 */
export interface Sent {
  id: string
  type: string
  content: string
  checkerType?: string
  auditScore?: string
}

/**
 * One kind of change: `mayEdit` reads `right`, and `set` writes to the stored task itself. A `set`
 * that returns a text has refused, so it should do its checks before it assigns anything.
 */
export interface Edit {
  name: string
  /** The right that it takes; by default that to change the task as a whole. */
  right?: FieldKey
  /** How the value reads in the task's record. */
  text?: (task: Task, call: Call) => string | number
  /** What open pages can show without loading the task again. */
  patch?: (keyof Task)[]
  /** An answer speaks against the change. */
  set: (task: Task, content: string, sent: Sent, call: Call) => string | undefined
}

const nameOf = (id: string, { world }: Call) => personOf(world, id)?.name ?? '无'
const namesOf = (ids: string[], call: Call) => ids.map((id) => nameOf(id, call)).join('、')

/**
 * The keys are the app's numbers and must stay as they are. `BY_BUTTON` refers to some of them
 * too.
 */
export const EDITS: Record<string, Edit> = {
  1: {
    name: '标题',
    text: (task) => task.title,
    patch: ['title'],
    set(task, title) {
      // Trimmed only for the test: a title of blanks is refused, but a good one is stored with the
      // spaces that it came with.
      if (!title?.trim()) return '任务标题不能为空'
      task.title = title
    },
  },
  2: {
    name: '任务内容',
    set(task, html) {
      task.content = decodeURIComponent(html ?? '')
    },
  },
  3: {
    name: '贡献点',
    right: 'score',
    text: (task) => task.score,
    patch: ['score', 'difficulty', 'workingHoursData'],
    set(task, json, _, { world }) {
      const { score, difficulty, workingHoursData } = JSON.parse(json)
      // Written as "not at least 0" so that it also catches what is no number, since NaN fails
      // every comparison. `score < 0` would let NaN through.
      if (!(Number(score) >= 0)) return '贡献点不正确'
      // The total of the project is looked at only when the parent has no objection. Both get the
      // new score, as the task still holds the old one.
      const wrong = overParent(world, task, Number(score)) ?? overTotal(world, task, Number(score))
      if (wrong) return wrong
      task.score = Number(score)
      // A difficulty that is missing, 0 or no number keeps the one the task has.
      task.difficulty = Number(difficulty) || task.difficulty
      task.workingHoursData = workingHoursData ?? task.workingHoursData
    },
  },
  4: {
    name: '优先级',
    text: (task) => task.priority,
    patch: ['priority'],
    set(task, priority) {
      task.priority = Number(priority)
    },
  },
  5: {
    name: '截止时间',
    right: 'closingTime',
    text: (task) => task.closingTime,
    patch: ['closingTime'],
    set(task, time) {
      task.closingTime = time
    },
  },
  6: {
    name: '检查项',
    right: 'checkItems',
    set(task, json) {
      const wrong = changeItems(task.checkItems, JSON.parse(json))
      if (wrong) return wrong
      // The progress follows from the check items, so it has to be worked out again once they have
      // changed.
      task.progress = progressOf(task)
    },
  },
  7: {
    name: '负责人',
    right: 'executor',
    text: (task, call) => nameOf(task.executorId, call),
    set(task, id, _, call) {
      if (!personOf(call.world, id)) return '请选择负责人'
      const bar = barFrom(call.world, task.planId, id)
      if (bar) return bar
      task.executorId = id
      task.departmentId = 0
      // For the new person the task is as if just sent: the time starts now and nothing has been
      // received.
      Object.assign(task, { sentAt: Date.now(), receivedAt: 0 })
      // Status 1 (running) and 4 (refused) were the former person's answer, so the task goes back
      // to 0, to be confirmed. Any other status stays.
      if ([1, 4].includes(task.status)) task.status = 0
    },
  },
  8: {
    name: '参与人',
    right: 'ccUsers',
    text: (task, call) => namesOf(task.ccIds, call),
    set(task, json) {
      task.ccIds = JSON.parse(json)
    },
  },
  18: {
    name: '审核人',
    right: 'checker',
    text: (task, call) => nameOf(task.checkerId, call),
    set(task, id, { checkerType, auditScore = '' }, { world }) {
      task.checkerId = id === NOBODY ? '' : id
      // Comes after the new checker is set, because `judgeOf` reads the task. During a review the
      // task gets whomever that names, not necessarily the id that was sent.
      if (IN_REVIEW.includes(task.status)) task.checkerId = judgeOf(world, task)
      task.checkerType = Number(checkerType) || 2
      task.auditScore = auditScore
      // Whoever the former checker had passed the review on to is dropped with the change.
      task.askedCheckerId = ''
    },
  },
  19: {
    name: '所属分组',
    text: (task, { world }) => groupOf(world, task)?.name ?? '',
    set(task, id) {
      task.groupId = id === NOBODY ? '' : id
    },
  },
  20: {
    name: '所属项目',
    text: (task, { world }) => projectOf(world, task.planId)?.name ?? '',
    set(task, id = '', _, { world }) {
      // Both checks are made against the project that the task is to enter, before anything is
      // assigned; a refusal leaves it where it was.
      const bar = barFrom(world, id, task.executorId) ?? overTotal(world, { id: task.id, planId: id }, task.score)
      if (bar) return bar
      task.planId = id
      // A group belongs to one project, so the old one cannot come along. The type follows the
      // project: 3 with one, 2 without.
      task.groupId = ''
      task.type = id ? 3 : 2
    },
  },
  21: {
    name: '委托审核人',
    right: 'checker',
    text: (task, call) => nameOf(task.askedCheckerId, call),
    // Ignores what was sent: this edit can only take the delegation back, not name somebody else.
    set(task) {
      task.askedCheckerId = ''
    },
  },
  44: {
    name: '完成要求',
    text: (task) => (task.completeAttachment ? '必须上传附件或文字' : '无'),
    patch: ['completeAttachment'],
    set(task, needed) {
      task.completeAttachment = needed === 'true'
    },
  },
  45: {
    name: '自定义内容',
    right: 'customFields',
    set(task, json, _, call) {
      const { id, value } = JSON.parse(json)
      if (!setField(call, task, id, String(value))) return '该字段不存在'
    },
  },
  48: {
    name: '所属目标',
    set(task, id = '') {
      task.targetId = id
      // Key results belong to their target, so those of the former one must go. Edit 49 therefore
      // has to come after this one, or its choice is lost.
      task.keyResultIds = []
    },
  },
  49: {
    name: '关键结果',
    set(task, json) {
      task.keyResultIds = JSON.parse(json)
    },
  },
  50: {
    name: '里程碑',
    text: (task) => (task.isLandmark ? '是' : '否'),
    patch: ['isLandmark'],
    // Switches over and ignores the content, so sending the same request twice brings back the
    // first state.
    set(task) {
      task.isLandmark = !task.isLandmark
    },
  },
  51: {
    name: '预计工时',
    right: 'workingHours',
    text: (task) => task.workingHoursData.estimated,
    patch: ['workingHoursData'],
    set(task, hours) {
      if (!(Number(hours) >= 0)) return '工时不正确'
      // Only the hours are replaced; the spread keeps the unit.
      task.workingHoursData = { ...task.workingHoursData, estimated: Number(hours) }
    },
  },
  52: {
    name: '前置任务',
    // The list that is sent replaces the whole list of predecessors, and no content empties it.
    // Edit 57 takes out a single one.
    set: (task, json, _, { world }) => setPredecessors(world, task, json ? JSON.parse(json) : []),
  },
  53: {
    name: '后置任务',
    set: (task, json, _, { world }) => setFollowers(world, task, json ? JSON.parse(json) : []),
  },
  54: {
    name: '任务难度',
    right: 'difficulty',
    // Difficulties count from 1 and the list from 0: difficulty 2 is the entry at index 1. One
    // outside the list reads as ''.
    text: (task) => DIFFICULTIES[task.difficulty - 1]?.name ?? '',
    set(task, level) {
      task.difficulty = Number(level)
    },
  },
  57: {
    name: '前置任务',
    set(task, id) {
      task.preIds = task.preIds.filter((one) => one !== id)
    },
  },
  58: {
    name: '后置任务',
    set(task, id, _, { world }) {
      const others = followersOf(world, task).filter((one) => one.id !== id)
      // `setFollowers` takes the complete list, so one is removed by setting the others: of a, b
      // and c, removing b sets a and c.
      return setFollowers(
        world,
        task,
        others.map((one) => one.id),
      )
    },
  },
}
/** Besides who may change the whole task, who was given the button for it. */
const BY_BUTTON: Record<string, string> = { 52: 'pre-task', 53: 'post-task', 57: 'pre-task', 58: 'post-task' }

/**
 * An edit with a `right` of its own is decided by that alone, and only if the field can be changed
 * directly; the general right does not help. The others take the general right or the matching
 * button: 52 passes for anybody if the task's `more` holds 'pre-task'. `type` must be a key of
 * `EDITS`, as an unknown one throws here.
 */
export function mayEdit(task: Task, type: string, userId: string) {
  const rights = rightsOf(task, userId)
  const { right } = EDITS[type]!
  if (right) return rights[right]?.canEdit && rights[right].mode === 'direct'
  return rights.general || task.more.includes(BY_BUTTON[type] ?? '')
}
