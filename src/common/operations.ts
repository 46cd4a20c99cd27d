// The buttons that the service grants with a record. For each kind of record a table says what they do, by their names.
import { shallowReactive } from 'vue'
import type { OperateButton } from '@/api/task'
import { cover, showActionSheet, showModal, toast } from '@/platform/dialogs'
import { emit } from '@/platform/events'
import type { QueryInput } from '@/platform/pages/address'
import type { PagePath } from '@/platform/pages/options'
import { openPage } from '@/platform/pages/stack'
import { type Envelope, outcomeOf, request } from '@/service/request'
import type { Question, Typed } from './fields'
import { buttonIconClass } from './iconClass'
import { openReasonForm, type ReasonRequest } from './reasonForm'
import { sendOnce } from './submit'

declare module '@/platform/events' {
  interface AppEvents {
    /** The user has deleted it, or given it out of his hands: whatever page shows it closes without a word. */
    recordGone: { id: string }
  }
}

interface Common {
  /** Asked first. */
  question?: string
  /** The question's title. */
  title?: string
  /** This user moves the record on with it: the widest button. */
  isStep?: true
  /** Where the button doesn't look as the service has it. */
  text?: string
  icon?: string
  color?: string
}
interface Call {
  /** Takes the record's id at this address, or makes the call. What is approved goes through `asRead`. */
  post: string | ((text: string) => Promise<Envelope>)
  /** Asks for the text that the call takes. */
  asks?: Typed
  /** What covers the page meanwhile. */
  doing?: string
  /** What the user is told of a refusal without words. */
  failed?: string
  /** Something new each time, such as a copy: after a lost answer the user is asked before there are two. */
  makes?: true
  /** Then leads to where it would be, for a user who looks first. */
  look?: () => unknown
  /** Once it is done, the record is gone, or out of this user's hands: its page closes. */
  closes?: true
}
/** What a button does. */
export type Operation = Common &
  (
    | Call
    /** Opens a page with the record's id, or with `query`, and with what it is to start from. */
    | { page: PagePath; query?: QueryInput; given?: unknown }
    /** Opens the form that asks for a reason, and carries the action out. */
    | { reason: Omit<ReasonRequest, 'businessId'> }
    | { run: (after: After) => unknown }
  )

/** By the names of the service. Those that aren't in the table, or give nothing for this record, are left out. */
export type Operations<T> = Record<string, Operation | ((record: T, given: OperateButton) => Operation | undefined)>

/** What the page does for its buttons. */
export interface After {
  /**
   * Hears of each answer, and whether the record is gone. After a refusal, too, what is shown must load again: somebody
   * was quicker. So it must where the answer was lost.
   */
  done?: (gone: boolean, refused?: boolean) => unknown
  /** Shows a question that wants an answer in words: `<field-editor>` does. */
  ask?: (question: Question) => unknown
}

export interface OperationButton {
  name: string
  text: string
  /** A class, or nothing. */
  icon: string
  style: { backgroundColor?: string }
  isStep?: true
  /** Something is still being done with the record. */
  waits?: boolean
  func: () => unknown
}

export interface Operated {
  id: string
  operateBtns?: OperateButton[] | null
  /** The same, as some areas of the service call them. */
  btnList?: OperateButton[] | null
  clientBtnList?: OperateButton[] | null
}

/** Records with which something is being done. Their buttons wait until what is shown has loaded again. */
const busy = shallowReactive(new Set<string>())

/** Makes the call, tells the user what came of it, and promises whether there is nothing left to do. */
async function send(id: string, name: string, call: Call, { done }: After, text = '') {
  const { post, doing, failed = '操作失败', makes, look, closes } = call
  const ask = () => cover(typeof post === 'string' ? request(post, { data: { id } }) : post(text), doing)
  busy.add(id)
  try {
    const answer = await (makes ? sendOnce({ makes: `${name} ${id} ${text}`, look }, ask) : outcomeOf(ask()))
    if (typeof answer === 'string') return answer === 'done'
    const { statusCode, msg, isUnheard } = answer
    const accepted = statusCode === 100
    toast(msg || (accepted ? '操作成功' : failed))
    if (accepted && closes) emit('recordGone', { id })
    if (statusCode >= 100 || isUnheard) await done?.(accepted && !!closes, !accepted)
    return accepted
  } finally {
    busy.delete(id)
  }
}

/** What is meant for the app counts, whatever stands beside it for others. */
const grantsOf = (record: Operated) => record.clientBtnList ?? record.operateBtns ?? record.btnList ?? []

/** Does for a record what its button stands for. */
export async function operate(id: string, operation: Operation, after: After = {}, name = '') {
  const { title = '提示', question } = operation
  if (busy.has(id) || (question !== undefined && !(await showModal({ title, content: question })))) return
  if ('page' in operation) await openPage(operation.page, operation.query ?? { id }, operation.given)
  else if ('reason' in operation) await openReasonForm({ ...operation.reason, businessId: id })
  else if ('run' in operation) await operation.run(after)
  else {
    const save = (text?: string) => send(id, name, operation, after, text)
    if (operation.asks) after.ask?.({ kind: 'text', title, ...operation.asks, save })
    else await save()
  }
}

/** The record's buttons that have a text to show, in the order of the service, ready to be pressed. */
export const buttonsOf = <T extends Operated>(record: T, operations: Operations<T>, after?: After): OperationButton[] =>
  grantsOf(record).flatMap((granted) => {
    const { name } = granted
    const entry = operations[name]
    const operation = typeof entry === 'function' ? entry(record, granted) : entry
    if (!operation) return []
    const { text = granted.title, icon = granted.icon, color = granted.color, isStep } = operation
    if (!text) return []
    const func = () => operate(record.id, operation, after, name)
    return {
      name,
      text,
      icon: buttonIconClass(icon),
      style: { backgroundColor: color },
      isStep,
      waits: busy.has(record.id) || undefined,
      func,
    }
  })

/** Offers the buttons from the bottom, for rows without room for them. */
export async function offer(buttons: OperationButton[]) {
  await buttons[await showActionSheet(buttons.map(({ text }) => text))]?.func()
}
