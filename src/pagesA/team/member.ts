// What a member's card shows, and what an administrator may do with it.
import * as organisation from '@/api/organisation'
import { editDepartments, editText } from '@/common/edits'
import type { Edit, Field } from '@/common/fields'
import type { Operated, Operations } from '@/common/operations'
import { ask } from '@/platform/pages/page'
import { answerOf } from '@/service/request'

export type Member = organisation.MemberRecord & Pick<Operated, 'operateBtns'>

/**
 * Decides which steps a status offers. A status that isn't listed has neither text nor steps,
 * which the readers below allow for with ?. and a fallback.
 */
const STATUSES: Record<number, { text: string; steps: (keyof typeof STEPS)[] }> = {
  0: { text: '新申请', steps: [] },
  1: { text: '在职', steps: ['dismiss', 'freeze'] },
  2: { text: '冻结', steps: ['dismiss', 'unfreeze'] },
  [-1]: { text: '离职', steps: ['delete'] },
}
const STEPS = { dismiss: '离职', freeze: '冻结', unfreeze: '解冻', delete: '删除' }

/** The steps that a member's status allows, as other records bring their buttons. */
export const withSteps = (member: organisation.MemberRecord): Member => ({
  ...member,
  operateBtns: STATUSES[member.status]?.steps.map((name) => ({ name, title: STEPS[name], icon: '', color: '' })) ?? [],
})

/** One call does both: it would undo what a colleague, or a lost answer, has done already. */
const freezing =
  (what: string, wanted: number) =>
  ({ id, trueName }: Member) => ({
    question: `您确定将【${trueName}】${what}？`,
    // Reads the status afresh before calling, since the card may be out of date. If two
    // administrators freeze a member of status 1, the second finds 2 here and stops; calling
    // freeze again would set the member free.
    async post() {
      const offline = '成员状态更新失败，请重试'
      const now = await answerOf(organisation.getMember({ memberId: id }), offline)
      // Just the reading has failed and no change was sent, so isUnheard is set to false whatever
      // the reading gave.
      if (now.statusCode !== 100) return { ...now, isUnheard: false }
      // The answer keeps its status of 100, so the wanted state counts as reached and the new
      // message tells that it was so already.
      if (now.data.status === wanted) return { ...now, msg: `该成员已${what}` }
      return answerOf(organisation.freeze({ id }), offline)
    },
  })
export const OPERATIONS: Operations<Member> = {
  dismiss: ({ id, trueName }) => ({
    title: `将【${trueName}】离职`,
    asks: {
      warning:
        '成员设置为离职，其正在执行的任务、作为创建者共享给他人的便签包、负责的项目 系统自动移交给离职成员的直属上级，请谨慎操作！',
      hint: '请输入该成员的离职原因，离职原因会在平台中记录',
      maxlength: 200,
      required: '离职评定内容不能为空',
    },
    post: (remark) => answerOf(organisation.dismiss({ ids: [id], remark }), '成员离职处理失败，请重试'),
  }),
  freeze: freezing('冻结', 2),
  unfreeze: freezing('解冻', 1),
  // Offered for status -1 alone, so a member has to be dismissed before being deleted.
  delete: ({ id, trueName }) => ({
    title: `将【${trueName}】删除`,
    asks: {
      warning: '用户一经删除,其历史数据也将清除且不可恢复，请谨慎操作！',
      hint: '请输入删除该成员的原因',
      maxlength: 200,
      required: '删除原因不能为空',
    },
    post: (reason) => answerOf(organisation.deleteMember({ id, reason }), '删除成员失败，请重试'),
    closes: true,
  }),
}

const EDUCATIONS = ['初中', '高中', '中专', '大专', '本科', '硕士', '博士', '博士后']

/**
 * Opens the role page with the present roles and sends the ids of all that come back, not just the
 * changes. A role lost on that page would therefore be taken from the member. Without an answer
 * nothing is saved; an empty list is still sent.
 */
const editRoles: Edit<Member> = async ({ roleList }, { save }) => {
  const roles = await ask<organisation.Role[]>('/pagesA/team/role', {}, roleList)
  if (roles) await save({ type: 2, content: JSON.stringify(roles.map(({ id }) => id)) })
}
/**
 * The choices are numbered from 1 and come back as text. Choosing 外部成员 gives '2', which is sent as
 * 'true'; shows carries the same value as a boolean for the card.
 */
const editExternal: Edit<Member> = ({ isExternal }, { ask, save }) =>
  ask({
    kind: 'choice',
    title: '外部成员',
    value: isExternal ? 2 : 1,
    choices: ['正式成员', '外部成员'].map((text, at) => ({ text, value: at + 1 })),
    save: (value) => save({ type: 7, content: String(value === '2'), shows: { isExternal: value === '2' } }),
  })
/**
 * The number sent is the place in EDUCATIONS plus one: 本科 stands at index 4, goes out as 5, and 5
 * - 1 finds its name again. An unknown or missing education gives 0, which matches no choice. The
 * order of that list must therefore stay as it is.
 */
const editEducation: Edit<Member> = ({ eduName }, { ask, save }) =>
  ask({
    kind: 'choice',
    title: '学历',
    value: EDUCATIONS.indexOf(eduName ?? '') + 1,
    choices: EDUCATIONS.map((text, at) => ({ text, value: at + 1 })),
    save: (content) => save({ type: 5, content, shows: { eduName: EDUCATIONS[Number(content) - 1] } }),
  })
const editJoinedDate: Edit<Member> = ({ joinedDate }, { ask, save }) =>
  ask({
    kind: 'date',
    mode: 'date',
    minDate: -1,
    value: joinedDate ?? '',
    // An unchanged day gives true at once, without a request.
    save: async (day) => day === joinedDate || save({ type: 6, content: day, shows: { joinedDate: day } }),
  })

/**
 * Ids are made strings here, so that the editor compares and returns them in one form.
 */
const named = ({ depList }: Member) => depList.map(({ id, name }) => ({ id: String(id), name }))

/** Also who leaves has these. */
export const account: Field<Member> = { label: '账号', text: ({ userName }) => userName }
export const phone: Field<Member> = { label: '联系方式', when: ({ phone }) => phone, text: ({ phone }) => phone }

/**
 * The status row can't be edited by itself: what happens on a tap is passed in as changeStatus,
 * and the row can be tapped only while withSteps has left at least one step. A member of status 0
 * has none. The numbers given as type tell the service which field is meant, so each edit must
 * keep its own.
 */
export const fieldsOf = (changeStatus: () => unknown): Field<Member>[] => [
  account,
  {
    label: '部门',
    items: named,
    edit: editDepartments(
      named,
      (departments) => ({ type: 1, content: JSON.stringify(departments.map(({ id }) => id)) }),
      { alone: true },
    ),
  },
  { label: '平台角色', text: ({ roleName }) => roleName, edit: editRoles },
  { label: '外部成员', text: ({ isExternal }) => (isExternal ? '是' : '否'), edit: editExternal },
  {
    label: '工作状态',
    text: ({ status }) => STATUSES[status]?.text,
    can: ({ operateBtns }) => !!operateBtns?.length,
    edit: changeStatus,
  },
  phone,
  {
    label: '邮箱',
    text: ({ email }) => email,
    hint: '请设置邮箱',
    edit: editText(4, 'email', { title: '邮箱', hint: '请设置邮箱', required: '请设置邮箱', line: 'email' }),
  },
  { label: '学历', text: ({ eduName }) => eduName, hint: '请设置学历', edit: editEducation },
  { label: '入职时间', text: ({ joinedDate }) => joinedDate, hint: '请设置入职时间', edit: editJoinedDate },
]
