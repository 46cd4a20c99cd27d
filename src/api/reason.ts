/*
 * Turns a reason given for a record into the request that the chosen action's endpoint takes. The
 * endpoints differ in path, key names and encoding, so a table holds for each action its path and
 * its departures from the defaults. `sendReason` looks up the row, fills in the defaults and
 * builds the body from it.
 */
import { request } from '@/service/request'
import type { Attachment } from './res'

type Files = Pick<Attachment, 'id' | 'url'>[]

/**
 * Leaving a key out and setting it to null differ: destructuring puts a default in for undefined
 * alone, so null survives and switches that part of the body off.
 */
interface Action {
  path: string
  /** The key of the reason, "reason" by default; null where the service takes none. */
  reason?: 'content' | null
  /** The reason goes as it was typed; elsewhere it is URI-encoded. */
  asTyped?: true
  /** The key of the attachments, "attachs" by default; null where the action has none. */
  files?: 'attas' | 'atta' | null
  /** What the service is told of the attachments: their ids by default. */
  filesAs?: (files: Files) => unknown
  /** The action also sets the contribution. */
  score?: 'optional' | 'required'
  /**
   * Constants for the body. They are spread last, so a key that also stands earlier in the body
   * would be overwritten.
   */
  more?: Record<string, string | number>
}

const ids = (files: Files) => files.map((one) => one.id)
const urls = (files: Files) => files.map((one) => one.url)
/**
 * One string such as ["f1","f2"], for an endpoint that takes the list as JSON in a single field.
 */
const idsAsText = (files: Files) => JSON.stringify(ids(files))

/**
 * `satisfies` checks each row against Action but keeps the row names as literal keys; a
 * Record<string, Action> annotation would widen ReasonAction to any string.
 */
const table = {
  refuse: { path: '/task/taskInfo/refuse' },
  relayRefuse: { path: '/task/taskInfo/relayRefuse' },
  complete: { path: '/task/taskInfo/complete', reason: 'content' },
  applyCancel: { path: '/task/taskInfo/cancelTaskApply' },
  reject: { path: '/task/taskInfo/overrule', reason: 'content', asTyped: true, more: { checkitems: '[]' } },
  sureReject: { path: '/task/taskInfo/confirmReject', reason: null, files: null },
  applyReject: { path: '/task/taskInfo/complain' },
  unpassCancel: { path: '/task/taskInfo/noPassCancelTaskApply' },
  unpass: { path: '/task/taskInfo/rebut', reason: 'content' },
  changeToIng: { path: '/task/taskInfo/changeToIng', files: 'attas', score: 'optional', more: { closingTime: '' } },
  refuseHistory: { path: '/task/taskInfo/rebutToIng' },
  refusePlanTask: { path: '/task/planTask/noPass', reason: 'content', asTyped: true },
  relayNoPass: { path: '/task/taskInfo/relayExamNoPass' },
  overruleAutoTask: { path: '/task/autoTask/overrule', asTyped: true },
  refuseChecker: { path: '/task/taskInfo/checkerNoPass', files: null },
  exeEditNoPass: { path: '/task/taskInfo/exeEditNoPass', files: null },
  cancelToIng: { path: '/task/taskInfo/cancelToIng', reason: 'content', files: 'atta' },
  mustToDo: { path: '/task/taskInfo/mustToDo', files: null, more: { closingTime: '' } },
  hang: { path: '/task/taskInfo/hang', files: 'attas' },
  noPassHang: { path: '/task/taskInfo/noPassHang', files: 'attas' },
  taskResend: { path: '/task/taskInfo/repeat', score: 'required', more: { closingTime: '' } },

  complain: { path: '/report/appeal', filesAs: urls },
  rejectReportRefuse: { path: '/report/rejectWork' },
  editComplete: { path: '/report/editTip', reason: 'content', filesAs: idsAsText, more: { type: 5 } },

  noPassScoreApply: { path: '/score/apply/rebut' },
  complainScoreApply: { path: '/score/apply/complain' },
  forceScoreApply: { path: '/score/apply/force' },
  editScoreReject: { path: '/score/apply/editTip', asTyped: true, more: { type: 4 } },
  editScoreAppal: { path: '/score/apply/editTip', asTyped: true, more: { type: 5 } },
  scoreResend: { path: '/score/apply/repeat' },
  basicIdentityRebut: { path: '/score/score/BaseTypeAuthRebut', reason: 'content' },

  holidayRefuse: { path: '/user/nonWorking/overrule', filesAs: urls },
} satisfies Record<string, Action>

/**
 * Taken from the rows, so a new row is an allowed action at once.
 */
export type ReasonAction = keyof typeof table
/** What can be done to a record by giving a reason. */
export const actions: Record<ReasonAction, Action> = table

/**
 * An empty reason is still sent under its key. Where the reason is encoded, a broken surrogate
 * pair, such as half an emoji, makes encodeURIComponent throw before any request is made.
 */
export function sendReason(type: ReasonAction, given: { id: string; reason: string; files: Files; score: string }) {
  const { path, reason = 'reason', asTyped, files = 'attachs', filesAs = ids, score, more } = actions[type]
  // For changeToIng with reason "a b", files f1 and f2 and score "8" this gives reason "a%20b",
  // attas ["f1", "f2"], score "8" and closingTime "". Spreading null or undefined adds nothing,
  // which is how unused parts vanish. "optional" and "required" act alike here: either sends the
  // score, even an empty one.
  const data = {
    id: given.id,
    ...(reason && { [reason]: asTyped ? given.reason : encodeURIComponent(given.reason) }),
    ...(files && { [files]: filesAs(given.files) }),
    ...(score && { score: given.score }),
    ...more,
  }
  return request(path, { data })
}
