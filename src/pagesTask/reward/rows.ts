/*
 * Describes the rows of a reward's detail page as data, in groups. A row says what to show, when
 * to appear, who may edit it and how, and the page passes in the two editors that it provides
 * itself, for departments and for days. Permission comes from one function, `mayEdit`, under the
 * name `can`.
 */
import { editNumber, editSwitch, editTime } from '@/common/edits'
import { type Edit, type Field, scoreOf } from '@/common/fields'
import { formatTime } from '@/common/mapp/format'
import { checker, participants } from '@/common/task/people'
import { difficulty, hours, labels, points, priority } from '@/common/task/rows'
import { Cycle } from '@/components/task/recurrence'
import { mayEdit as can, type Reward } from './reward'

type Row = Field<Reward>

const quantity: Row = {
  label: '悬赏数量',
  icon: 'users',
  // Missing numbers are shown as 0, but the dialog below starts from 1, so a user who confirms it
  // unchanged saves 1 and 1.
  text: ({ peopleNumber, count }) => `最多${peopleNumber ?? 0}人领取，每人最多领取${count ?? 0}次`,
  can,
  edit: ({ peopleNumber = 1, count = 1 }, { ask, save }) =>
    ask({
      kind: 'figures',
      title: '修改悬赏数量',
      figures: [
        { before: '最多', value: peopleNumber, unit: '人领取' },
        { before: '每人最多领取', value: count, unit: '次' },
      ],
      // The values come back in the order of `figures`, so the two lists must be kept in step.
      // Both numbers travel in one edit: 5 people and 2 times become {"count":2,"peopleNumber":5},
      // and `shows` carries the same pair as fields of the reward.
      save: ([peopleNumber, count]) =>
        save({ type: 45, content: JSON.stringify({ count, peopleNumber }), shows: { peopleNumber, count } }),
    }),
}

/** Who has a part in a reward isn't chosen as for a task. */
const anybody = () => ({ mode: '' })

/** Two rows open a choice of the page's own. */
export const rowsOf = (chooseDepartments: Edit<Reward>, chooseDays: Edit<Reward>): Row[][] => [
  [
    { ...points<Reward>(can), text: ({ score }) => `${scoreOf(score)}点` },
    quantity,
    { label: '已领取数量', icon: 'check-circle', text: ({ getCount }) => getCount ?? 0 },
    {
      label: '执行时长(小时)',
      icon: 'timer',
      text: ({ duration }) => duration,
      can,
      edit: editNumber(14, 'duration', { title: '修改时长(单位小时)', required: '请输入内容' }),
    },
    hours(47, can),
    difficulty(can),
    {
      label: '悬赏部门',
      icon: 'department',
      hint: '请选择部门',
      // `name` steps in only when `title` is null or undefined; an empty title stays empty.
      items: ({ rewardDepList }) =>
        (rewardDepList ?? []).map(({ id, title, name = '' }) => ({ id, name: title ?? name })),
      can,
      edit: chooseDepartments,
    },
    {
      label: '循环日期',
      icon: 'automation',
      when: ({ cycleType }) => cycleType,
      // Each day gets its own semicolon, the last one too: 14日 and 15日 give 14日;15日;.
      text: ({ cycleTypeList }) => cycleTypeList?.map((day) => `${day};`).join(''),
      can,
      edit: chooseDays,
    },
    {
      label: '跳过休息日',
      icon: 'calendar',
      // Skipping rest days is offered for daily and monthly cycles; with another kind, or none,
      // the row is left out.
      when: ({ cycleType }) => cycleType === Cycle.daily || cycleType === Cycle.monthly,
      isOn: ({ isSkipRest }) => isSkipRest,
      can,
      edit: editSwitch(16, 'isSkipRest'),
    },
    { label: '创建时间', icon: 'clock', text: ({ createTime }) => formatTime(createTime) },
    {
      label: '撤回时间',
      icon: 'withdraw',
      text: ({ cancelTime }) => formatTime(cancelTime),
      can,
      edit: editTime(43, 'cancelTime'),
    },
  ],
  [priority(can), labels(6)],
  [participants({ can, among: anybody }), checker({ can, among: anybody, asks: false, earns: false })],
]
