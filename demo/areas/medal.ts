/*
 * Lists medals, awards them and hands them over to their winners. Publishing settles who wins,
 * stores the awards and then tells others; a winner later receives an award, which can also raise
 * achievements tied to the medal. catchUp runs before waiting medals and open questions are read,
 * and again after a medal is received. Besides the routes, area is given functions for questions,
 * profile and messages, which draw on the same awards.
 */
import type { Category, MedalAward } from '../../src/api/medal'
import { area, type Call, find, ok, refuse, stop } from '../answer'
import { plain } from '../changes'
import { achievements, catchUp, rise } from '../honours/achievements'
import type { Award } from '../honours/medal'
import {
  awardMedal,
  awardMessages,
  awards,
  awardsOf,
  medalPicture,
  medals,
  medalTypes,
  OWN,
  receiveMedal,
  showMedal,
} from '../honours/medals'
import { drawEmblem, drawPoster, picture, RAYS } from '../honours/pictures'
import { notify } from '../messages'
import { departmentsOf, departmentsUnder, need, personOf, rightOf, staffOf } from '../people'
import { textOf } from '../time'
import type { World } from '../world'

/**
 * An award carries only the id of its medal, so the medal is looked up each time, and one that is
 * gone from medals ends the request.
 */
const medalOf = (world: World, { medalId }: Award) => find(medals(world), medalId, '该奖章已停用')
const mayAward = ({ world, me }: Call) => rightOf(world, me, 'Message_Publish') > 0
/**
 * Takes the call first and the medal second, so that show(call) can be handed straight to map.
 */
const show =
  ({ world, me }: Call) =>
  (medal: ReturnType<typeof medals>[number]) =>
    showMedal(world, me.id, medal)
/**
 * Includes medals whose award has not been received yet, and lists a medal once however often it
 * was won.
 */
const ownMedals = ({ world, me }: Call) => medals(world).filter(({ id }) => awardsOf(world, me.id, id).length)

interface Published {
  medalId: string
  noticeType?: string
  remark?: string
  userIds?: string[]
  depIds?: string[]
  noticeUserIds?: string[]
}
/**
 * Anything but an array, such as a missing field, counts as an empty list, so the callers need no
 * check of their own.
 */
const listOf = (sent?: string[]) => (Array.isArray(sent) ? sent : [])

/** Whom an award is announced to, besides its winners. */
function toldOf(call: Call, { noticeType, noticeUserIds }: Published) {
  const { world, me } = call
  const own = departmentsOf(world, me).map(({ id }) => id)
  // Functions, so that only the chosen list is worked out. 1 is everybody, 2 asks staffOf for each
  // of the caller's departments, 3 takes people whose own departmentIds name one of these, and 4
  // is the people picked by hand. Any other noticeType tells nobody.
  const told: Record<string, () => string[]> = {
    1: () => world.people.map(({ id }) => id),
    2: () => own.flatMap((id) => staffOf(world, id).map((one) => one.id)),
    3: () => world.people.filter((one) => one.departmentIds.some((id) => own.includes(id))).map(({ id }) => id),
    4: () => listOf(noticeUserIds),
  }
  return told[noticeType ?? '']?.() ?? []
}

function publish(sent: Published, call: Call) {
  const { world, me } = call
  need(call, 'Message_Publish', '您没有颁发奖章的权限')
  const medal = find(medals(world), sent.medalId, '该奖章已停用')
  // Only the first department given for each id is kept, and an id that yields none adds nothing.
  const departments = listOf(sent.depIds).flatMap((id) => departmentsUnder(world, id).slice(0, 1))
  const people = medal.isDepartment
    ? departments.flatMap(({ id }) => staffOf(world, id))
    : world.people.filter(({ id }) => listOf(sent.userIds).includes(id))
  // Somebody who belongs to two of the chosen departments wins once.
  const winners = [...new Set(people.map(({ id }) => id))]
  // Applies only to medals with a score; one without may go to the person who awards it. For a
  // department medal the caller is caught here too, by being on its staff.
  if (medal.score && winners.includes(me.id)) return refuse('您也在颁发对象中，不能给自己颁发有贡献点的奖章')
  if (!winners.length) return refuse(medal.isDepartment ? '所选部门没有成员' : '请选择颁发对象')
  if (!sent.remark?.trim()) return refuse('请填写颁发原因')
  // The check for winners above makes sure there is a first award, which the notice below relies
  // on for its id.
  const [first] = awardMedal(world, medal, winners, me.id, sent.remark)
  const names = medal.isDepartment ? departments.map(({ name }) => name) : people.map(({ name }) => name)
  // Names at most three and then gives the total: with five names, the first three are followed by
  // 等 5 位.
  const text = `向${names.slice(0, 3).join('、')}${names.length > 3 ? `等 ${names.length} 位` : ''}颁发了奖章「${plain(medal.name)}」`
  const told = toldOf(call, sent).filter((id) => !winners.includes(id))
  notify(world, told, { about: 'medal', id: first!.id, text, from: me })
  return ok(null, '颁发成功')
}

function receive({ id }: { id: string }, { world, me }: Call) {
  // Searched among the caller's awards only, so the id of somebody else's is answered like one
  // that does not exist.
  const award = awardsOf(world, me.id).find((one) => one.id === id)
  if (!award || award.isReceived) return refuse('没有可领取的奖励')
  // Looked up before anything changes, so an award whose medal is gone stays unreceived.
  const medal = medalOf(world, award)
  receiveMedal(world, award, medal)
  // Only achievements that the medal names are raised here; catchUp then runs for the caller once
  // this is done.
  for (const one of achievements(world)) if (medal.achievementIds?.includes(one.id)) rise(world, me.id, one, true)
  catchUp(world, me.id)
  return ok(null, '领取成功')
}

export default area(
  {
    '/medal/categoryList': (_, { world }) => {
      const all = medals(world)
      const types = Object.entries(medalTypes).map(([id, name]) => {
        return { id, name, count: all.filter(({ typeId }) => typeId === id).length }
      })
      // The caller's own medals are no medal type, so their category is appended by hand. Without
      // any medals the answer has no categories at all.
      return ok((all.length ? [...types, { id: OWN, name: '我的奖章', count: 0 }] : []) satisfies Category[])
    },
    '/medal/getList': (
      { categoryId, top, onlyEnablePublish }: { categoryId?: string; top?: string; onlyEnablePublish?: string },
      call,
    ) => {
      // Asking for medals to award without the right to do so gives an empty list, not a refusal.
      if (onlyEnablePublish === 'true' && !mayAward(call)) return ok([])
      const all = categoryId === OWN ? ownMedals(call) : medals(call.world)
      // OWN is not the typeId of a medal, so it has to be let through here or the caller's own
      // medals would all be filtered out.
      const wanted = all.filter(({ typeId }) => !categoryId || categoryId === OWN || typeId === categoryId)
      // Without top the end is undefined and slice keeps the whole list; '3' keeps the first
      // three.
      return ok(wanted.slice(0, top ? Number(top) : undefined).map(show(call)))
    },
    '/medal/userMedalList': (_, call) => ok(ownMedals(call).map(show(call))),
    '/medal/getWaitList': (_, call) => {
      // Has to run before the medals are read, so that whatever it changes is already in this
      // answer.
      catchUp(call.world, call.me.id)
      return ok(
        medals(call.world)
          .map(show(call))
          .filter(({ receiveStatus }) => receiveStatus === 1),
      )
    },
    '/medal/permission': (_, call) => ok({ publish: mayAward(call) }),
    '/medal/publish': publish,
    '/medal/detail': ({ id }: { id: string }, call) => {
      const { world, me } = call
      const medal = find(medals(world), id, '该奖章不存在')
      // Opening a medal marks all the caller's awards of it as seen, which takes them out of the
      // questions below even while they are not received.
      for (const one of awardsOf(world, me.id, id)) one.isSeen = true
      return ok(show(call)(medal))
    },
    '/medal/receive': receive,
    '/medal/receivedetail': ({ id }: { id: string }, { world }) => {
      const award = find(awards(world), id, '该奖章已被收回')
      const { name, conditions } = medalOf(world, award)
      return ok({
        id,
        name,
        imgUrl: medalPicture(award.medalId),
        medalRemark: award.remark,
        isAuto: !!conditions,
        rewardTime: textOf(award.time),
        rewardPerson: personOf(world, award.userId) ?? stop('获奖人已离职'),
        issuePerson: personOf(world, award.issuerId) ?? { name: '', headImg: '' },
      } satisfies MedalAward)
    },
    '/medal/shareImg': ({ id }: { id: string }, { world }) => {
      // Called for its check alone: an unknown id ends the request before a poster address is
      // given out.
      find(medals(world), id)
      return ok({ url: `/res/medal/poster?id=${id}` })
    },
    '/medal/picture': ({ id }: { id: string }, { world }) => drawEmblem(find(medals(world), id), 'medal'),
    '/medal/poster': ({ id }: { id: string }, { world, me }) =>
      drawPoster(find(medals(world), id), 'medal', me.name, world.company.name),
    '/app/medal/medal-bg.png': () => picture(RAYS),
  },
  {
    questions: (world, me) => {
      catchUp(world, me.id)
      // An award is brought up only while it is neither received nor seen.
      return awardsOf(world, me.id)
        .filter(({ isReceived, isSeen }) => !isReceived && !isSeen)
        .map(({ id, medalId, time }) => ({ id, type: 2, businessId: medalId, time }))
    },
    // Counts different medals, not awards: three awards of two medals make 2.
    profile: (world, { id }) => ({ honourCount: new Set(awardsOf(world, id).map(({ medalId }) => medalId)).size }),
    messages: awardMessages,
  },
)
