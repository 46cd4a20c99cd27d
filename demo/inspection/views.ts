// What people are told of an inspection.
import type { InspectionRow, InspectionTask } from '../../src/api/equipmentInspection'
import type { Call } from '../answer'
import { attachmentsOf } from '../files'
import { peopleOf, personOf } from '../people'
import { textOf } from '../time'
import type { World } from '../world'
import { levelOf } from './levels'
import type { Inspection, Subject } from './record'
import { buttonsOf, personIn, stateOf } from './steps'
import { deletedThings, equipment, places } from './store'

/**
 * Puts together what the app shows of an inspection: a row for lists, and a detail that adds
 * files, people, check items and buttons to that same row. Names of devices and places are looked
 * up among the deleted ones too, so an inspection can still show what has since been removed. A
 * device found nowhere gives an empty text.
 */
export const deviceOf = (world: World, { equipmentId }: Subject) =>
  [...equipment(world), ...deletedThings(world)].find(({ id }) => id === equipmentId)?.name ?? ''
/**
 * The order is that of the stored lists, not of `placeIds`, and an id found nowhere drops out.
 */
export const placesOf = (world: World, { placeIds }: Subject) =>
  [...places(world), ...deletedThings(world)]
    .filter(({ id }) => placeIds.includes(id))
    .map(({ id, name }) => ({ id, name }))

export function rowOf(world: World, one: Inspection): InspectionRow {
  const { id, title, isReward, status, level, time, submittedAt } = one
  return {
    id,
    title,
    isReward,
    status,
    statusStr: stateOf(one),
    equipment: deviceOf(world, one),
    inspectionTime: textOf(time),
    submitTime: submittedAt ? textOf(submittedAt) : '',
    issueLevel: level,
    issueName: levelOf(level)?.name ?? '',
    issueColor: levelOf(level)?.color ?? '',
    executor: personOf(world, one.executorId),
    superintendent: personOf(world, one.superintendentId),
    creator: personOf(world, one.creatorId),
  }
}

/**
 * A scanned inspection is shown without step buttons.
 */
export function detailOf({ world, me }: Call, one: Inspection, isScanned = false): InspectionTask {
  const filesOf = (id = '') => (id ? attachmentsOf(world, id, me) : [])
  const { reason, report } = one
  // The reason's name makes the field names: 'cancel' gives `cancelReason` and `cancelAttachs`.
  // Without a reason, spreading `said` below adds nothing.
  const said = reason && {
    [`${reason.name}Reason`]: reason.text,
    [`${reason.name}Attachs`]: filesOf(reason.filesId),
  }
  return {
    ...rowOf(world, one),
    formScan: isScanned,
    issueReason: report?.text ?? '',
    issueAttachs: filesOf(report?.filesId),
    checkItemList: one.items.map(({ id, name, pass = false }) => ({ id, name, pass })),
    placeList: placesOf(world, one),
    endTime: textOf(one.endAt),
    taskAttachs: filesOf(one.planId),
    auditor: personOf(world, personIn(one, 'auditor')),
    ccUserList: peopleOf(world, one.ccIds),
    btnList: isScanned ? [] : buttonsOf(one, me),
    ...said,
  }
}
