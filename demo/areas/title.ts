// Title levels, and the promotions that people are told of.
import { area, find, ok, refuse } from '../answer'
import { levelsFor, promote, promotions, standing } from '../levels'

export default area(
  {
    '/score/score/designList': (_, { world, me }) => ok(levelsFor(world, me.id)),
    '/user/userManage/nextTitle': (_, { world, me }) => {
      // At the highest level there is no next one.
      const { next } = standing(world, me.id)
      return next ? ok(next) : refuse('您已达到最高等级')
    },
    '/score/title/changeDetail': ({ changeId }: { changeId: string }, { world }) =>
      ok(find(promotions(world), changeId, '晋级记录不存在')),
    '/score/title/changeRead': ({ changeId }: { changeId: string }, { world, me }) => {
      // The id must belong to a promotion of the user himself. With anybody else's nothing is
      // marked, and the answer is the same.
      for (const one of promotions(world)) if (one.id === changeId && one.userId === me.id) one.isRead = true
      return ok()
    },
  },
  {
    tick: promote,
    profile: (world, { id }) => {
      // At the top level next is undefined, and so are nextScore and nextTitle.
      const { now, next } = standing(world, id)
      return {
        designName: now.name,
        designLevel: now.level,
        nowLevelScore: now.minValue,
        nextScore: next?.minValue,
        nextTitle: next,
      }
    },
    // Asks about the user's own promotions whose time has come and that he has not read. One with
    // a later time stays back until then, and changeRead takes it off the list.
    questions: (world, me) =>
      promotions(world)
        .filter(({ userId, time, isRead }) => userId === me.id && time <= Date.now() && !isRead)
        .map(({ id, time }) => ({ id, type: 3, businessId: id, time })),
  },
)
