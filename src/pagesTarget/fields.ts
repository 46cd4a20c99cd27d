// A target's fields: how each reads, and how it is edited.
import type { Person } from '@/api/member'
import type { SubmitCycle, TargetRecord } from '@/api/target'
import { askDepartments } from '@/common/ask'
import { editChoice, editPeople, editText, refused } from '@/common/edits'
import type { Choice, Edit, Field } from '@/common/fields'
import { showFullScreen } from '@/platform/fullScreen'
import CycleDialog from './components/CycleDialog.vue'
import FrequencyDialog from './components/FrequencyDialog.vue'
import { OFFLINE } from './keyResult/operations'
import { choicesOf, type Options } from './options'
import { dayOf } from './period'

type Target = TargetRecord
/**
 * Whether the user may edit this target. It opens the fields for editing and also decides which of
 * the two rows for the lock is shown.
 */
const can = ({ permission }: Target) => !!permission.edit
/**
 * A target of this level belongs to a department: its department has a row, and moving a target
 * here needs a department to go with it.
 */
export const DEPARTMENT_LEVEL = 2

/** Only the departments whose targets concern the user. */
export const TARGET_DEPARTMENTS = { type: 'selectDepByPermission', value: '3' }
/** The nameless top of a tree stands for none. */
export const isDepartment = ({ id }: { id: string }) => id !== 'virtual-root'
/**
 * Nothing comes back when askDepartments gives nothing, and an empty list when only the nameless
 * top was chosen. editDepartment relies on the difference: it ends quietly on the first and
 * refuses the second.
 */
export const askDepartment = async (chosen: { id: string; name: string }[]) =>
  (await askDepartments({ chosen, multiple: false, ...TARGET_DEPARTMENTS }))?.filter(isDepartment)

/**
 * Serves the row of the department and also editLevel, which hands in a target that carries the
 * new levelStr. Level and department go out together in one save of type 3. The service gets the
 * id as text in depId, while shows holds it as a number, the way the record has it.
 */
const editDepartment: Edit<Target> = async ({ departmentId, departmentName = '', levelStr }, { save }) => {
  const chosen = await askDepartment(departmentId ? [{ id: String(departmentId), name: departmentName }] : [])
  if (!chosen) return
  const [department] = chosen
  if (!department) return refused('请选择部门')
  const { id: depId, name } = department
  const shows = { level: DEPARTMENT_LEVEL, levelStr, departmentId: Number(depId), departmentName: name }
  await save({ type: 3, content: String(DEPARTMENT_LEVEL), depId, shows })
}

/**
 * From 0 to 100 with one decimal at most: 7, 99.9 and 100.0 pass, while 100.5, 7. and an empty
 * text don't.
 */
const PERCENT = /^(100(\.0)?|\d{1,2}(\.\d)?)$/
export const isWeight = (text: string) => PERCENT.test(text.trim())
/**
 * The record keeps a fraction: 0.25 reads 25.0. Rounding to one decimal also hides what the
 * multiplication may leave behind.
 */
export const weightText = (weight = 0) => (100 * weight).toFixed(1)

const editWeight: Edit<Target> = ({ weight }, { ask, save }) =>
  ask({
    kind: 'number',
    title: '修改目标权重',
    hint: '请输入0到100，最多1位小数',
    unit: '%',
    value: weightText(weight),
    // The service gets the percentage as typed, but shows must hold the fraction that the record
    // uses: 25 is sent and 0.25 is shown.
    save: async (content) =>
      isWeight(content)
        ? save({ type: 19, content, shows: { weight: Number(content) / 100 } })
        : refused('请输入0到100之间且最多1位小数的权重'),
  })

const editScore: Edit<Target> = ({ score }, { ask, save }) =>
  ask({
    kind: 'number',
    title: '修改目标贡献点',
    unit: '点',
    value: score,
    required: '请输入贡献点',
    // Text that is no number gives NaN, which fails the comparison and is refused too. An empty
    // text would count as 0 and pass, so it is left to the required message above.
    save: async (content) =>
      Number(content) >= 0 ? save({ type: 2, content, shows: { score: Number(content) } }) : refused('贡献点不能小于0'),
  })

const editCycle: Edit<Target> = ({ cycleId = '', dateObject }, { save }) =>
  showFullScreen(CycleDialog, {
    cycleId,
    date: dateObject,
    // This save passes no shows along: the dialog hands over nothing but the content, not the
    // words and dates that the row displays.
    save: (content: string) => save({ type: 4, content }),
  })

/**
 * Turns what the target holds now into its opposite. A lock that is missing from the record counts
 * as off, so the first turn sends true.
 */
const turnLock: Edit<Target> = ({ isLockScore }, { save }) =>
  save({ type: 10, content: String(!isLockScore), offline: OFFLINE, shows: { isLockScore: !isLockScore } })

/**
 * The value of a choice may be text, so it is compared as a number. Where nothing matches, the
 * empty text lets a caller put its own words with ||.
 */
const nameOf = (choices: Choice[], value?: number) => choices.find((one) => Number(one.value) === value)?.text ?? ''

type PeopleKey = 'responsibleList' | 'participantList' | 'reviewUserList' | 'progressChangeUserList'
/**
 * Makes the field for one of the lists of people: key says where the list is in the target, type
 * tells the service which one is saved. The row and the dialog read the same list, and a missing
 * one counts as empty.
 */
const people = (label: string, type: number, key: PeopleKey): Field<Target> => {
  const given = (target: Target) => target[key] ?? []
  return {
    label,
    hint: '请选择',
    items: (target) => given(target).map(({ id, name, headImg }) => ({ id, name, headImg })),
    can,
    edit: editPeople(
      given,
      (chosen: Person[]) => {
        const ids = chosen.map(({ id }) => id)
        // Nobody chosen is sent as an empty text and not as []. The service gets ids only, while
        // shows keeps the people themselves, whose names and pictures the row needs.
        return { type, content: ids.length ? JSON.stringify(ids) : '', shows: { [key]: chosen } }
      },
      () => ({ multiple: true, mode: 'task' }),
    ),
  }
}

type CycleKey = 'reviewSettings' | 'progressChangeSettings'
/**
 * Makes the field for one of the two settings of how often something is due. As in people, key
 * finds the settings in the target and type names them to the service.
 */
const frequency = (label: string, type: number, key: CycleKey, title: string): Field<Target> => ({
  label,
  hint: '未设置',
  text: (target) => target[key]?.cycleDataStr,
  can,
  edit: (target, { save }) =>
    showFullScreen(FrequencyDialog, {
      title,
      present: target[key],
      // One object serves both ends: as JSON it is what is sent, and in shows it brings the
      // cycleDataStr that the row reads.
      save: (chosen: SubmitCycle) => save({ type, content: JSON.stringify(chosen), shows: { [key]: chosen } }),
    }),
})

/** The cards of the overview. */
export function fieldsOf({ options, need }: Options): Field<Target>[][] {
  type From = keyof typeof options
  /** What the target itself brings counts first. */
  const choicesFor = ({ confidenceIndicatorList, visibleRangeList }: Target, from: From) => {
    // Only lights and ranges can come with the target. An empty list counts as none, so the
    // general options apply then.
    const own = from === 'lights' ? confidenceIndicatorList : from === 'ranges' ? visibleRangeList : null
    return own?.length ? choicesOf(own) : options[from]
  }
  const choose =
    (
      type: number,
      key: keyof Target & string,
      title: string,
      from: From,
      also?: (choice: Choice) => Partial<Target>,
    ): Edit<Target> =>
    async (target, editor) => {
      // The options are requested only where neither the target nor an earlier request has any. If
      // that brings none either, no dialog opens.
      const known = choicesFor(target, from)
      const choices = known.length ? known : await need(from)
      if (choices.length) editChoice<Target>(type, key, title, () => choices, also)(target, editor)
    }
  // The level doesn't go through choose, because one of its answers leads to a second question.
  const editLevel: Edit<Target> = async (target, editor) => {
    const choices = await need('levels')
    if (!choices.length) return
    const { level } = target
    const save = async (content: string) => {
      // What is so already isn't sent: a department's target would lose its department.
      if (Number(content) === level) return true
      const levelStr = nameOf(choices, Number(content))
      // Any other level is complete in itself and goes out at once. The department level is not
      // sent from here but by editDepartment, once a department is known.
      if (Number(content) !== DEPARTMENT_LEVEL)
        return editor.save({ type: 3, content, shows: { level: Number(content), levelStr } })
      // The copy carries the word for the new level, while the target keeps its old one until
      // something is saved. If no department is chosen, nothing is sent and the level stays.
      await editDepartment({ ...target, levelStr }, editor)
      return true
    }
    editor.ask({ kind: 'choice', title: '级别', value: level, choices, save })
  }

  return [
    [
      {
        label: '目标名称',
        text: ({ name }) => name,
        can,
        edit: editText(1, 'name', { title: '修改目标名称', hint: '请输入目标名称', maxlength: 200, line: 'text' }),
      },
      { label: '级别', text: ({ levelStr }) => levelStr, can, edit: editLevel },
      {
        label: '部门',
        // A target of another level has no use for this row, even if its record still names a
        // department.
        when: ({ level }) => level === DEPARTMENT_LEVEL,
        hint: '请选择部门',
        text: ({ departmentName }) => departmentName,
        can,
        edit: editDepartment,
      },
      {
        label: '周期',
        // Without a start date the name of the cycle stands alone, with no brackets after it.
        text: ({ cycleStr = '', startDate, endDate }) =>
          startDate ? `${cycleStr} (${dayOf(startDate)} ~ ${dayOf(endDate)})` : cycleStr,
        can,
        edit: editCycle,
      },
      {
        label: '优先级',
        // A missing priority becomes NaN, which matches no choice, so the row falls back to 未设置.
        text: ({ priority }) => nameOf(options.priorities, Number(priority)) || '未设置',
        can,
        edit: choose(20, 'priority', '优先级', 'priorities'),
      },
      {
        label: '贡献点',
        text: ({ score }) => `${score ?? 0}点`,
        can,
        edit: editScore,
      },
      { label: '权重', text: ({ weight }) => `${weightText(weight)}%`, can, edit: editWeight },
      { label: '贡献点锁定', when: can, isOn: ({ isLockScore }) => isLockScore, edit: turnLock },
      { label: '贡献点锁定', when: (target) => !can(target), text: ({ isLockScore }) => (isLockScore ? '是' : '否') },
      {
        label: '红绿灯',
        // The word is looked up in the same list that the edit offers, so lights that the target
        // brings itself are named by its own words.
        text: (target) => nameOf(choicesFor(target, 'lights'), target.confidenceIndicator),
        can,
        edit: choose(18, 'confidenceIndicator', '红绿灯', 'lights'),
      },
    ],
    [
      people('负责人', 6, 'responsibleList'),
      {
        label: '可见范围',
        // The row reads the words in the record and not the list of choices, so the edit has to
        // put the words of the chosen range into shows as well.
        text: ({ visibleRangeStr }) => visibleRangeStr,
        can,
        edit: choose(5, 'visibleRange', '可见范围', 'ranges', ({ text }) => ({ visibleRangeStr: text })),
      },
      people('参与人', 7, 'participantList'),
    ],
    [
      people('复盘人员', 14, 'reviewUserList'),
      frequency('复盘提交周期', 15, 'reviewSettings', '设置复盘提交周期'),
      people('进度更新人员', 16, 'progressChangeUserList'),
      frequency('进度更新周期', 17, 'progressChangeSettings', '设置进度更新周期'),
    ],
    [
      {
        label: '备注',
        text: ({ remark }) => remark,
        can,
        edit: editText(9, 'remark', { title: '修改目标备注', hint: '请输入备注', maxlength: 1000 }),
      },
    ],
  ]
}
