import { reactive } from 'vue'
import type { CheckItemRecord } from '@/api/checkItem'
import type { Label } from '@/api/label'
import type { AlignedTarget, KeyResult } from '@/api/target'
import type { NewTaskKind, TimePreset } from '@/api/task'
import type { MemberPick } from '@/common/ask'
import { isSame, type Values, valuesOf } from '@/common/draft'
import type { ListedFile } from '@/components/quor/attachments'
import { newCheckItem } from '@/components/task/checkItems'
import { newRule } from '@/components/task/recurrence'

type QuickTime = TimePreset & { name?: string }
interface LinkedTask {
  id: string
  title: string
}

const newForm = () => ({
  isReward: false,
  /** Issued again and again, by `rule`. */
  recurs: false,
  rule: newRule(),
  /** What this task is split off from, and the task that it turns into a reward. */
  parentId: '',
  parentTitle: '',
  parentItemId: '',
  rewardedId: '',
  /** The project lets only its own people choose and be chosen. */
  onlyBizMember: false,

  title: '',
  content: '',
  checkItems: [newCheckItem()] as CheckItemRecord[],
  attachments: [] as ListedFile[],
  labels: [] as Label[],
  priority: 3,
  difficulty: 2,
  score: '' as string | number,
  workingHours: {
    enable: false,
    unit: 1,
    estimated: '' as string | number,
    editValue: '' as string | number,
    showEdit: false,
  },
  completeAttachment: false,

  executor: [] as MemberPick[],
  checker: [] as MemberPick[],
  participants: [] as MemberPick[],
  project: { id: '', title: '', groupId: '', groupName: '' },
  target: null as AlignedTarget | null,
  /** Key results belong to their target. */
  keyResults: [] as KeyResult[],
  preTasks: [] as LinkedTask[],
  postTasks: [] as LinkedTask[],

  sendTime: '',
  closingTime: '',
  /** Those that the user has set up to choose from. */
  quickTimes: {} as { [time: string]: QuickTime[] | null | undefined },

  departments: [] as { id: string; title: string }[],
  peopleNumber: '' as string | number,
  timesEach: '' as string | number,
  /** When a reward can no longer be claimed: a moment, or hours after each issue. */
  cancelTime: '',
  cancelHours: '' as string | number,
  /** Hours to carry out a reward. */
  duration: '' as string | number,
})
export type TaskForm = ReturnType<typeof newForm>

/** The one decision on what the form makes. */
export function kindOf({ isReward, recurs, project, parentId }: TaskForm): NewTaskKind {
  if (isReward) return 'reward'
  if (recurs) return 'automated'
  if (project.id) return 'project'
  return parentId ? 'subtask' : 'ordinary'
}

/** Goes out once, to one executor, with a deadline. */
export const isSingle = ({ isReward, recurs }: TaskForm) => !isReward && !recurs
export const namedItems = ({ checkItems }: TaskForm) => checkItems.filter(({ name }) => name.trim())

/** The form, and what the page fills in by itself: never over what the user has entered meanwhile. */
export function useForm() {
  const form = reactive(newForm())
  let own: Values = valuesOf(form)

  /** Sets what only the page decides. */
  function set(values: Partial<TaskForm>) {
    Object.assign(form, values)
    own = { ...own, ...valuesOf(values) }
  }
  /** Proposes values, which the user may change. */
  function fill(values: Partial<TaskForm>) {
    const untouched = Object.entries(values).filter(([key]) => isSame(form[key as keyof TaskForm], own[key]))
    set(Object.fromEntries(untouched))
  }
  return { form, set, fill, isTyped: () => !isSame(valuesOf(form), own) }
}
