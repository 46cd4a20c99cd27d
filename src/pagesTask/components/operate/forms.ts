import type { ListedFile } from '@/api/res'
import { getDetail } from '@/api/task'
import * as taskApi from '@/api/taskOperate'
import { ChangeRequest } from '@/common/task/codes'
import type { Envelope } from '@/service/request'

export const newDraft = () => ({
  reason: '',
  files: [] as ListedFile[],
  closingTime: '',
  reasonType: '',
  light: 0,
  needReceipt: false,
})
type Draft = ReturnType<typeof newDraft>

interface Asked {
  id: string
  /** The user changes a request of his or her own that is still open. */
  isEdit: boolean
}
/** What a form begins with, and what it lets the user choose from. */
export interface Start extends taskApi.ReasonStart {
  closingTime?: string | null
  /** Where the choice of a new deadline begins, while none is set. */
  oldClosingTime?: string | null
  reasonList?: taskApi.ReasonType[] | null
  confidenceIndicatorList?: taskApi.IndicatorChoice[] | null
}

export interface Form {
  start?: (task: Asked) => Promise<Envelope<Start>>
  send: (body: taskApi.ReasonBody, draft: Draft, isEdit: boolean) => Promise<Envelope>
  accepted?: number[]
  /** What the reason is called. */
  label?: string
  hint?: string
  /** What is asked beside the reason. */
  field?: 'closingTime' | 'reasonType' | 'light' | 'needReceipt'
  /** Which of them bears the mark of something required. */
  marked?: 'closingTime' | 'reason'
  noFiles?: true
  /** The task stays as it is. */
  changesNothing?: true
}

/** Asks others for something; they see the reason until they have answered, and the user can change it. */
const request = (
  start: (task: Asked) => Promise<Envelope<Start>>,
  send: (body: taskApi.ReasonBody & { isEdit: boolean }) => Promise<Envelope>,
): Form => ({ start, send: (body, _, isEdit) => send({ ...body, isEdit }) })

const decision = (send: (body: taskApi.ReasonBody) => Promise<Envelope>): Form => ({ send: (body) => send(body) })

/** The forms behind a task's buttons, by the names of their pages. */
const table = {
  refuse: request(taskApi.refuseInit, taskApi.refuse),
  rebut: request(taskApi.rebutInit, taskApi.rebut),
  complain: request(taskApi.complainInit, taskApi.complain),
  hang: request(taskApi.hangInit, taskApi.hang),
  hangFiringApply: request(taskApi.firingApplyInit, taskApi.firingApply),
  cancelTask: { ...request(taskApi.cancelTaskInit, taskApi.cancelTaskApply), accepted: [100, 1001] },

  pass: decision(taskApi.pass),
  toIngComplain: decision(taskApi.rebutToIng),
  noPassHang: decision(taskApi.noPassHang),
  cancelToIng: decision(taskApi.cancelToIng),
  relayRefuse: decision(taskApi.relayRefuse),
  relayNoPass: decision(taskApi.relayExamNoPass),
  checkerNoPass: decision(taskApi.checkerNoPass),
  executorEditNoPass: decision(taskApi.exeEditNoPass),
  hangFiringApplyNoPass: { send: (body, _, isEdit) => taskApi.firingApplyNoPass({ ...body, isEdit }) },
  cancelTaskNoPass: {
    send: (body, _, isEdit) => taskApi.noPassCancelTaskApply({ ...body, ...(isEdit && { isEdit }) }),
  },

  changeToIng: {
    start: taskApi.changeToIngInit,
    send: (body, { closingTime }, isEdit) => taskApi.changeToIng({ ...body, closingTime, isEdit }),
    field: 'closingTime',
    marked: 'closingTime',
  },
  mustToDo: {
    start: ({ id }) => taskApi.mustToDoInit({ id }),
    send: (body, { closingTime }) => taskApi.mustToDo({ ...body, closingTime }),
    field: 'closingTime',
    marked: 'reason',
  },
  repeat: {
    async start({ id }) {
      const answer = await getDetail({ id, mode: 1 })
      return { ...answer, data: { oldClosingTime: answer.data?.closingTime } }
    },
    send: (body, { closingTime }) => taskApi.repeat({ ...body, closingTime }),
    hint: '请输入备注(必填)',
    field: 'closingTime',
    marked: 'closingTime',
  },
  pause: {
    start: ({ id }) => taskApi.taskPauseInit({ id }),
    send: (body, { reasonType }) => taskApi.taskPause({ ...body, reasonType }),
    label: '原因',
    field: 'reasonType',
  },
  confidenceIndicator: {
    start: ({ id }) => taskApi.executorEditInit({ id, type: ChangeRequest.confidenceIndicator }),
    send: (body, { light }) =>
      taskApi.exeSingleEdit({ ...body, type: ChangeRequest.confidenceIndicator, contents: light }),
    label: '原因',
    field: 'light',
  },
  urge: {
    send: ({ id, reason }, { needReceipt }) => taskApi.taskUrgeSubmit({ id, reason, needReceipt }),
    field: 'needReceipt',
    noFiles: true,
    changesNothing: true,
  },
} satisfies Record<string, Form>

export type FormName = keyof typeof table
export const forms: Record<FormName, Form> = table

export const wantsReason = (types: taskApi.ReasonType[], chosen: string) =>
  types.some(({ text, isMustInput }) => isMustInput && text === chosen)
