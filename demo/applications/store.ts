/*
 * Turns stored applications into what lists, messages and the detail page show. The stored list
 * starts as a sorted copy of the samples. A short row is built first, and the full detail spreads
 * that row and adds to it. A ledger entry with no application behind it is first dressed as one in
 * force, so the same code can show it. Names and buttons depend on who is looking, so the asker is
 * passed all the way down.
 */
import type { Application as Shown } from '../../src/api/scoreApply'
import { type Call, find } from '../answer'
import { plain } from '../changes'
import type { Person } from '../company'
import { attachmentsOf } from '../files'
import { peopleOf, personOf } from '../people'
import { type Points, pointsOf } from '../points'
import { standards } from '../standards'
import { textOf } from '../time'
import { records, type World } from '../world'
import { originsOf } from './origins'
import { type Application, sampleApplications, UNKNOWN } from './samples'
import { buttonsFor, STATES } from './steps'

/** Latest first. */
export const applications = records('applications', () =>
  structuredClone(sampleApplications).sort((one, other) => other.time - one.time),
)

const NIL = '00000000-0000-0000-0000-000000000000'

/** Who is named to others: nobody who has applied anonymously. */
export const speakerOf = ({ isAnonymous, applicantId }: Application, me: Person) =>
  isAnonymous && applicantId === me.id ? '同事' : me.name

/**
 * Undefined where no standard has this id. Callers need a fallback of their own: actionOf takes
 * the first line of the detail, detailOf a fixed category.
 */
export const standardOf = (world: World, { standardId }: Application) =>
  standards(world).find(({ id }) => id === standardId)
/** What the points are for, in a line. */
export const actionOf = (world: World, one: Application) =>
  standardOf(world, one)?.active ?? one.detail.split('\n')[0] ?? ''

/** How lists and messages show an application. */
export function rowOf(one: Application, { world, me }: Pick<Call, 'world' | 'me'>) {
  // An anonymous applicant stays hidden from everybody but himself. Undefined here makes the name
  // below '匿名' and the picture empty.
  const applicant = one.isAnonymous && one.applicantId !== me.id ? undefined : personOf(world, one.applicantId)
  const user = personOf(world, one.userId)
  return {
    id: one.id,
    action: actionOf(world, one),
    apiKeyName: one.apiKeyName,
    score: one.score,
    isAnonymous: one.isAnonymous,
    applyTrueName: applicant?.name ?? (one.isAnonymous ? '匿名' : ''),
    applyHeadImg: applicant?.headImg ?? '',
    trueName: user?.name ?? '',
    userHeadImg: user?.headImg ?? '',
    status: one.status,
    statusStr: STATES[one.status] ?? '',
    addTime: textOf(one.time),
    operateBtns: buttonsFor(one, me),
  }
}

/**
 * The row is spread first, so that the `action` after it replaces the row's text with the one
 * passed through `plain`. The examiner is named only once there is a decision, though his id is
 * sent before that. Attachments come as two groups: the application's own files, then those kept
 * under its id with '-reasons' added.
 */
export function detailOf(one: Application, call: Call): Shown {
  const { world, me } = call
  const standard = standardOf(world, one)
  const examiner = one.decidedAt ? personOf(world, one.examinerId) : undefined
  const filesOf = (id: string) => ({ attachments: attachmentsOf(world, id, me) })
  return {
    ...rowOf(one, call),
    action: plain(actionOf(world, one)),
    serialNum: one.serialNum,
    userId: one.userId,
    noPassReason: plain(one.tip),
    forceReason: plain(one.force),
    examerId: one.examinerId,
    examTrueName: examiner?.name ?? '',
    examTime: one.decidedAt ? textOf(one.decidedAt) : '0001-01-01',
    standardItemId: one.standardId || NIL,
    standardCategory: standard?.typeNameStr ?? '自定义申请',
    standardAttach: standard ? attachmentsOf(world, standard.id, me).filter(({ isImage }) => isImage) : [],
    detail: one.detail,
    attachments: [filesOf(one.filesId || one.id), filesOf(`${one.id}-reasons`)],
    notifyUser: peopleOf(world, one.notifiedIds),
  }
}

/** Points that no application has asked for, such as those of a judged task, read like one that is in force. */
function settled({ id, userId, time, score, reason, standard, recordId, byId = '' }: Points, world: World) {
  // May be undefined. shownBy spreads it, and spreading undefined adds no fields.
  const origin = originsOf(world).get(recordId)
  // UNKNOWN fills whatever isn't set here. The serial number keeps only the digits of the id, so
  // 'p-42' would become GX-000042. No step in STEPS starts from status 2, so such an application
  // gets no buttons.
  const given: Application = {
    ...UNKNOWN,
    id,
    serialNum: `GX-${id.replace(/\D+/g, '').padStart(6, '0')}`,
    userId,
    applicantId: byId,
    examinerId: '',
    standardId: standard?.id ?? '',
    score,
    status: 2,
    time,
    detail: standard ? '' : reason,
  }
  return { given, origin }
}

/** The application with this id, or the one behind this entry of the ledger. */
export function shownBy(id: string, call: Call): Shown {
  const { world } = call
  const entry = pointsOf(world).find((one) => one.id === id && one.kind === 'behaviour')
  // Without an entry the second comparison is against undefined, which no application's id equals.
  const known = applications(world).find((one) => one.id === id || one.id === entry?.recordId)
  if (known || !entry) return detailOf(known ?? find(applications(world), id, '该申请不存在或已被删除'), call)
  const { given, origin } = settled(entry, world)
  return { ...detailOf(given, call), ...origin }
}
