// A project's rows: as the form for a new one asks for them, and as its overview shows them and lets them be edited.
import type { ListedFile } from '@/api/res'
import type { AlignedTarget, KeyResult } from '@/api/target'
import type { MemberPick } from '@/common/ask'
import { editChoice, editPeople, editSwitch, editTime } from '@/common/edits'
import type { Field } from '@/common/fields'
import type { FormRow, Option } from '@/common/form'
import { formatTime } from '@/common/mapp/format'
import { PRIORITIES } from '@/common/task/priorities'
import { mayEdit, type Project } from './project'

/** A new project, under the names that its record will have. */
export const newDraft = () => ({
  title: '',
  planContent: '',
  totalScore: '',
  isLockScore: false,
  startTime: '',
  endTime: '',
  responser: [] as MemberPick[],
  priority: 3,
  visibleRange: 0,
  participantList: [] as MemberPick[],
  addTaskAfterEnd: false,
  needDecompose: false,
  attachment: [] as ListedFile[],
  target: null as AlignedTarget | null,
  keyResults: [] as KeyResult[],
})
type Draft = ReturnType<typeof newDraft>

interface Common {
  label: string
  hint?: string
  required?: boolean
  /**
   * Reads one optional field, so that the same rule can be asked of a draft and of a project.
   */
  when?: (of: { visibleRange?: number }) => boolean
  /** Under which number the service takes a change. */
  type: number
}
/**
 * `kind` decides which keys are allowed, so that code which has narrowed a row to one kind knows
 * what `project[key]` holds.
 */
type Row = Common &
  (
    | { kind: 'number'; key: 'totalScore'; unit: string }
    | { kind: 'switch'; key: 'isLockScore' | 'addTaskAfterEnd' }
    | { kind: 'date'; key: 'startTime' | 'endTime' }
    | { kind: 'choice'; key: 'priority' | 'visibleRange'; options: Option[] }
    | { kind: 'people'; key: 'responser' | 'participantList'; multiple: true; mode: 'task' }
  )

const PRIVATE = 1
const priorities = PRIORITIES.map(({ value, name }) => ({ value, label: `优先级${value}：${name}` }))
const RANGES = [
  { value: 0, label: '全部可见' },
  { value: PRIVATE, label: '私密' },
]
/**
 * `satisfies` checks each entry against `Row` but keeps the keys exact. Annotated as
 * `Record<string, Row>`, `RowName` would be any string, and a misspelt row would pass.
 */
const ROWS = {
  score: { kind: 'number', key: 'totalScore', label: '总贡献', unit: '点', hint: '请输入项目总贡献', type: 3 },
  locked: { kind: 'switch', key: 'isLockScore', label: '是否锁定项目总贡献点', type: 18 },
  start: { kind: 'date', key: 'startTime', label: '开始时间', hint: '默认立即发送', type: 17 },
  end: { kind: 'date', key: 'endTime', label: '截止时间', required: true, type: 5 },
  leaders: { kind: 'people', key: 'responser', label: '责任人', multiple: true, mode: 'task', type: 8 },
  priority: { kind: 'choice', key: 'priority', label: '优先级', options: priorities, type: 4 },
  range: { kind: 'choice', key: 'visibleRange', label: '可见范围', options: RANGES, type: 22 },
  members: {
    kind: 'people',
    key: 'participantList',
    label: '参与人',
    multiple: true,
    mode: 'task',
    required: true,
    // With 0 the row goes; with 1 it comes and is required.
    when: ({ visibleRange }) => visibleRange === PRIVATE,
    type: 23,
  },
  late: { kind: 'switch', key: 'addTaskAfterEnd', label: '超过项目截止时间可添加任务', type: 19 },
} satisfies Record<string, Row>
export type RowName = keyof typeof ROWS

/** Rows of the form, in this order. */
export const inForm = (draft: Draft, ...names: RowName[]): FormRow<Draft>[] =>
  names.map((name) => {
    // Typed as the wider `Row`, as entries without `when` wouldn't let it be taken out. `type` is
    // left behind: it is for single changes.
    const { when, type: _, ...row }: Row = ROWS[name]
    // The rule is settled for the draft as it is now, so the rows must be built again when it
    // changes. A row without a rule shows; `??` keeps a `false`, as for the members at
    // `visibleRange` 0.
    return { ...row, when: when?.(draft) ?? true }
  })

type Show<Of> = (row: Of, editable: boolean) => Partial<Field<Project>>
/**
 * Every kind of row needs its function here: a new kind in `Row` fails the type check until it has
 * one.
 */
type Shows = { [Kind in Row['kind']]: Show<Extract<Row, { kind: Kind }>> }
const SHOWS: Shows = {
  number: ({ key, label, unit, type }) => ({
    text: (project) => `${project[key] ?? 0}${unit}`,
    edit: (project, { ask, save }) =>
      ask({
        kind: 'figures',
        title: `编辑${label}`,
        figures: [{ value: project[key] ?? 0, unit }],
        // The service gets text and the page the number: 50 goes out as '50' and shows as 50. No
        // figure counts as 0.
        save: ([value = 0]) => save({ type, content: String(value), shows: { [key]: value } }),
      }),
  }),
  switch: ({ key, type }, editable) =>
    editable
      ? { isOn: (project) => project[key], edit: editSwitch(type, key) }
      : { text: (project) => (project[key] ? '是' : '否') },
  date: ({ key, type }) => ({ text: (project) => formatTime(project[key]), edit: editTime(type, key) }),
  choice: ({ key, label, options, type }) => ({
    text: (project) => options.find(({ value }) => value === project[key])?.label,
    edit: editChoice<Project>(type, key, label, () => options.map(({ label: text, value }) => ({ text, value }))),
  }),
  // Only the ids go out, as a JSON list, while `shows` keeps the whole people, whose names and
  // pictures `items` needs.
  people: ({ key, label, type, mode, multiple }) => ({
    hint: `请选择${label}`,
    items: (project) => (project[key] ?? []).map(({ id, name, headImg }) => ({ id, name, headImg })),
    edit: editPeople<Project>(
      (project) => project[key] ?? [],
      (people) => ({ type, content: JSON.stringify(people.map(({ id }) => id)), shows: { [key]: people } }),
      () => ({ multiple, mode }),
    ),
  }),
}

/** The same rows of the overview. */
export const inOverview = (editable: boolean, ...names: RowName[]): Field<Project>[] =>
  names.map((name) => {
    const row: Row = ROWS[name]
    // TypeScript can't tell that the function found under `row.kind` takes this very row. The cast
    // holds as long as both come from one `row`.
    const shows = (SHOWS[row.kind] as Show<Row>)(row, editable)
    // `when` is handed on as a function, not settled as in `inForm`. `shows` comes last and would
    // win over a key of the same name.
    return { label: row.label, when: row.when, can: mayEdit, ...shows }
  })
