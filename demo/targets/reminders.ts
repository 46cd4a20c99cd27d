// On the days that a target sets, the people named for them are reminded to look back at it and to report.
import type { SubmitCycle } from '../../src/api/target'
import { plain } from '../changes'
import { notify } from '../messages'
import { nextRun } from '../recurrence'
import { dayOf, momentOf } from '../time'
import { kept, type World } from '../world'
import { targets } from './store'
import { isWithin } from './views'

const KINDS = [
  ['reviewSettings', 'reviewerIds', '今天需要提交复盘'],
  ['reportSettings', 'reporterIds', '今天需要更新进度'],
] as const

function isDue({ cycleType, cycleData }: SubmitCycle, day: string) {
  const rule = { cycleType, days: cycleData.split('|'), startDate: day, endDate: day }
  return nextRun({ ...rule, times: [[0, 0]] }, momentOf(`${day} 00:00`) - 1) !== undefined
}

/** Who was reminded of what, and on which day. */
const reminded = kept('targetReminders', () => new Set<string>())
export function remindOfTargets(world: World) {
  const today = dayOf(Date.now())
  for (const target of targets(world))
    for (const [settings, people, text] of KINDS) {
      const cycle = target[settings]
      const waiting = target[people].filter((id) => !reminded(world).has(`${today} ${target.id} ${settings} ${id}`))
      if (!cycle || !waiting.length || !isWithin(world, target, today, today) || !isDue(cycle, today)) continue
      for (const id of waiting) reminded(world).add(`${today} ${target.id} ${settings} ${id}`)
      notify(world, waiting, { about: 'target', id: target.id, text: `目标「${plain(target.name)}」${text}` })
    }
}
