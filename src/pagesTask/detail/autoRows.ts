// An automated task's rows. Those of rewards stand only where it issues some.
import { editDepartments, editSwitch, refused } from '@/common/edits'
import type { Edit, Field } from '@/common/fields'
import { formatTime } from '@/common/mapp/format'
import { checker, executors, initiator, participants } from '@/common/task/people'
import { difficulty, hours, labels, points, priority } from '@/common/task/rows'
import { type AutoTask, mayEdit } from './autoTask'

type Row = Field<AutoTask>
const can = mayEdit
const issuesRewards = ({ type }: AutoTask) => type === 1

/** The service tells the department's name alone: which one it is, is known once it has been chosen here. */
function rewardDepartment(): Row {
  // Shared by present and the edit below, and kept as long as this row exists. It holds the id
  // that the task itself lacks.
  let last: { id: string; name: string }[] = []
  // If the name changes by other means, the remembered department no longer matches and none
  // counts as chosen.
  const present = ({ rewardDepName }: AutoTask) => last.filter(({ name }) => name === rewardDepName)
  return {
    label: '悬赏部门',
    icon: 'department',
    hint: '选择部门',
    text: ({ rewardDepName }) => rewardDepName,
    can,
    edit: editDepartments<AutoTask>(
      present,
      ([one], task) => {
        // No choice, or the same one again, returns nothing to save. Before the first choice here
        // present is empty, so even the department already shown would be sent.
        if (!one || present(task)[0]?.id === one.id) return
        last = [one]
        return { type: 22, content: one.id, shows: { rewardDepName: one.name } }
      },
      { multiple: false, type: 'selectDep', value: 0 },
    ),
  }
}

/**
 * limit is declared further down; that works because function declarations are hoisted, while a
 * const would fail as the module loads.
 */
const ofRewards: Row[] = [
  { label: '创建时间', icon: 'calendar', text: ({ createTime }) => formatTime(createTime) },
  limit('peopleNumber', '悬赏人数', '人', '修改领取人数'),
  limit('count', '每人领取次数', '次', '修改每人领取次数'),
  {
    label: '撤回时长',
    icon: 'withdraw',
    // Days appear from 24 hours up: 30 gives 1天6小时, 48 gives 2天0小时 and 5 just 5小时. A missing time
    // counts as 0.
    text: ({ cancelTime = 0 }) => `${cancelTime >= 24 ? `${Math.floor(cancelTime / 24)}天` : ''}${cancelTime % 24}小时`,
    can,
    edit: ({ cancelTime = 0 }, { ask, save }) =>
      ask({
        kind: 'figures',
        title: '修改撤回时长',
        figures: [
          { value: Math.floor(cancelTime / 24), unit: '天' },
          { value: cancelTime % 24, unit: '小时', max: 23 },
        ],
        save: async ([days = 0, hours = 0]) => {
          // The two figures become hours again: 2 days and 5 hours give 53. A total of 0 is
          // refused here and never reaches the service.
          const whole = 24 * days + hours
          return whole
            ? save({ type: 43, content: String(whole), shows: { cancelTime: whole } })
            : refused('撤回时长至少1小时')
        },
      }),
  },
]

/** The service takes both limits together. */
function limit(key: 'peopleNumber' | 'count', label: string, unit: string, title: string): Row {
  return {
    label,
    icon: key === 'count' ? 'frequency' : 'users',
    text: (task) => `${task[key] ?? 0}${unit}`,
    can,
    edit: ({ count, peopleNumber }, { ask, save }) =>
      ask({
        kind: 'number',
        title,
        required: '请输入内容',
        save: (typed) => {
          // The typed figure goes over the old one while the other limit is sent along unchanged.
          // With count 2 and peopleNumber 5, typing 8 for the people sends 2 and 8, but shows
          // holds only peopleNumber.
          const shows = { [key]: Number(typed) }
          return save({ type: 45, content: JSON.stringify({ count, peopleNumber, ...shows }), shows })
        },
      }),
  }
}

/** Whose approval an executor still needs. */
function waiting({ executorList }: AutoTask, id: string) {
  // Without an entry at auditStatus 0 this stays undefined, and so does the mark.
  const waits = executorList.find((one) => one.executor.id === id && one.auditStatus === 0)
  // Approvers A and B give 待A、B审批. A missing or empty list gives no names, and the text falls back
  // to 审批.
  const names = waits?.waitAuditorList?.map(({ name }) => name).join('、')
  return waits && { text: '审批中', title: '审批提示', about: names ? `待${names}审批` : '审批' }
}
/**
 * Made once outside rowsOf, which spreads it into a row of its own and adds the marks.
 */
const charged = executors<AutoTask>({ can })

/**
 * Each call makes a new department row that has forgotten the last choice, so the result should be
 * kept, not built again for every change of the task.
 */
export const rowsOf = (editRule: Edit<AutoTask>): Row[][] => [
  [
    { label: '发送规则', icon: 'automation', text: ({ showTimeStr }) => showTimeStr, can, edit: editRule },
    {
      label: '下次发送',
      icon: 'clock',
      when: ({ nextSendTimeStr }) => nextSendTimeStr,
      text: ({ nextSendTimeStr }) => nextSendTimeStr,
    },
    points(can),
    {
      label: '结果要求',
      icon: 'check-item',
      about: '设置完成任务是否需要上传附件',
      isOn: ({ completeAttachment }) => completeAttachment,
      can,
      edit: editSwitch(44, 'completeAttachment'),
    },
    hours(49, can),
    difficulty(can),
  ],
  [rewardDepartment(), ...ofRewards].map((row) => ({ ...row, when: issuesRewards })),
  [priority(can), labels(3)],
  [
    initiator(),
    {
      ...charged,
      // Exactly the reverse of the condition on the reward rows: a task shows either those or its
      // executors.
      when: (task) => !issuesRewards(task),
      items: (task) => (charged.items?.(task) ?? []).map((one) => ({ ...one, mark: waiting(task, one.id) })),
    },
    participants({ can }),
    checker({ can, asks: false, earns: false }),
  ],
]
