/*
 * Sends the form as a new task and then takes the user away from it. A call to publish passes the
 * form's own checks first, then the caller's isComplete, and only then goes to the service. After
 * acceptance the other pages are told and this one is closed. The flags sent and gone live as long
 * as the page and are shared by publish, the unmount hook and isSent.
 */
import { onUnmounted, type Ref } from 'vue'
import { createTask, type NewTaskKind, type TaskDefaults } from '@/api/task'
import type { useLastingDraft } from '@/common/lastingDraft'
import { useSending } from '@/common/sending'
import { wait } from '@/common/submit'
import { upOperation } from '@/common/usage'
import { toast } from '@/platform/dialogs'
import { emit } from '@/platform/events'
import { hideKeyboard } from '@/platform/keyboard'
import { usePage } from '@/platform/pages/page'
import { openPage } from '@/platform/pages/stack'
import { answerOf } from '@/service/request'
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
  // A draft stops here: the task lists, the project and the parent hear nothing of it.
  if (isDraft) return emit('noteRefresh', { type: -1 })
  if (kind === 'project') emit('project-task-add')
  if (kind === 'reward') emit('rewardTaskRefresh')
  for (const id of [form.parentId, form.rewardedId]) if (id) emit('taskDetailRefresh', { id })
  emit('taskListRefresh')
}

interface Options {
  wanted: Ref<TaskDefaults>
  kept: ReturnType<typeof useLastingDraft>
  isComplete: () => boolean
}
export function usePublishing(form: TaskForm, { wanted, kept, isComplete }: Options) {
  const { close } = usePage()
  const { submitting, isSending, send, mayLeave } = useSending({ offline: '发送失败！', text: '正在发送...' })
  let sent = false
  // The user may leave during the second's wait after sending; the reward page must not open on
  // top of wherever they have gone.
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
    // Taken once before sending, so that the request and the steps after it agree on the kind even
    // if the form changes meanwhile.
    const kind = kindOf(form)
    await send(
      async () => {
        const answer = await answerOf(createTask(kind, bodyOf(form, isDraft)))
        // An unheard answer may mean that the task exists. A draft kept then would invite the user
        // to publish the same task twice.
        if (answer.statusCode === 100 || answer.isUnheard) kept.end()
        return answer
      },
      async () => {
        sent = true
        // Recurring is asked first: a recurring form with a parentId counts as 34, not 20.
        upOperation(8, form.recurs ? 34 : form.parentId ? 20 : 33)
        tellPages(form, kind, isDraft)
        await wait(1000)
        if (kind === 'reward' && !isDraft && !gone) await openPage('/pagesTask/reward/reward', { tab: 'my' })
        await close()
      },
    )
  }

  return { publish, isSent: () => sent, isSending, mayLeave }
}
