import { onUnmounted, type Ref, watch } from 'vue'
import { createTask, type NewTaskKind, type TaskDefaults } from '@/api/task'
import { useFormDraft } from '@/common/formDraft'
import type { Values } from '@/common/known'
import { type Place, useSending } from '@/common/sending'
import { wait } from '@/common/submit'
import { TASKS } from '@/common/task/events'
import { upOperation } from '@/common/usage'
import { toast } from '@/platform/dialogs'
import { emit } from '@/platform/events'
import { hideKeyboard } from '@/platform/keyboard'
import { usePage } from '@/platform/pages/page'
import { openPage } from '@/platform/pages/stack'
import { bodyOf } from './body'
import { problemOf } from './checks'
import { kindOf, type TaskForm } from './form'

declare module '@/platform/events' {
  interface AppEvents {
    /** Notes have changed; -1 stands for a new one. */
    noteRefresh: { type: number }
    /** A project has a new task. */
    'project-task-add': undefined
    /** There is a new reward. */
    rewardTaskRefresh: undefined
  }
}

/** The other pages that show such tasks follow. */
function tellPages(form: TaskForm, kind: NewTaskKind, isDraft: boolean) {
  if (isDraft) return emit('noteRefresh', { type: -1 })
  if (kind === 'project') emit('project-task-add')
  if (kind === 'reward') emit('rewardTaskRefresh')
  for (const id of [form.parentId, form.rewardedId]) if (id) emit('taskDetailRefresh', { id })
  emit('taskListRefresh')
}

/** Where its initiator finds a new task, unless the task or target that it was made for shows it. */
function placeOf(form: TaskForm, isDraft: boolean, isForRecord: boolean): Place | undefined {
  const kind = kindOf(form)
  if (isDraft) return { page: '/pagesNote/section', query: { type: '0' } }
  if (kind === 'reward') return { page: '/pagesTask/reward/reward', query: { tab: 'my' } }
  if (kind === 'automated') return { page: '/pagesTask/timing/index' }
  if (kind === 'project') return { page: '/pagesProject/detail', query: { projectId: form.project.id } }
  return isForRecord ? undefined : { page: TASKS, isTab: true }
}

/** What the page gives itself each time, or couldn't show again. */
const UNKEPT: (keyof TaskForm)[] = [
  'isReward',
  'parentId',
  'parentTitle',
  'parentItemId',
  'rewardedId',
  'onlyBizMember',
  'quickTimes',
]

/** Colleagues may rename the project, or show it to others, before the user comes back to his text. */
const CHANGES = /(Title|Name|Img|onlyBizMember)$/

interface Options {
  wanted: Ref<TaskDefaults>
  /** What the page has filled in by itself. */
  own: Ref<Values>
  isComplete: () => boolean
}
export function usePublishing(form: TaskForm, { wanted, own, isComplete }: Options) {
  const { query, close } = usePage()
  const { businessId, objectId } = query
  /** The last one sent was to be kept as a note. */
  let wasDraft = false
  const record = JSON.stringify(Object.entries(query).filter(([key]) => !CHANGES.test(key)))
  const kept = useFormDraft(form, { record, unkept: UNKEPT })
  kept.begin(own.value)
  // What the page fills in counts once the user has said whether he wants back what he has typed earlier.
  kept.restore().then((stays) => stays && watch(own, kept.begin, { immediate: true, flush: 'sync' }))
  const { submitting, isSending, send, askToLeave } = useSending({
    kept,
    offline: '发送失败！',
    text: '正在发送...',
    foundAt: () => placeOf(form, wasDraft, !!(businessId || objectId)),
  })
  let sent = false
  let gone = false
  onUnmounted(() => {
    gone = true
  })

  async function publish(isDraft = false) {
    if (submitting.value) return
    hideKeyboard() // a field that is left tells its whole text
    const problem = problemOf(form, wanted.value, isDraft)
    if (problem) return toast(problem)
    if (!isComplete()) return
    const kind = kindOf(form)
    await send(
      () => {
        wasDraft = isDraft
        return createTask(kind, bodyOf(form, isDraft))
      },
      async () => {
        sent = true
        kept.finish()
        upOperation(8, form.recurs ? 34 : form.parentId ? 20 : 33)
        tellPages(form, kind, isDraft)
        await wait(1000)
        if (kind === 'reward' && !isDraft && !gone) await openPage('/pagesTask/reward/reward', { tab: 'my' })
        await close()
      },
    )
  }

  return { publish, unheard: kept.unheard, isSent: () => sent, isSending, askToLeave }
}
