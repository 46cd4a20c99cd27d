// Single fields of an automated task.
import { area, find } from '../answer'
import { askApproval, autoTasks, concerned, planned, saved } from '../recurring/autoTasks'
import { COMMON, type Edit, editField, HOURS, type Sent } from '../recurring/edits'
import type { AutoTask } from '../recurring/record'
import { problemOf, readRule, wordingOf } from '../recurring/rule'
import { EDITS as TASK } from '../tasks/edits'

/**
 * Both setters that work on terms refuse with this text when the task has none.
 */
const NOT_OFFERED = '普通自动化任务没有悬赏设置'
/**
 * Each set written out here refuses by returning a text, and does so before it assigns anything,
 * so a refused edit leaves the task as it was.
 */
const EDITS: Record<string, Edit<AutoTask>> = {
  ...COMMON,
  7: {
    name: '负责人',
    set(one, json) {
      const ids = JSON.parse(json)
      if (!ids.length) return '负责人不能为空！'
      one.executorIds = ids
    },
  },
  12: {
    name: '发送规则',
    text: ({ rule }) => wordingOf(rule),
    set(one, json) {
      const rule = readRule(JSON.parse(json))
      const wrong = problemOf(rule)
      if (wrong) return wrong
      one.rule = rule
    },
  },
  22: {
    name: '悬赏部门',
    set({ terms }, id) {
      if (!terms) return NOT_OFFERED
      terms.departmentIds = [id]
    },
  },
  43: {
    name: '撤回时长',
    text: ({ cancelHours }) => `${cancelHours}小时`,
    set(one, given) {
      // Negated rather than written as <= 0, so that text which is no number is caught too:
      // Number('abc') is NaN, and NaN > 0 is false.
      if (!(Number(given) > 0)) return '请输入撤回时长'
      one.cancelHours = Number(given)
    },
  },
  44: TASK[44]!,
  45: {
    name: '领取设置',
    set({ terms }, json) {
      const [count, peopleNumber] = ['count', 'peopleNumber'].map((key) => Number(JSON.parse(json)[key])) as [
        number,
        number,
      ]
      if (!terms) return NOT_OFFERED
      if (!(count > 0 && peopleNumber > 0)) return '人数和次数必须大于0'
      Object.assign(terms, { count, peopleNumber })
    },
  },
  49: HOURS,
}

export default area({
  '/task/autoTask/singleEdit': (sent: Sent, call) => {
    const one = find(autoTasks(call.world), sent.id)
    // Taken before the edit because the setters change the task itself. The setter for 负责人 puts in
    // a new array, so this reference still holds the former one.
    const [before, score, executorIds] = [concerned(one), one.score, one.executorIds]
    return editField(one, EDITS, sent, call, () => {
      // A score raised from 10 to 20 or one added person counts as more; a lower score or a
      // dropped person doesn't.
      const isMore = one.score > score || one.executorIds.some((id) => !executorIds.includes(id))
      if (isMore && one.status === 1) askApproval(call, one)
      saved(call, planned(one), before)
    })
  },
})
