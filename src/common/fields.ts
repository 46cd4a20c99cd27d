// What the pages of tasks, automated tasks, reward tasks, notes and project tasks are made of: a table of fields for
// each, and here what the kinds of fields have in common. Each says what opens, what is sent and what shows meanwhile.
import type { Label, LabelCategory } from '@/api/label'
import type { Person, ScoreParts, WorkingHoursData } from '@/api/task'
import { toast } from '@/platform/dialogs'
import { askMembers, type MemberPick } from './ask'
import { askLabels } from './askLabels'
import { askRichText, type RichTextField } from './askRichText'
import { normalizeTaskClosingTime } from './task/format'

/** What a pop-up on the page asks. A typed answer stays there until `save` has promised that it was accepted. */
export interface Question {
  kind: 'text' | 'number' | 'points' | 'choice' | 'priority' | 'date'
  title?: string
  value?: string | number
  choices?: { text: string; value: string | number }[]
  /** With points: what the calculator starts from. */
  points?: Points
  save: (answer: string, points?: Points) => Promise<boolean>
}

export interface Points {
  score?: number | string
  difficulty?: number
  priority?: number
  workingHoursData?: WorkingHoursData | null
}

/** One edit, as the service takes it, and what it makes of the record. */
export interface Change<T> {
  type: number
  content?: string
  checkerType?: number
  auditScore?: number | string
  /** Covers the page until the answer is there. */
  loadingText?: string
  shows?: Partial<T>
}

/** What an edit may do with the page. */
export interface Editor<T> {
  ask: (question: Question) => void
  save: (change: Change<T>) => Promise<boolean>
  /** Takes over what has been saved already. */
  show: (changed: Partial<T>) => void
}
export type Edit<T> = (record: T, editor: Editor<T>) => unknown

/** A person, project or task in a row. */
export interface Item<T> {
  id: string
  name: string
  headImg?: string
  /** How the user takes it away, after a question if there is one. */
  removal?: Change<T> & { question?: string }
}

/** One row. The functions say how its value looks; the first that is there counts. */
export interface Field<T> {
  label: string
  required?: boolean
  icon?: string
  /** Explains the row. */
  help?: string
  /** Whether the record has such a row at all. */
  when?: (record: T) => unknown
  text?: (record: T) => string | number | null | undefined
  items?: (record: T) => Item<T>[]
  priority?: (record: T) => number
  labels?: (record: T) => Label[] | null | undefined
  points?: (record: T) => number | ScoreParts | null | undefined
  /** What is about to become of the value. */
  note?: (record: T) => string | false | null | undefined
  /** Asks for a value, where the user may give one. */
  hint?: string
  /** Whether the user may edit; without it everybody may. */
  can?: (record: T) => boolean
  edit?: Edit<T>
}

const refused = async (why: string) => {
  toast(why)
  return false
}
const isSame = (one: unknown, other: unknown) => String(one ?? '') === String(other ?? '')

export const editTitle =
  <T extends { title: string }>(type: number): Edit<T> =>
  (record, { ask, save }) =>
    ask({
      kind: 'text',
      title: '修改任务标题',
      value: record.title,
      save: async (title) => {
        if (title === record.title) return refused('您输入的标题与原标题一致！')
        if (!title.trim()) return refused('您没有输入标题！')
        return save({ type, content: title, shows: { title } as Partial<T> })
      },
    })

export const scoreOf = (score?: number | string | ScoreParts | null) =>
  (typeof score === 'object' ? score?.score : score) ?? 0

type Scored = Omit<Points, 'score'> & { score?: number | ScoreParts | null }
/** The points stand for difficulty and hours, which the calculator may change with them. */
export const editPoints =
  <T extends Scored>(type: number): Edit<T> =>
  (record, { ask, save }) => {
    const { difficulty, priority, workingHoursData } = record
    const score = scoreOf(record.score)
    ask({
      kind: 'points',
      title: '修改贡献点',
      value: score || '',
      points: { difficulty, priority, workingHoursData },
      save: async (answer, points = { difficulty, workingHoursData }) => {
        if (!answer) return refused('请输入贡献点')
        if (Number(answer) === Number(score)) return refused('您输入的贡献点与原贡献点一致！')
        const whole = typeof record.score === 'object' ? { ...record.score, score: Number(answer) } : Number(answer)
        const content = JSON.stringify({ ...points, score: Number(answer) })
        const { difficulty, workingHoursData } = points
        return save({ type, content, shows: { score: whole, difficulty, workingHoursData } as Partial<T> })
      },
    })
  }

export const unitOf = (hours?: WorkingHoursData | null) => (hours?.unit === 1 ? '小时' : '天')
export const editHours =
  <T extends { workingHoursData?: WorkingHoursData | null }>(type: number): Edit<T> =>
  ({ workingHoursData }, { ask, save }) =>
    ask({
      kind: 'number',
      title: `修改预计工时（单位${unitOf(workingHoursData)}）`,
      value: workingHoursData?.estimated || '',
      save: (content) => {
        const hours = { unit: 1, ...workingHoursData, estimated: Number(content) }
        return save({ type, content, shows: { workingHoursData: hours } as Partial<T> })
      },
    })

export const editPriority =
  <T extends { priority: number }>(type: number): Edit<T> =>
  (record, { ask, save }) =>
    ask({
      kind: 'priority',
      value: record.priority,
      save: async (content) => {
        if (isSame(content, record.priority)) return refused('您选择的优先级与原优先级一致！')
        return save({ type, content, shows: { priority: Number(content) } as Partial<T> })
      },
    })

export const editClosingTime =
  <T extends { closingTime?: string | null }>(type: number): Edit<T> =>
  (record, { ask, save }) => {
    const value = normalizeTaskClosingTime(record.closingTime)
    ask({
      kind: 'date',
      value,
      save: async (closingTime) => {
        if (closingTime === value) return refused('您选择的截止时间与原截止时间一致！')
        return save({ type, content: closingTime, shows: { closingTime } as Partial<T> })
      },
    })
  }

interface Difficult {
  difficulty?: number
  difficultyStr?: string
  difficultyList?: { name: string; value: number }[] | null
}
export const editDifficulty =
  <T extends Difficult>(type: number): Edit<T> =>
  ({ difficulty, difficultyList }, { ask, save }) => {
    const levels = difficultyList ?? []
    ask({
      kind: 'choice',
      title: '任务难度',
      value: difficulty,
      choices: levels.map(({ name, value }, index) => ({ text: `${name}(系数${value})`, value: index + 1 })),
      save: (level) => {
        const shows = { difficulty: Number(level), difficultyStr: levels[Number(level) - 1]?.name }
        return save({ type, content: level, shows: shows as Partial<T> })
      },
    })
  }

/** The editor opens again with what was written, should the service refuse it. */
export const editContent =
  <T extends { title: string; content?: string | null; checkItems?: { name: string }[] | null }>(
    type: number,
    field: RichTextField,
  ): Edit<T> =>
  async ({ title, content, checkItems }, { save }) => {
    const about = { taskTitle: title, taskCheckItems: checkItems?.map(({ name }) => name), bizType: 1 as const }
    for (let written = content; ; ) {
      const html = await askRichText(field, { ...about, taskContent: written })
      if (html === undefined) return
      const shows = { content: html } as Partial<T>
      if (await save({ type, content: encodeURIComponent(html), loadingText: '正在修改...', shows })) return
      written = html
    }
  }

export const editLabels =
  <T extends { id: string; userLabels?: Label[] | null }>(category: LabelCategory): Edit<T> =>
  async ({ id, userLabels }, { show }) => {
    const labels = await askLabels(userLabels ?? [], { id, category })
    if (labels) show({ userLabels: labels } as Partial<T>)
  }

const pickOf = ({ id, name, headImg }: Person): MemberPick => ({ id, name, img: headImg })
const personOf = ({ id, name, img }: MemberPick): Person => ({ id, name, headImg: img })

export const editPeople =
  <T>(
    given: (record: T) => Person[],
    change: (people: Person[], record: T) => Change<T> | undefined | Promise<Change<T> | undefined>,
    options: (record: T) => Partial<Parameters<typeof askMembers>[0]> = () => ({}),
  ): Edit<T> =>
  async (record, { save }) => {
    const chosen = given(record).map(pickOf)
    const people = await askMembers({ chosen, multiple: false, mode: 'task', ...options(record) })
    const wanted = people && (await change(people.map(personOf), record))
    if (wanted) await save(wanted)
  }
