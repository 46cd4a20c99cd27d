// What the forms behind a task's buttons ask and send. Reasons are given as they were typed.
import { type RequestOptions, request } from '@/service/request'
import type { CustomFieldGroup, CustomFieldValues } from './customField'
import type { ListedFile } from './res'
import type { KeyResult } from './target'

interface ById {
  id: string
}
export interface ReasonBody extends ById {
  reason: string
  /** The addresses of the attachments. */
  attachs: string[]
}
interface Editing {
  /** The user changes a request of his or her own that is still open. */
  isEdit: boolean
}
interface Timed {
  /** YYYY-MM-DD HH:mm */
  closingTime: string
}

/** What a form starts with. */
export interface ReasonStart {
  reason?: string | null
  attachs?: ListedFile[] | null
}
/** Why something is paused or changed. */
export interface ReasonType {
  text: string
  isMustInput: boolean
}

const post =
  <Sent extends object, Data = null>(path: string, options?: Pick<RequestOptions<Data>, 'empty' | 'mayBeNone'>) =>
  (data: Sent, loadingText?: string) =>
    request<Data>(`/task/taskInfo/${path}`, { data, ...options }, loadingText)
/** For a form that also begins empty. */
const START = { empty: {}, mayBeNone: true }

/** The service wants reasons URI-encoded. */
const postReason =
  <Sent extends { reason?: string }>(path: string) =>
  ({ reason, ...data }: Sent, loadingText?: string) =>
    request(`/task/taskInfo/${path}`, { data: { ...data, reason: reason && encodeURIComponent(reason) } }, loadingText)

export const refuseInit = post<ById & Editing, ReasonStart>('refuseInit', START)
export const refuse = postReason<ReasonBody & Editing>('refuse')
export const rebutInit = post<ById & Editing, ReasonStart>('rebutInit', START)
export const rebut = postReason<ReasonBody & Editing>('rebut')
export const pass = postReason<ReasonBody>('pass')
export const checkerNoPass = postReason<ReasonBody>('checkerNoPass')

export const relay = post<ById & { executorId: string }>('relay')
export const relayRefuse = postReason<ReasonBody>('relayRefuse')
export const relayExamNoPass = postReason<ReasonBody>('relayExamNoPass')

export const startTask = post<ById>('start')
export const recoveryExecute = post<ById>('recoveryExecute')
export const taskPauseInit = post<ById, { reasonList: ReasonType[] }>('pauseInit', {
  empty: { reasonList: [] },
  mayBeNone: true,
})
export const taskPause = postReason<ReasonBody & { reasonType: string }>('pause')
export const taskUrgeSubmit = postReason<ById & { reason: string; needReceipt: boolean }>('urge')

export const hangInit = post<ById & Editing, ReasonStart>('hangInit', START)
export const hang = postReason<ReasonBody & Editing>('hang')
export const noPassHang = postReason<ReasonBody>('noPassHang')
export const firingApplyInit = post<ById & Editing, ReasonStart>('firingApplyInit', START)
export const firingApply = postReason<ReasonBody & Editing>('firingApply')
export const firingApplyNoPass = postReason<ReasonBody & Editing>('firingApplyNoPass')

/** `isNeedApply`: the executor must agree. */
export const cancelTaskInit = post<ById & Editing, ReasonStart & { isNeedApply: boolean }>('cancelTaskInit', START)
/** Code 1001 is a success too. */
export const cancelTaskApply = postReason<ReasonBody & Editing>('cancelTaskApply')
export const noPassCancelTaskApply = postReason<ReasonBody & Partial<Editing>>('noPassCancelTaskApply')

export const complainInit = post<ById & Editing, ReasonStart>('complainInit', START)
export const complain = postReason<ReasonBody & Editing>('complain')
export const rebutToIng = postReason<ReasonBody>('rebutToIng')
export const changeToIngInit = post<ById & Editing, ReasonStart & Timed>('changeToIngInit', START)
export const changeToIng = postReason<ReasonBody & Editing & Timed>('changeToIng')
export const cancelToIng = postReason<ReasonBody>('cancelToIng')
export const mustToDoInit = post<ById, Timed>('mustToDoInit', START)
export const mustToDo = postReason<ReasonBody & Timed>('mustToDo')
export const repeat = postReason<ReasonBody & Timed>('repeat')

/** A choice of the traffic light. */
export interface IndicatorChoice {
  value: number
  name: string
  color: string
  description?: string
}
/** What the executor may ask to change, by its code in common/task/codes. */
export const executorEditInit = post<
  ById & Partial<Editing> & { type: number },
  {
    score?: number
    closeTime?: string
    scoreReasonList?: ReasonType[] | null
    closeTimeReasonList?: ReasonType[] | null
    /** A reason type must be chosen. */
    hasReasonModule?: boolean
    lastModified?: { contents: string; reason: string; reasonType: string } | null
    confidenceIndicatorList?: IndicatorChoice[] | null
  }
>('executorEditInit', START)
export const exeSingleEdit = postReason<
  ById & {
    type: number
    contents: string | number
    checkItemId?: string
    reason?: string
    reasonType?: string
    attachs?: string[]
  }
>('exeSingleEdit')
export const exeCancelSingleEdit = post<ById>('exeCancelSingleEdit')
export const exeEditNoPass = postReason<ReasonBody>('exeEditNoPass')

export const exeCompleteInit = post<
  ById,
  {
    resultCustomItemList?: CustomFieldGroup[] | null
    needReasonOrAttachment?: boolean
    /** Otherwise the executor judges at once. */
    isNeedJudge?: boolean
  }
>('CompleteInit', START)
export const complete = postReason<ReasonBody & { customItem: CustomFieldValues }>('complete')

export interface JudgeLevel {
  id: string
  name: string
  /** What the task's points are multiplied by. */
  value: number
  commentMust: boolean
  requirement?: string | null
}
export type JudgedKeyResult = KeyResult & { completeNum: number; unit: string }
export const judgeInit = post<
  ById,
  {
    score: number
    enableEditJudgeScore?: boolean
    judgeRate?: JudgeLevel[] | null
    resultCustomItemList?: CustomFieldGroup[] | null
    target?: { id: string; name: string; keyResultList?: JudgedKeyResult[] | null } | null
  }
>('judgeInit', { empty: {} })
export const judge = postReason<
  ReasonBody & {
    score: number | string
    judgeId: string
    customItem: CustomFieldValues
    standardList?: { id: string; score: number | string }[]
    relationStandardCCIds?: string[]
    keyResultCompleteNumList?: { id: string; value: number | string }[]
  }
>('auditComplete')

/** A check item that failed the review, and why. */
export interface FailedCheckItem {
  id: string
  name?: string
  reason: string
  attachs?: ListedFile[] | null
}
/** Status 13: the executor has appealed, and it is the appeal that can be rejected. */
export const overruleInit = post<
  ById,
  {
    status: number
    checkItemList?: { id: string; name: string }[] | null
    overruleInfo?: (ReasonStart & { checkItems?: FailedCheckItem[] | null }) | null
  }
>('overruleInit', { empty: {} })
/** Its reasons go as they were typed. */
export const overrule = post<ReasonBody & { checkItems: ReasonBody[] }>('overrule')
export const rejectComplain = post<ById>('rejectComplain')
export const confirmOverruleInit = post<ById, ReasonStart & { checkItems?: FailedCheckItem[] | null }>(
  'confirmOverruleInit',
  START,
)
export const confirmOverrule = post<ById>('confirmOverrule')
