/*
 * Checks how a plan draft turns into what is sent, both for a new plan as a whole and for a stored
 * one field by field. The first test fills `newDraft` and passes it through `creationOf`; the
 * second reads a stored schedule with `draftOf` and sends single fields back through `EDITS`.
 */
import { expect, test } from 'vitest'
import type { InspectionPlan, PlanSchedule } from '@/api/equipmentInspection'
import { creationOf, draftOf, EDITS, hasDays, newDraft } from './draft'

const times = [{ id: '08:30', name: '08:30' }]

// `days` is keyed by cycle type, so the weekly case carries a key 3 that must not be sent, and the
// daily one has no list under 1 and yields undefined.
test.each([
  ['daily', { cycleType: 1, days: { 2: ['1'] } }, undefined],
  ['weekly', { cycleType: 2, days: { 2: ['1', '7'], 3: ['15'] } }, ['1', '7']],
  ['yearly', { cycleType: 4, days: { 4: ['3_2', '12_1'] } }, ['[3,2]', '[12,1]']],
])('a new plan sends the days of its own cycle alone: %s', (_, given, CycleDay) => {
  const sent = creationOf({ ...newDraft(), times, ...given })
  expect(sent).toMatchObject({ sendTime: 60, cycleTime: [['08', '30']], checkItems: [{ mustSubmitContent: false }] })
  expect(sent.CycleDay).toEqual(CycleDay)
})

test('a stored schedule is edited and sent back as it was', () => {
  const cycleTimeInfo: PlanSchedule = {
    ...{ cycleType: 4, cycleDay: [[3, 15]], cycleTime: [[8, 5]], day: 1, hour: 0, minute: 30 },
    ...{ durationDay: 0, durationHour: 2, durationMinute: 15 },
  }
  const lists = { placeList: [], checkItemList: [], ccUserList: [], resultSettings: [], scoreSettings: [] }
  const plan: InspectionPlan = { id: 'plan', title: '', status: 1, cycleTimeInfo, ...lists }
  const draft = draftOf(plan)
  // 1 day and 30 minutes make 1440 + 30 = 1470, and 2 hours 15 make 135.
  const sent = (['cycleType', 'cycleTime', 'sendTime', 'duration'] as const).map((name) => EDITS[name][1](draft))
  expect(sent).toEqual(['{"cycleType":4,"cycleDay":["[3,15]"]}', '[["08","05"]]', 1470, 135])
  expect([hasDays(draft), hasDays({ ...draft, cycleType: 3 })]).toEqual([true, false])
  // `cycleDay` is undefined here, and JSON.stringify leaves such a key out.
  const daily = draftOf({ ...plan, cycleTimeInfo: { ...cycleTimeInfo, cycleType: 1, cycleDay: [] } })
  expect(EDITS.cycleType[1](daily)).toBe('{"cycleType":1}')
})
