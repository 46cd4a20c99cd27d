// Single fields of a reward task.
import { area, find } from '../answer'
import { departmentOf } from '../people'
import { autoTasks, planned, saved } from '../recurring/autoTasks'
import { COMMON, type Edit, editField, HOURS, type Sent } from '../recurring/edits'
import type { Reward } from '../recurring/record'
import { rewards, savedReward } from '../recurring/rewards'
import type { Rule } from '../recurring/rule'
import { isToCome } from '../time'

/** The cycle is that of the automated task which issues the rewards: it changes there as well. */
const ofRule = (name: string, change: (content: string, sent: Sent) => Partial<Rule> | undefined): Edit<Reward> => ({
  name,
  // Both checks come before the first assignment, so a refused edit leaves the reward and its
  // source as they were. A reward without a rule gets the same refusal as a missing date.
  set(one, content, sent, call) {
    const changed = change(content, sent)
    if (!one.rule || !changed) return '请至少选择一个日期'
    Object.assign(one.rule, changed)
    // The reward keeps its new rule even when the issuing task is gone; otherwise the same fields
    // go into that task, which is then planned afresh and saved.
    const source = autoTasks(call.world).find(({ id }) => id === one.sourceId)
    if (!source) return
    Object.assign(source.rule, changed)
    saved(call, planned(source))
  },
})

const EDITS: Record<string, Edit<Reward>> = {
  ...COMMON,
  12: ofRule('循环日期', (cycle, { extra }) => {
    // The type arrives in extra, the days in the content. Type 1 needs no days and clears them;
    // with extra '2' and empty days the result is undefined, which ofRule turns into a refusal.
    const cycleType = Number(extra)
    return cycleType === 1 ? { cycleType, cycle: '' } : cycle ? { cycleType, cycle } : undefined
  }),
  14: {
    name: '执行时长',
    text: ({ duration }) => `${duration}小时`,
    set(one, hours) {
      // Written as a negation so that NaN is refused too: 'abc' fails like '0', while '1.5' is
      // stored as 1.5.
      if (!(Number(hours) > 0)) return '请输入执行时长'
      one.duration = Number(hours)
    },
  },
  16: ofRule('跳过休息日', (content) => {
    const skips = content === 'true'
    return { skipSaturdays: skips, skipSundays: skips }
  }),
  22: {
    name: '悬赏部门',
    text: ({ departmentIds }, { world }) => departmentIds.map((id) => departmentOf(world, id)?.name).join('、'),
    set(one, json) {
      // Ids may come as numbers or texts and are kept as texts: [3,"7"] becomes ['3','7'].
      const ids = (JSON.parse(json) as (string | number)[]).map(String)
      if (!ids.length) return '请选择部门'
      one.departmentIds = ids
    },
  },
  43: {
    name: '撤回时间',
    text: ({ cancelTime }) => cancelTime,
    set(one, time) {
      if (!isToCome(time)) return '撤回时间必须晚于当前时间'
      one.cancelTime = time
    },
  },
  45: {
    name: '悬赏数量',
    text: ({ peopleNumber, count }) => `最多${peopleNumber}人，每人${count}次`,
    set(one, json) {
      const { count, peopleNumber } = JSON.parse(json)
      if (!(Number(count) > 0 && Number(peopleNumber) > 0)) return '人数和次数必须大于0'
      Object.assign(one, { count: Number(count), peopleNumber: Number(peopleNumber) })
    },
  },
  47: HOURS,
}

export default area({
  '/task/rewardTask/singleEdit': (sent: Sent, call) => {
    const one = find(rewards(call.world), sent.id)
    return editField(one, EDITS, sent, call, () => savedReward(call, one))
  },
})
