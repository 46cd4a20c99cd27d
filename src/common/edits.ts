// The usual ways to edit a field, for the tables of any record. `type` is the service's number for the field.
import type { Person } from '@/api/member'
import { toast } from '@/platform/dialogs'
import { askDepartments, askMembers, type MemberPick } from './ask'
import type { Change, Choice, Edit, Typed } from './fields'
import { normalizeTaskClosingTime } from './task/format'

type Key<T> = keyof T & string
const shown = <T>(key: Key<T>, value: unknown) => ({ [key]: value }) as Partial<T>

/** Tells the user why his answer isn't accepted. The question stays open, as `refused` resolves to false. */
export const refused = async (why: string) => {
  toast(why)
  return false
}
const isSame = (one: unknown, other: unknown) => String(one ?? '') === String(other ?? '')

interface Wording extends Typed {
  title: string
  /** Shown if the user has changed nothing. Without this text, the answer is sent all the same. */
  same?: string
}
const editTyped =
  (kind: 'text' | 'number') =>
  <T>(type: number, key: Key<T>, { same, ...asked }: Wording): Edit<T> =>
  (record, { ask, save }) => {
    const value = String(record[key] ?? '')
    let isTried = false
    ask({
      kind,
      value,
      ...asked,
      save: async (content) => {
        if (same && content === value && !isTried) return refused(same)
        isTried = true // if the answer is lost, the old text must go out to undo the new one
        return save({ type, content, shows: shown(key, kind === 'number' ? Number(content) : content) })
      },
    })
  }
export const editText = editTyped('text')
export const editNumber = editTyped('number')

export const editTitle = <T extends { title: string }>(type: number): Edit<T> =>
  editText<T>(type, 'title', {
    title: '修改任务标题',
    same: '您输入的标题与原标题一致！',
    required: '您没有输入标题！',
    maxlength: 200,
  })

/** `also` gives other fields of the record that change with the code, such as its name. */
export const editChoice =
  <T>(
    type: number,
    key: Key<T>,
    title: string,
    choicesOf: (record: T) => Choice[],
    also: (choice: Choice) => NoInfer<Partial<T>> = () => ({}),
  ): Edit<T> =>
  (record, { ask, save }) => {
    const choices = choicesOf(record)
    ask({
      kind: 'choice',
      title,
      value: record[key] as Choice['value'],
      choices,
      save: (content) => {
        const choice = choices.find(({ value }) => isSame(value, content))
        return save({ type, content, shows: choice && { ...shown<T>(key, choice.value), ...also(choice) } })
      },
    })
  }

export const editSwitch =
  <T>(type: number, key: Key<T>): Edit<T> =>
  (record, { save }) =>
    save({ type, content: String(!record[key]), shows: shown(key, !record[key]) })

/** The call turns the value round, whatever it is: it would undo what a colleague has done already. */
export const editTurn =
  <T>(type: number, key: Key<T>): Edit<T> =>
  async (record, { save, latest }) => {
    const now = latest ? await latest() : record
    if (now && !now[key] === !record[key]) await save({ type, shows: shown(key, !record[key]) })
  }

export const editTime =
  <T>(type: number, key: Key<T>, same = '您选择的时间与原时间一致！'): Edit<T> =>
  (record, { ask, save }) => {
    const value = normalizeTaskClosingTime(record[key] as string | null)
    ask({
      kind: 'date',
      value,
      save: async (time) => (time === value ? refused(same) : save({ type, content: time, shows: shown(key, time) })),
    })
  }

export const editPriority =
  <T extends { priority?: number }>(type: number): Edit<T> =>
  ({ priority }, { ask, save }) =>
    ask({
      kind: 'priority',
      value: priority,
      save: async (content) => {
        if (isSame(content, priority)) return refused('您选择的优先级与原优先级一致！')
        return save({ type, content, shows: { priority: Number(content) } as Partial<T> })
      },
    })

const pickOf = ({ id, name, headImg }: Person): MemberPick => ({ id, name, img: headImg })
const personOf = ({ id, name, img }: MemberPick): Person => ({ id, name, headImg: img })

type Chosen<T, Item> = (chosen: Item[], record: T) => Change<T> | undefined | Promise<Change<T> | undefined>

export const editPeople =
  <T>(
    given: (record: T) => Person[],
    change: Chosen<T, Person>,
    options: (record: T) => Partial<Parameters<typeof askMembers>[0]> = () => ({}),
  ): Edit<T> =>
  async (record, { save }) => {
    const people = await askMembers({ chosen: given(record).map(pickOf), multiple: false, ...options(record) })
    const wanted = people && (await change(people.map(personOf), record))
    if (wanted) await save(wanted)
  }

interface Department {
  id: string
  name: string
}
export const editDepartments =
  <T>(
    given: (record: T) => Department[],
    change: Chosen<T, Department>,
    options: Partial<Parameters<typeof askDepartments>[0]> = {},
  ): Edit<T> =>
  async (record, { save }) => {
    const departments = await askDepartments({ chosen: given(record), multiple: true, ...options })
    const wanted = departments && (await change(departments, record))
    if (wanted) await save(wanted)
  }
