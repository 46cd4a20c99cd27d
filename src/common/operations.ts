// The buttons that the service grants with a record. For each kind of record a table says what they do, by their names.
import { shallowReactive } from 'vue'
import type { OperateButton } from '@/api/task'
import { cover, showActionSheet, showModal, toast } from '@/platform/dialogs'
import { emit } from '@/platform/events'
import type { QueryInput } from '@/platform/pages/address'
import type { PagePath } from '@/platform/pages/options'
import { openPage, type Page, topPage } from '@/platform/pages/stack'
import { type Envelope, outcomeOf, request } from '@/service/request'
import type { Question, Typed } from './fields'
import { buttonIconClass } from './iconClass'
import { openReasonForm, type ReasonRequest } from './reasonForm'
import { wait } from './submit'

declare module '@/platform/events' {
  interface AppEvents {
    /** The user has deleted the record, or handed it over. Pages that show it close without a message. */
    recordGone: { id: string }
  }
}

interface Common {
  /** The user must agree to this question first. */
  question?: string
  /** The question's title. */
  title?: string
  /** The button moves the record on, and is the widest one. */
  isStep?: true
  /** `text`, `icon` and `color` replace those that the service sends. */
  text?: string
  icon?: string
  color?: string
}
interface Call {
  /** The address that takes the record's id, or a function that makes the call. */
  post: string | ((text: string) => Promise<Envelope>)
  /** Asks the user for a text, which `post` then gets. */
  asks?: Typed
  /** Shown over the page until the answer has come. */
  doing?: string
  /** Shown if the service refuses the call without a message. */
  failed?: string
  /** Afterwards the record is gone, or no longer this user's: its page closes. */
  closes?: true
}
/** What a button does. */
export type Operation = Common &
  (
    | Call
    /** Opens a page with the record's id, or with `query`. The page starts from what is `given`. */
    | { page: PagePath; query?: QueryInput; given?: unknown }
    /** Opens the form that asks for a reason and carries out the action. */
    | { reason: Omit<ReasonRequest, 'businessId'> }
    | { run: (after: After) => unknown }
  )

/** The operations, by the service's names for their buttons. Buttons without an operation are left out. */
export type Operations<T> = Record<string, Operation | ((record: T, given: OperateButton) => Operation | undefined)>

/** What the page provides for its operations. */
export interface After {
  /**
   * Called after each call, with `refused` also after a lost answer. The page then loads the record again, as a
   * colleague may have been quicker, or closes if the record is `gone`.
   */
  done?: (gone: boolean, refused?: boolean) => unknown
  /** Shows a question whose answer the user types, in `<field-editor>`. */
  ask?: (question: Question) => unknown
}

export interface OperationButton {
  name: string
  text: string
  /** The icon's CSS classes; may be empty. */
  icon: string
  style: { backgroundColor?: string }
  isStep?: true
  /** An operation on the record is still under way. */
  waits?: boolean
  func: () => unknown
}

export interface Operated {
  id: string
  operateBtns?: OperateButton[] | null
  /** Some areas of the service send the buttons under this name. */
  btnList?: OperateButton[] | null
  clientBtnList?: OperateButton[] | null
}

/** The ids of records with an operation under way. Their buttons do nothing until the record has loaded again. */
const busy = shallowReactive(new Map<string, Page | undefined>())
/** Until the answer has come, `busy` holds the page of the call. A user who has left that page needn't wait any longer. */
const isBusy = (id: string) => busy.has(id) && !busy.get(id)?.closed
/** On a broken connection, a load may take minutes. The buttons don't wait any longer than this. */
const LONGEST = 10_000

/** Makes the call and tells the user how it has ended. Resolves to whether it has been carried out. */
async function send(id: string, call: Call, { done }: After, text = '') {
  const { post, doing, failed = '操作失败', closes } = call
  busy.set(id, topPage())
  try {
    const asked = typeof post === 'string' ? request(post, { data: { id } }) : post(text)
    const answer = await outcomeOf(cover(asked, doing))
    busy.set(id, undefined)
    const { statusCode, msg, isUnheard } = answer
    const accepted = statusCode === 100
    toast(msg || (accepted ? '操作成功' : failed))
    if (accepted && closes) emit('recordGone', { id })
    if (statusCode >= 100 || isUnheard) await Promise.race([done?.(accepted && !!closes, !accepted), wait(LONGEST)])
    return accepted
  } finally {
    busy.delete(id)
  }
}

/** `clientBtnList` holds the buttons for this app. The other lists may also hold those for other clients. */
const grantsOf = (record: Operated) => record.clientBtnList ?? record.operateBtns ?? record.btnList ?? []

/** Carries out the operation of a button for the record `id`. */
export async function operate(id: string, operation: Operation, after: After = {}) {
  const { title = '提示', question } = operation
  if (isBusy(id) || (question !== undefined && !(await showModal({ title, content: question })))) return
  if ('page' in operation) await openPage(operation.page, operation.query ?? { id }, operation.given)
  else if ('reason' in operation) await openReasonForm({ ...operation.reason, businessId: id })
  else if ('run' in operation) await operation.run(after)
  else {
    const save = (text?: string) => send(id, operation, after, text)
    if (operation.asks) after.ask?.({ kind: 'text', title, ...operation.asks, save })
    else await save()
  }
}

/** The record's buttons in the order of the service. Those without an operation or a text are left out. */
export const buttonsOf = <T extends Operated>(record: T, operations: Operations<T>, after?: After): OperationButton[] =>
  grantsOf(record).flatMap((granted) => {
    const { name } = granted
    const entry = operations[name]
    const operation = typeof entry === 'function' ? entry(record, granted) : entry
    if (!operation) return []
    const { text = granted.title, icon = granted.icon, color = granted.color, isStep } = operation
    if (!text) return []
    const func = () => operate(record.id, operation, after)
    return {
      name,
      text,
      icon: buttonIconClass(icon),
      style: { backgroundColor: color },
      isStep,
      waits: isBusy(record.id) || undefined,
      func,
    }
  })

/** Offers the buttons in an action sheet, for rows that have no room for them. */
export async function offer(buttons: OperationButton[]) {
  await buttons[await showActionSheet(buttons.map(({ text }) => text))]?.func()
}
