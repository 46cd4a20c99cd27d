// How a plan is changed, field by field.
import type { ResultSetting, ScoreSetting } from '../../src/api/equipmentInspection'
import { type Call, find, ok, refuse, remove, stop } from '../answer'
import { edited, note } from '../changes'
import { attach } from '../files'
import { peopleOf } from '../people'
import { invite } from './newPlan'
import { isYes, personAtWork, readItems, readScore, readTitle } from './planReads'
import { NOTHING, planDetail } from './planViews'
import type { Plan } from './record'
import { readDays, readMinutes, readTimes } from './schedule'
import { equipment, involved, mayEdit, places, plans } from './store'

/**
 * `change` writes to the plan in place and stops at input that it can't take. `read` works on the
 * finished view instead of the plan, so that the records show names and wordings, not ids.
 */
interface Edit {
  name: string
  change: (plan: Plan, value: string, call: Call) => unknown
  /** How it reads, for the operation records. */
  read?: (shown: ReturnType<typeof planDetail>, call: Call) => string | null | undefined
}
/**
 * Both parts must be filled: even an empty value goes through `personAtWork`, unlike the
 * auditor's.
 */
const person = (name: string, key: 'executorId' | 'superintendentId', shown: 'executor' | 'superintendent'): Edit => ({
  name,
  change(plan, value, call) {
    plan[key] = personAtWork(call, value, name)
  },
  read: (plan) => plan[shown]?.name,
})
/**
 * To be called after each change of days or times. If at 15:00 the time becomes 09:00, today's
 * 09:00 lies before `since` and is not issued belatedly.
 */
const again = (plan: Plan) => {
  plan.since = Date.now() // another schedule
}

/**
 * The keys are the `type` that an edit names. Values come as text: plain for titles, ids and
 * minutes, JSON for lists and objects.
 */
const EDITS: Record<string, Edit> = {
  title: {
    name: '自动化名称',
    change: (plan, value) => Object.assign(plan, { title: readTitle(value) }),
    read: ({ title }) => title,
  },
  checkItem: {
    name: '检查项',
    change(plan, value) {
      // The present items go along, so that those which stay keep their ids.
      plan.checkItems = readItems(JSON.parse(value), plan.checkItems)
      const ids = plan.checkItems.map(({ id }) => id)
      // Results may only name items that the plan still has: if c is removed, a result with a and
      // c keeps a.
      for (const result of plan.results) result.itemIds = result.itemIds.filter((id) => ids.includes(id))
    },
    read: ({ checkItemList }) => checkItemList.map(({ name }) => name).join('、'),
  },
  cycleType: {
    name: '巡检周期',
    change(plan, value) {
      // `readDays` takes the days apart from the rest.
      const { cycleDay, ...given } = JSON.parse(value)
      Object.assign(plan.schedule, readDays(given, cycleDay))
      again(plan)
    },
    read: ({ cycleTimeInfo }) => cycleTimeInfo.cycleTypeStr,
  },
  cycleTime: {
    name: '巡检时间点',
    change(plan, value) {
      plan.schedule.times = readTimes(JSON.parse(value))
      again(plan)
    },
    read: ({ cycleTimeInfo }) => cycleTimeInfo.cycleTimeStr,
  },
  equipment: {
    name: '巡检设备',
    // `planDetail` shows a plan without a device as `NOTHING`, so that value may come back and
    // means none, just as an empty one does.
    change: (plan, value, { world }) =>
      Object.assign(plan, {
        equipmentId: value && value !== NOTHING ? find(equipment(world), value, '该设备不存在或已被删除').id : '',
      }),
    read: (plan) => plan.equipment,
  },
  place: {
    name: '巡检地点',
    change: (plan, value, { world }) => {
      const ids: string[] = JSON.parse(value)
      // The whole list is looked up before it is assigned: one unknown place stops the edit and
      // the old places stay.
      plan.placeIds = ids.map((id) => find(places(world), id, '该地点不存在或已被删除').id)
    },
    read: ({ placeList }) => placeList.map(({ name }) => name).join('、'),
  },
  sendTime: {
    name: '发送时间',
    change: (plan, value) => Object.assign(plan, { lead: readMinutes(value, '提前时间') }),
    read: ({ cycleTimeInfo }) => cycleTimeInfo.sendTimeStr,
  },
  duration: {
    name: '执行时长',
    change: (plan, value) => Object.assign(plan, { duration: readMinutes(value, '执行时长') }),
    read: ({ cycleTimeInfo }) => cycleTimeInfo.durationStr,
  },
  executor: person('巡检人', 'executorId', 'executor'),
  superintendent: person('责任人', 'superintendentId', 'superintendent'),
  auditor: {
    name: '审核人',
    // An empty value takes the auditor out and skips the check for a person.
    change: (plan, value, call) => Object.assign(plan, { auditorId: value && personAtWork(call, value, '审核人') }),
    read: ({ auditor }) => auditor?.name,
  },
  ccUser: {
    name: '参与人',
    change: (plan, value, { world }) => {
      plan.ccIds = peopleOf(world, JSON.parse(value)).map(({ id }) => id)
    },
    read: ({ ccUserList }) => ccUserList.map(({ name }) => name).join('、'),
  },
  resultSettings: {
    name: '结果设置',
    // Only the levels that are sent change; the others keep their settings.
    change(plan, value) {
      const given: ResultSetting[] = JSON.parse(value)
      for (const { level, mustCreatorAudit, checkItemList } of given) {
        const result = plan.results.find((one) => one.level === Number(level)) ?? stop('设备状态不存在')
        const ids = (checkItemList ?? []).map(({ id }) => id)
        result.mustAudit = isYes(mustCreatorAudit)
        // Goes through the plan's items, not the ids sent, so unknown ids drop out and the plan's
        // order holds: c, x, a becomes a, c.
        result.itemIds = plan.checkItems.filter(({ id }) => ids.includes(id)).map(({ id }) => id)
      }
    },
  },
  scoreSettings: {
    name: '贡献设置',
    change(plan, value) {
      const given: ScoreSetting = JSON.parse(value)
      // An id means a change, no id a new setting. One that was deleted meanwhile stops here, or
      // it would be added again.
      const known = given.id ? find(plan.scores, given.id, '该贡献设置已被删除') : undefined
      const score = readScore(given, plan)
      if (known) Object.assign(known, score)
      else plan.scores.push(score)
    },
  },
  scoreSettingsDelete: {
    name: '贡献设置',
    // The value is the bare id here, not JSON.
    change: (plan, value) => remove(plan.scores, find(plan.scores, value, '该贡献设置已被删除')),
  },
  attachs: {
    name: '附件',
    // Files are kept under the plan's own id, and each edit adds one.
    change: ({ id }, value, { world }) => attach(world, id, [JSON.parse(value).id]),
  },
}

/**
 * Gives the plan only to those who may edit it; both a missing plan and a missing right stop the
 * call.
 */
export function planToEdit(id: unknown, { world, me }: Call) {
  const plan = find(plans(world), id, '该巡检计划不存在或已被删除')
  return mayEdit(plan, world, me) ? plan : stop('您没有编辑该巡检计划的权限')
}
/**
 * Since `change` works on the plan itself, the people and the old wording have to be taken before
 * it, and the new wording after it.
 */
export function editPlan({ id, type, value }: Record<'id' | 'type' | 'value', string>, call: Call) {
  const plan = planToEdit(id, call)
  const edit = EDITS[type]
  if (!edit) return refuse('不支持的修改')
  const people = involved(plan)
  const before = edit.read?.(planDetail(call, plan), call)
  edit.change(plan, value ?? '', call)
  const now = edit.read?.(planDetail(call, plan), call)
  // A field that reads as nothing now is passed as empty text; `undefined` is left for the fields
  // that have no `read`, such as attachments.
  note(call, id, edited(edit.name, before, edit.read ? (now ?? '') : undefined))
  // Only who was not in `people` is new and gets the invitation.
  invite(call, plan, people)
  return ok(null, '修改成功')
}
