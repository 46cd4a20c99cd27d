// Samples that no records stand behind, above all those of the areas to come in `later/`.
import type { CheckItemRecord } from '../src/api/checkItem'
import type { PendingWork } from '../src/api/user'
import { type Call, find, ok, refuse } from './answer'
import type { Waiting } from './area'
import { changeItems } from './checkItems'
import { idOf, type Person } from './company'
import { attach } from './files'
import type { MessageKind, Sent } from './messages'
import { otherWork } from './pending'
import { leads } from './people'
import { HOUR, lately } from './time'
import { records, type World } from './world'

type Told = [when: number, about: MessageKind, id: string, text: string, from?: string, operator?: number]
/** What the first user was told, whom the samples are about; `when` as for `lately`. */
export const sampleMessages =
  (...list: Told[]) =>
  (): Sent[] =>
    list.map(([when, about, id, text, from, operator]) => {
      return { to: [idOf('陈志远')], time: lately(when), about, id, text, from, operator }
    })

/** Only who leads a department has others' work to judge; who has no department yet has nothing to do. */
export const samplePending = (work: (world: World, me: Person) => Waiting[]) => (world: World, me: Person) =>
  world.hasSamples && me.departmentIds.length
    ? work(world, me).filter(({ isReview }) => !isReview || leads(world, me))
    : []

type Work = [hours: number, type: number, typeStr: string, from: string, remark: string, action: string, id: string]
const REVIEWS = ['审批', '验收', '评价']
/** Work in the last tab, with the hours since. */
export const sampleWork = (...list: [...Work, more?: Partial<PendingWork>][]) =>
  samplePending((world) =>
    list.map(([hours, type, typeStr, from, remark, action, operateId, more]) => {
      const work = { type, typeStr, remark, action, operateId, isReview: REVIEWS.includes(action), ...more }
      return otherWork(world, { ...work, fromId: idOf(from), time: Date.now() - hours * HOUR })
    }),
  )

/** Records that have nothing but check items, which their pages name `as`. */
export function sampleCheckItems(
  path: string,
  as: 'checkItems' | 'items',
  ...list: [id: string, title: string, names: string][]
) {
  const listed = records(path, () =>
    list.map(([id, title, names]) => {
      const items = names
        .split(' ')
        .map((name, at): CheckItemRecord => ({ id: `item-${at + 1}`, name, isFinish: false }))
      return { id, title, items }
    }),
  )
  return {
    [`${path}/detail`]: ({ id }: { id: string }, { world }: Call) => {
      const { title, items } = find(listed(world), id)
      return ok({ id, title, [as]: items })
    },
    [`${path}/singleEdit`]: ({ id, type, content }: Record<string, string>, { world }: Call) => {
      const wrong = type === '6' ? changeItems(find(listed(world), id).items, JSON.parse(content!)) : '不支持的修改'
      return wrong ? refuse(wrong) : ok()
    },
  }
}

/** What was done to which record and why, latest last. */
export const reasons = records<{ path: string; id: string; reason: string; files: string[] }>('reasons')

interface Given {
  id: string
  reason?: string
  content?: string
  attachs?: string[] | string
  attas?: string[]
  atta?: string[]
}
const take =
  (path: string, read: (text: string) => string) =>
  ({ id, reason, content, attachs, attas, atta }: Given, { world }: Call) => {
    const text = read(reason ?? content ?? '')
    if (!text.trim()) return refuse('原因不能为空')
    const sent = attachs ?? attas ?? atta ?? []
    const files: string[] = typeof sent === 'string' ? JSON.parse(sent) : sent
    attach(world, id, files)
    reasons(world).push({ path, id, reason: text, files })
    return ok()
  }
/** Actions that only need a reason, by their paths. */
export const sampleReasons = (paths: string, read: (text: string) => string = decodeURIComponent) =>
  Object.fromEntries(paths.split(' ').map((path) => [path, take(path, read)]))
