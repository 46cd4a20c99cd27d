// Points that the company grants by itself, and the certifications that go with them.

import type { IdentityApplication } from '../../src/api/basicIdentity'
import type { BaseItem, BaseType } from '../../src/api/contribution'
import { area, type Call, find, ok, type PageAsked, page, refuse } from '../answer'
import { plain } from '../changes'
import { attach, attachmentsOf } from '../files'
import { type Identity, identities } from '../identities'
import { notify } from '../messages'
import { otherWork } from '../pending'
import { personOf } from '../people'
import { textOf } from '../time'

/** Each type with its items: a name, the points and how often they are given. */
const TYPES: [name: string, typeId: number, items: string, more?: Partial<BaseType>][] = [
  ['岗位', 1, '岗位基础贡献 30 3，值班岗位津贴 2 1，项目负责人 20 3'],
  ['学历', 2, '大专 5 3，本科 10 3，硕士 20 3，博士 30 3'],
  ['司龄', 3, Array.from({ length: 30 }, (_, year) => `满${year + 1}年 ${10 * (year + 1)} 4`).join('，')],
  ['职称', 4, '', { enable: false }],
  ['技能证书', 5, '注册安全工程师 15 3，特种设备作业证 8 3，证书过期未复审 -3 2', { scoreTypeId: 'skills' }],
  ['语言能力', 5, '英语六级 5 3，日语一级 8 3', { scoreTypeId: 'languages' }],
]
/**
 * What a type has of its own is spread last, so 职称 overrides the default and comes out as not
 * enabled. The text of the items is left out here and served by a path of its own.
 */
const types = TYPES.map(([name, typeId, , more]): BaseType => ({ name, typeId, enable: true, ...more }))
/**
 * Items are parted by a full-width comma and their three fields by single spaces, so a name can
 * hold neither. '大专 5 3，本科 10 3' becomes 大专 with score 5 and style 3, and 本科 with score 10 and
 * style 3.
 */
const itemsOf = (text: string) =>
  text.split('，').flatMap((item): BaseItem[] => {
    const [name, score, style] = item.split(' ')
    // Splitting a text without items still gives one empty piece. It has no name and is dropped,
    // so such a type has an empty list.
    return name ? [{ name, score: Number(score), style: Number(style) }] : []
  })

/**
 * Indexed by the status of an identity: 0 waits, 1 has passed, 2 was turned down. The order must
 * stay as it is.
 */
const STATES = ['待审核', '已通过', '已驳回']
const titleOf = ({ typeName, name }: Identity) => `申请${typeName}认证「${name}」`
/**
 * The one rule for who may decide: only the auditor, and only while the status is 0. The buttons
 * in show and the check in decide both use it, so nobody is offered what would then be refused.
 */
const mayDecide = ({ status, auditorId }: Identity, { me }: Call) => !status && auditorId === me.id

/**
 * Files are kept under two ids: those of the applicant under the id of the application, those of
 * the refusal under the same id with '-rebuttal' behind it.
 */
function show(one: Identity, call: Call): IdentityApplication {
  const { world, me } = call
  const buttons = [
    { name: 'pass', title: '通过' },
    { name: 'rebut', title: '驳回' },
  ]
  return {
    id: one.id,
    title: titleOf(one),
    applyUser: personOf(world, one.userId)!,
    auditUser: personOf(world, one.auditorId),
    typeName: `${one.typeName}认证 / ${one.name}`,
    status: one.status,
    statusStr: STATES[one.status]!,
    addTime: textOf(one.time),
    applyInfo: { reason: one.reason, attachs: attachmentsOf(world, one.id, me) },
    rebutInfo: { reason: one.rebuttal, attachs: attachmentsOf(world, `${one.id}-rebuttal`, me) },
    operateBtnList: mayDecide(one, call) ? buttons : [],
  }
}

const GONE = '认证申请不存在'
/**
 * Both decisions end here. It changes the stored application, then tells the applicant.
 */
function decide(id: string, status: 1 | 2, call: Call, rebuttal = '') {
  const one = find(identities(call.world), id, GONE)
  // Also met by somebody who is not the auditor, with the same text. It has to stand before the
  // change, or a second call could turn a decision round and send another message.
  if (!mayDecide(one, call)) return refuse('该认证申请已处理')
  // From here on mayDecide is false for this application, and it drops out of pending and
  // unfinished, which look for status 0.
  Object.assign(one, { status, rebuttal })
  const text = `${status === 1 ? '通过' : '驳回'}了您的${plain(one.typeName)}认证「${plain(one.name)}」`
  notify(call.world, [one.userId], { about: 'identity', id, text, from: call.me })
  return ok(null, status === 1 ? '审核通过' : '已驳回')
}

export default area(
  {
    '/score/score/baseTypeList': (_, { world }) => ok(world.hasSamples ? types : []),
    '/score/typeItem/getList': (asked: PageAsked & Record<'typeId' | 'scoreTypeId', string>) => {
      // The typeId alone is not enough, because 技能证书 and 语言能力 are both 5 and differ only in
      // scoreTypeId. A type that has none is found only if none is asked for.
      const type = TYPES.find(
        ([, typeId, , more]) => String(typeId) === asked.typeId && more?.scoreTypeId === asked.scoreTypeId,
      )
      // A type that is not found gives an empty page, not an error.
      return page(itemsOf(type?.[2] ?? ''), asked)
    },
    '/score/score/GetBaseTypeApplyInfo': ({ id }: { id: string }, call) =>
      ok(show(find(identities(call.world), id, GONE), call)),
    '/score/score/BaseTypeAuthPass': ({ id }: { id: string }, call) => decide(id, 1, call),
    '/score/score/BaseTypeAuthRebut': (
      { id, content = '', attachs = [] }: { id: string; content?: string; attachs?: string[] },
      call,
    ) => {
      // Trimmed after decoding, so a reason of nothing but blanks is refused before anything has
      // changed.
      const reason = decodeURIComponent(content).trim()
      if (!reason) return refuse('原因不能为空')
      const answer = decide(id, 2, call, reason)
      attach(call.world, `${id}-rebuttal`, attachs)
      return answer
    },
  },
  {
    // Applications that wait for this person as their auditor, in the form that the list of open
    // work shares with other areas.
    pending: (world, me) =>
      identities(world)
        .filter(({ status, auditorId }) => !status && auditorId === me.id)
        .map((one) =>
          otherWork(world, {
            type: 7,
            typeStr: `${one.typeName}认证`,
            operateId: one.id,
            fromId: one.userId,
            time: one.time,
            remark: titleOf(one),
            action: '审批',
            isReview: true,
          }),
        ),
    // The same applications as in pending, but as things that can be handed to somebody else.
    unfinished: (world, { id }) =>
      identities(world)
        .filter(({ status, auditorId }) => !status && auditorId === id)
        .map((one) => {
          // The applicant is named as an exception, since otherwise the application could land
          // with the person who made it.
          return {
            about: 'identity',
            id: one.id,
            title: titleOf(one),
            except: [one.userId],
            // Writes to the stored application itself, so the buttons, the check in decide and the
            // pending list all follow the new auditor at once.
            give: (to) => (one.auditorId = to),
          }
        }),
    // Ends what a person still had waiting as an applicant. Decided applications keep their
    // status, and what the person had to audit is left to unfinished.
    ends(world, me) {
      const own = identities(world).filter(({ status, userId }) => !status && userId === me.id)
      for (const one of own) Object.assign(one, { status: 2, rebuttal: '已离职' })
    },
    // Read from the applications that have passed rather than stored, and dated by the time of the
    // application, not of the decision.
    messages: (world) =>
      identities(world)
        .filter(({ status }) => status === 1)
        .map(({ id, userId, time, typeName, name }) => {
          return {
            about: 'identity',
            id,
            to: [userId],
            time,
            text: `您的${plain(typeName)}认证「${plain(name)}」已通过审核`,
          }
        }),
  },
)
