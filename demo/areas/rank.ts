/*
 * Builds the rankings of people, departments and medals, and keeps the likes given in them. Most
 * answers take the same path: `scoresOf` or the awards give the figures for a span of time,
 * `staff` gives the people to compare, and `ranked` joins them into a list that is then cut to
 * length. The type numbers tie the rankings to their likes, since a list and the handler for likes
 * must use the same number and `bizId` to reach the same fans. Those fans are counted again in the
 * profile that the second argument of `area` offers.
 */
import type { CommendedPerson, MedalRanking, RankCategory, TopDepartment, TopPerson } from '../../src/api/rank'
import type { MemberCard } from '../../src/api/user'
import { area, type Call, find, ok, refuse } from '../answer'
import { idOf } from '../company'
import { awards, awardsOf, medalPicture, medals } from '../honours/medals'
import { type Asked, daysAsked, ranked, rankFans, rounded, scoresOf, staff } from '../honours/rankings'
import { notify } from '../messages'
import { departmentsOf, portrait } from '../people'
import { type Points, thisWeek } from '../points'
import { sampleMessages } from '../samples'
import { shared } from '../shares'
import { dayOf } from '../time'
import type { World } from '../world'
import { customRankings } from './rankCustom'

/**
 * Worked out anew at each call, so the span moves on with the calendar. It runs from the first to
 * the seventh day of the week.
 */
const week = () => ({ startTime: thisWeek()[0], endTime: thisWeek()[6] })
/** As the tabs of the best six are numbered: what they count, and as what their likes do. */
const KINDS: Record<string, { kind: Points['kind']; rankType: number; likes: number }> = {
  1: { kind: 'task', rankType: 1, likes: 3 },
  3: { kind: 'report', rankType: 3, likes: 4 },
  4: { kind: 'behaviour', rankType: 4, likes: 5 },
}
/**
 * Likes are looked up by these numbers, so they must differ from each other and from the `likes`
 * in `KINDS`; otherwise two rankings would share their fans.
 */
const MEDALS = 6
const ONE_MEDAL = 9

/**
 * Names paired with a reason for praise, which may be empty. The names are turned into ids by
 * `idOf` and show only in a world with samples.
 */
const COMMENDED: [name: string, content: string][] = [
  ['许晴', '连续拿下三个重点客户'],
  ['马超群', '修复支付页重复扣款，挽回客户信任'],
  ['杜鹃', ''],
]
const COMMENDED_DEPARTMENTS = ['客户服务部', '前端组']

/**
 * Ranks departments by points per head, highest first. Those without a parent are left out, and so
 * are those whose rate comes to 0.
 */
function efficiencies(world: World, asked: Asked): TopDepartment[] {
  const scores = scoresOf(world, asked)
  return world.departments
    .filter(({ parentId }) => parentId)
    .map(({ id, name }) => {
      const people = staff(world, asked, String(id))
      const sum = people.reduce((all, one) => all + (scores.get(one.id) ?? 0), 0)
      // Scores of 30 and 15 in a department of three give 45 / 3 = 15: people without points count
      // in the divisor. An empty department divides by 1 instead of 0, gets 0 and is dropped by
      // the filter below.
      return { depId: String(id), depName: name, efficiencyRate: rounded(sum / (people.length || 1)) }
    })
    .filter(({ efficiencyRate }) => efficiencyRate)
    .sort((one, other) => other.efficiencyRate - one.efficiencyRate)
}

/**
 * Ranks people by how often they were given one medal in the span asked for, and keeps the best
 * six. The department is split off from the dates because `staff` takes it separately.
 */
function medalRanking(call: Call, medalId: string, { depId, ...asked }: Asked & { depId?: string }) {
  const { world } = call
  const { id, name, remark } = find(medals(world), medalId, '该奖章已停用')
  const { from, to } = daysAsked(asked)
  // Both ends belong to the span, and an empty `to` leaves it open. The days are compared as text,
  // so they have to be written in the same form.
  const isIn = (day: string) => day >= from && (!to || day <= to)
  const given = awards(world).filter((one) => one.medalId === id && isIn(dayOf(one.time)))
  const count = (userId: string) => given.filter((one) => one.userId === userId).length
  const figure = (person: { id: string }) => ({ place: count(person.id), medalCount: count(person.id) })
  // The medal's id goes along as `bizId`, so each medal has its own likes for the same person.
  const best = ranked(call, staff(world, asked, depId), figure, { type: ONE_MEDAL, bizId: id })
  return { id, name, remark, imgUrl: medalPicture(id), topSixUserList: best.slice(0, 6) } satisfies MedalRanking
}

export default area(
  {
    '/rank/init': (_, { world }) =>
      ok({
        categoryList: [
          { id: 'rank-people', type: 0, name: '个人贡献排行榜' },
          { id: 'rank-departments', type: 1, name: '部门排行榜' },
          { id: 'rank-medals', type: 2, name: '奖章排行榜' },
          ...customRankings(world).map(({ id, name }) => ({ id, type: 3, name })),
        ] satisfies RankCategory[],
      }),

    '/rank/personRank': (_, call) => {
      const scores = scoresOf(call.world, week())
      const figure = ({ id, position }: { id: string; position: string }) => {
        // `place` carries the exact sum and `score` the rounded one that is shown, so people who
        // look equal may still differ in place.
        return { place: scores.get(id) ?? 0, score: rounded(scores.get(id)), describe: position }
      }
      return ok(ranked(call, staff(call.world, week()), figure, { type: 0 }).slice(0, 3) satisfies TopPerson[])
    },
    '/score/commend/getComList': (_, { world }) => {
      const scores = scoresOf(world, week())
      // Keeps the order of `COMMENDED`. A name that matches nobody on this week's staff simply
      // gives no entry.
      const chosen = COMMENDED.flatMap(([name, content]) =>
        staff(world, week())
          .filter(({ id }) => world.hasSamples && id === idOf(name))
          .map((one) => ({
            id: one.id,
            name: one.name,
            headImg: portrait(one),
            score: rounded(scores.get(one.id)),
            content,
          })),
      )
      return ok(chosen satisfies CommendedPerson[])
    },
    '/score/ranking/getTopSixUser': ({ type = '', ...asked }: Asked & { type?: string }, call) => {
      // An unknown or absent type falls back to the tasks.
      const { kind, rankType, likes } = KINDS[type] ?? KINDS[1]!
      // Points of another kind count as 0. Someone with 3 points from tasks and 5 from reports has
      // 5 under type 3.
      const scores = scoresOf(call.world, asked, (one) => (one.kind === kind ? one.score : 0))
      const figure = ({ id }: { id: string }) => ({
        place: scores.get(id) ?? 0,
        score: rounded(scores.get(id)),
        rankType,
      })
      return ok(ranked(call, staff(call.world, asked), figure, { type: likes }).slice(0, 6))
    },
    '/score/ranking/getMedalRankUserList': ({ depId }: { depId?: string }, call) => {
      const figure = ({ id }: { id: string }) => {
        // A set, so a medal received twice counts once: this list ranks by different medals, while
        // the one for a single medal counts every award.
        const own = new Set(awardsOf(call.world, id).map(({ medalId }) => medalId))
        return { place: own.size, medalList: [...own].map((medalId) => ({ id: medalId, img: medalPicture(medalId) })) }
      }
      return ok(ranked(call, staff(call.world, {}, depId), figure, { type: MEDALS }).slice(0, 10))
    },
    '/rank/personTotalRank': ({ dId, ...asked }: Asked & { dId?: string }, { world }) => {
      const scores = scoresOf(world, asked)
      // The full list: nobody is cut off, and people without points appear with 0. Only the first
      // department of each person is named.
      const list = staff(world, asked, dId)
        .map((one) => ({
          name: one.name,
          depName: departmentsOf(world, one)[0]?.name ?? '',
          score: rounded(scores.get(one.id)),
        }))
        .sort((one, other) => other.score - one.score)
      return ok({ list })
    },

    '/rank/depRank': (_, { world }) => ok(efficiencies(world, week()).slice(0, 3)),
    '/score/commend/GetComDepList': (_, { world }) =>
      ok(efficiencies(world, week()).filter(({ depName }) => COMMENDED_DEPARTMENTS.includes(depName))),
    '/rank/depTotalRank': (asked: Asked, { world }) => ok({ list: efficiencies(world, asked) }),

    '/score/ranking/GetMedalRankList': ({ medalId, ...asked }: Asked & { medalId?: string; depId?: string }, call) => {
      // One medal if asked for, otherwise a ranking for each medal in the store. The dates and the
      // department apply to all of them alike.
      const wanted = medalId ? [medalId] : medals(call.world).map(({ id }) => id)
      return ok(wanted.map((id) => medalRanking(call, id, asked)))
    },

    '/rank/liked': ({ object, bizId = '', type }: { object: string; bizId?: string; type: string }, { world, me }) => {
      const person = find(world.people, object, '该成员已离职')
      // Refuses 0 and what is no number. 0 is the type under which the weekly list of people is
      // ranked, so that list takes no likes.
      if (!Number(type)) return refuse('该排行榜不能点赞')
      const { key, fans } = rankFans(world, type, bizId, person.id)
      // `delete` answers whether the caller was among the fans, so one call both takes a like back
      // and detects a new one. The first call finds nobody, adds the caller and notifies the
      // person; a second removes the like and stays silent.
      const liked = !fans.delete(me.id)
      if (liked) fans.add(me.id)
      if (liked) notify(world, [person.id], { about: 'like', id: key, text: '在排行榜中赞了您', from: me })
      return ok({ count: fans.size, liked })
    },
    '/user/userManage/getBaseInfo': ({ id }: { id: string }, { world }) => {
      const person = find(world.people, id, '该成员不存在')
      // Each contributor to the profile adds its own fields; where two use the same name, the
      // later one wins. With none at all an empty object remains, and the level falls back to 0
      // and no name.
      const level = Object.assign({}, ...shared('profile').map((ask) => ask(world, person)))
      const own = new Set(awardsOf(world, id).map(({ medalId }) => medalId))
      return ok({
        id,
        trueName: person.name,
        headImg: portrait(person),
        depList: departmentsOf(world, person).map(({ name }) => ({ name })),
        designLevel: level.designLevel ?? 0,
        designName: level.designName ?? '',
        honours: [...own].map((medalId) => ({ img: medalPicture(medalId) })),
      } satisfies MemberCard)
    },
  },
  {
    // Adds up a person's likes over four rankings: 2, 0, 1 and 3 make 6. Likes in the ranking of a
    // single medal aren't among them, as they are kept under `ONE_MEDAL` and the medal's id.
    profile: (world, { id }) => {
      const likes = [3, 4, 5, MEDALS].map((type) => rankFans(world, type, '', id).fans.size)
      return { likeCount: likes.reduce((sum, one) => sum + one, 0) }
    },
    messages: sampleMessages([0.4, 'like', 'apply-2', '等同事赞了您的贡献', '李思涵']),
  },
)
