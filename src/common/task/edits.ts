// The ways to edit fields that only tasks and similar records have.
import type { LabelCategory } from '@/api/label'
import type { Person } from '@/api/member'
import type { ListedFile } from '@/api/res'
import type { TaskRecord } from '@/api/task'
import { askLabels } from '../askLabels'
import { editRichText, type RichTextField } from '../askRichText'
import { refused } from '../edits'
import { type Edit, scoreOf, unitOf } from '../fields'

/**
 * The fields that tasks, notes, project tasks, automated and reward tasks have in common. The service has other names
 * for some of them, which the calls that load these records translate.
 */
export type TaskLike = Pick<TaskRecord, 'id' | 'title'> &
  Partial<TaskRecord> & {
    /** For records that may have several executors. */
    exeUsers?: Person[] | null
    /** For records that are loaded together with their attachments. */
    attachments?: ListedFile[] | null
  }

/** The points depend on difficulty and hours, which the calculator may change as well. */
export const editPoints =
  <T extends TaskLike>(type: number): Edit<T> =>
  (record, { ask, save, latest }) => {
    const { difficulty, priority, workingHoursData } = record
    const score = scoreOf(record.score)
    let isTried = false
    ask({
      kind: 'points',
      title: '修改贡献点',
      value: score || '',
      points: { difficulty, priority, workingHoursData },
      save: async (answer, proposed) => {
        if (!answer) return refused('请输入贡献点')
        if (Number(answer) === Number(score) && !isTried) return refused('您输入的贡献点与原贡献点一致！')
        const now = proposed ?? (latest ? await latest() : record)
        if (!now) return false
        isTried = true
        const whole = typeof record.score === 'object' ? { ...record.score, score: Number(answer) } : Number(answer)
        const { difficulty, workingHoursData } = now
        const content = JSON.stringify({ ...proposed, difficulty, workingHoursData, score: Number(answer) })
        return save({ type, content, shows: { score: whole, difficulty, workingHoursData } as Partial<T> })
      },
    })
  }

export const editHours =
  <T extends TaskLike>(type: number): Edit<T> =>
  ({ workingHoursData }, { ask, save }) =>
    ask({
      kind: 'number',
      title: `修改预计工时（单位${unitOf(workingHoursData)}）`,
      hint: '请输入工时',
      value: workingHoursData?.estimated || '',
      save: (content) => {
        const hours = { unit: 1, ...workingHoursData, estimated: Number(content) }
        return save({ type, content, shows: { workingHoursData: hours } as Partial<T> })
      },
    })

export const editDifficulty =
  <T extends TaskLike>(type: number): Edit<T> =>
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

export const editContent =
  <T extends TaskLike>(type: number, field: RichTextField): Edit<T> =>
  ({ title: taskTitle, content: taskContent, checkItems }, { save }) => {
    const taskCheckItems = checkItems?.map(({ name }) => name)
    return editRichText(field, { taskTitle, taskContent, taskCheckItems, bizType: 1 }, (content) => {
      const shows = { content } as Partial<T>
      return save({ type, content: encodeURIComponent(content), loadingText: '正在修改...', shows })
    })
  }

/** The label page stores each choice itself, so that the result only needs to be shown. */
export const editLabels =
  <T extends TaskLike>(category: LabelCategory): Edit<T> =>
  async ({ id, userLabels }, { show }) => {
    const labels = await askLabels(userLabels ?? [], { id, category })
    if (labels) show({ userLabels: labels } as Partial<T>)
  }
