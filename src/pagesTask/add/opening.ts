/*
 * Fills a new form from the page's address and the handed-over task, then from the company's
 * defaults. open runs the steps in order: flags from the address, at most one source, the draft,
 * the defaults, and last the check of the people. Values go in through set, or through fill where
 * the user's own entries must survive. A source that answers false ends the opening early.
 */
import { shallowRef } from 'vue'
import type { Label } from '@/api/label'
import type { Person } from '@/api/member'
import * as targetApi from '@/api/target'
import * as taskApi from '@/api/task'
import { dateOf } from '@/common/date'
import { scoreOf } from '@/common/fields'
import { useLastingDraft } from '@/common/lastingDraft'
import { applicationCheck } from '@/common/mapp/checks'
import { RECURRING } from '@/common/task/codes'
import { normalizeTaskClosingTime } from '@/common/task/format'
import { upOperation } from '@/common/usage'
import { newCheckItem } from '@/components/task/checkItems'
import { ruleOfRecord, type SavedRule } from '@/components/task/recurrence'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages/page'
import { answerOf } from '@/service/request'
import type { TaskForm, useForm } from './form'
import { keepMembers } from './project'

/** A task, or an automated one. */
type Source = Partial<Omit<taskApi.TaskRecord, keyof SavedRule>> &
  SavedRule & { newTaskType?: number; labels?: Label[] | null }

/** What a copy takes over: neither people nor times. */
export const textsOf = ({
  title,
  userLabels,
  labels,
  content,
  checkItems,
  priority,
  score,
}: Source): Partial<TaskForm> => ({
  title: title ?? '',
  labels: userLabels ?? labels ?? [],
  content: content ?? '',
  checkItems: checkItems?.map(({ name }) => newCheckItem(name)) ?? [],
  priority: priority ?? 3,
  score: scoreOf(score) || '',
})

/** Colleagues may rename the project, or show it to others, before the user comes back to what he has typed. */
const CHANGES = /(Title|Name|Img|onlyBizMember)$/

const pickOf = ({ id, name, headImg }: Person) => ({ id, name, img: headImg })

/** What the page begins with: its address says what the task is made from, the company what it wants of new tasks. */
export function useOpening({ form, set, fill, isTyped }: ReturnType<typeof useForm>) {
  const { query, given, close, setTitle } = usePage()
  const parent = shallowRef<taskApi.DecomposeDefaults>()
  const wanted = shallowRef<taskApi.TaskDefaults>({})
  // Copies have the same address, whatever task they are made from.
  const address = Object.entries(query).filter(([key]) => !CHANGES.test(key))
  // The id of a handed-over task is part of the key, so that copies of different tasks don't share
  // a draft. Names and titles are left out, as a rename would otherwise lose it.
  const kept = useLastingDraft(form, JSON.stringify([address, (given as { id?: string } | undefined)?.id]))

  /** The person whom the address names for a role. */
  const named = (role: 'checker' | 'executor') => {
    // For 'checker' this reads checkerId, checkerName and checkerImg. Without an id the answer is
    // undefined, which spreads to nothing.
    const { [`${role}Id`]: id, [`${role}Name`]: name = '', [`${role}Img`]: img = '' } = query
    return id ? { [role]: [{ id, name, img }] } : undefined
  }

  // Each name is a key of the address, and the order is the precedence: with both businessId and
  // projectId present only businessId is used.
  const sources = {
    async businessId(id: string) {
      const { checkItemId } = query
      set({ parentId: id, parentItemId: checkItemId ?? '' })
      setTitle('分解任务')
      const { statusCode, msg, data } = await answerOf(taskApi.decomposeInit({ id, checkItemId }))
      if (statusCode !== 100) {
        toast(msg)
        setTimeout(close, 500)
        // Keeps open from going on with defaults and drafts on a page that is about to close.
        return false
      }
      parent.value = data
      set({ parentTitle: data.title ?? '' })
      fill({ title: data.checkItemName ?? '', closingTime: normalizeTaskClosingTime(data.closingTime) })
    },
    projectId(id: string) {
      const { projectTitle: title = '', groupId = '', groupName = '' } = query
      // A checker takes precedence, and an executor in the same address is then ignored. With
      // either of them the group is left empty.
      const person = named('checker') ?? named('executor')
      const group = person ? { groupId: '', groupName: '' } : { groupId, groupName }
      fill({ project: { id, title, ...group }, ...person })
    },
    copyTask() {
      const source = (given ?? {}) as Source
      fill(textsOf(source))
      if (source.newTaskType === RECURRING) fill({ recurs: true, rule: ruleOfRecord(source) })
    },
    async toReward() {
      // Relies on open having set rewardedId from the address before any source runs.
      const { rewardedId: id } = form
      const { statusCode, msg, data } = await answerOf(taskApi.getDetail({ id }))
      if (statusCode !== 100) return toast(msg)
      fill(textsOf(data))
      // Attachments that came with the details are wrapped like an answer, so both ways share the
      // handling below; otherwise they take a second request.
      const files = data.attachs?.attachsGroup
        ? { statusCode, data: data.attachs }
        : await answerOf(taskApi.getAttachs({ id }))
      if (files.statusCode !== 100) return toast('附件加载失败，请重新添加')
      // Only the creator's files are taken over. Without such a group the list becomes empty.
      const own = files.data?.attachsGroup?.find(({ group }) => group === 'creator')
      fill({ attachments: own?.list.map((file) => ({ ...file, mySelf: true })) ?? [] })
    },
    async objectId(id: string) {
      const { statusCode, msg, data } = await answerOf(targetApi.getDetail({ id }))
      if (statusCode !== 100) return toast(msg)
      const { name, keyResultProgress } = data
      fill({ target: { id, name, keyResultProgress } })
    },
  }

  /** The form is as the user has left it: whom he has taken out isn't proposed again. */
  let isRestored = false
  // Asks with the project's id, so it has to run after the source has filled in the project.
  async function loadWanted() {
    const failed = '任务初始化失败，请重试'
    const { statusCode, msg, data } = await answerOf(taskApi.createTaskInit({ planId: form.project.id }), failed)
    if (statusCode !== 100) return toast(msg || failed)
    wanted.value = data
    const { sendTime, closingTime, defaultExecuteList, defaultCheckerList, defaultCCUserList, workingHoursUnit } = data
    set({ quickTimes: { sendTime, closingTime } })
    const people = {
      executor: defaultExecuteList?.slice(0, 1).map(pickOf),
      checker: defaultCheckerList?.slice(0, 1).map(pickOf),
      participants: defaultCCUserList?.map(pickOf),
    }
    // Empty default lists are dropped, or they would clear a person whom the address has named.
    // Executor and checker take just the first default.
    if (!isRestored) fill(Object.fromEntries(Object.entries(people).filter(([, chosen]) => chosen?.length)))
    // fill treats workingHours as one value, so once the user has entered hours the unit is no
    // longer changed either.
    if (workingHoursUnit) fill({ workingHours: { ...form.workingHours, unit: workingHoursUnit } })
  }

  async function open() {
    // Comes before the sources and the defaults, as toReward reads rewardedId from the form.
    set({
      workingHours: { ...form.workingHours, enable: applicationCheck('App_WorkingHours') },
      onlyBizMember: query.onlyBizMember === '1',
      isReward: query.isReward === '1' || !!query.toReward,
      rewardedId: (query.toReward && query.tId) || '',
      recurs: Number(query.newTaskType) === RECURRING,
    })
    upOperation(8, query.isReward === '1' ? 19 : query.businessId ? 55 : query.projectId ? 54 : 16)
    if (query.toReward) upOperation(8, 19)

    const source = (Object.keys(sources) as (keyof typeof sources)[]).find((key) => query[key])
    if (source && (await sources[source](query[source]!)) === false) return
    // Remembered before the draft is brought in, because a restored draft makes the form count as
    // typed too. Only a change from untyped to typed marks it as restored.
    const wasTyped = isTyped()
    // Not awaited yet, so the defaults load meanwhile.
    const begun = kept.begin('').then(() => {
      isRestored = !wasTyped && isTyped()
    })
    // A deadline taken from the parent task stays; an empty one becomes two hours from now, so a
    // page opened at 10:00 proposes 12:00.
    if (!form.closingTime) fill({ closingTime: dateOf().add(2, 'hours').format('YYYY-MM-DD HH:mm') })
    await loadWanted()
    // Runs after the defaults, since they may have brought in people from outside the project.
    await keepMembers(form)
    await begun
    if (isTyped() || !kept.isKeeping()) return
    kept.end() // what the page has filled in meanwhile isn't the user's
    await kept.begin('')
  }
  // Not awaited: the caller gets its refs at once, with parent undefined and wanted empty until
  // the answers arrive.
  open()

  return { parent, wanted, kept }
}
