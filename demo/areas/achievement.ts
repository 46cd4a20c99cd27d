/*
 * Answers for achievements: what there is, how far the asker has come, and the rewards and
 * pictures that go with it. Lists run catchUp before they read the gains, and receiving a reward
 * runs it again afterwards. The gains are shared state: opening an achievement marks them as seen,
 * which also ends the workbench's question about them.
 */
import type { AchievementAward, Achievement as Shown } from '../../src/api/achievement'
import { area, type Call, find, ok, refuse, stop } from '../answer'
import {
  achievements,
  achievementTypes,
  catchUp,
  gainMessages,
  gains,
  receiveLevel,
  showAchievement,
} from '../honours/achievements'
import { achievementPicture, OWN } from '../honours/medals'
import { drawEmblem, drawPoster } from '../honours/pictures'
import { personOf } from '../people'
import { textOf } from '../time'

/**
 * The type id travels beside the shown form, so that `fits` can choose by either: the type for an
 * ordinary list, the level for the asker's own achievements.
 */
function all({ world, me }: Call, fits: (one: Shown, typeId: string) => boolean) {
  catchUp(world, me.id)
  return achievements(world)
    .map((one) => [showAchievement(world, me.id, one), one.typeId] as const)
    .filter(([shown, typeId]) => fits(shown, typeId))
    .map(([shown]) => shown)
}
const isGained = ({ currentLevel }: Shown) => currentLevel > 0

export default area(
  {
    '/achievement/typeList': (_, { world }) => {
      const types = Object.entries(achievementTypes).map(([id, name]) => ({ id, name, count: 0 }))
      // Without any achievements even the asker's own category is left out, and the list of types
      // is empty.
      return ok(achievements(world).length ? [...types, { id: OWN, name: '我的成就', count: 0 }] : [])
    },
    '/achievement/list': ({ id }: { id: string }, call) =>
      ok(all(call, (one, typeId) => (id === OWN ? isGained(one) : typeId === id))),
    '/achievement/myMedalList': (_, call) => ok(all(call, isGained)),
    '/achievement/detail': ({ id }: { id: string }, { world, me }) => {
      const achievement = find(achievements(world), id, '该成就不存在')
      // The id is the achievement's, not a gain's, so this marks the asker's gains at every level
      // of it.
      for (const one of gains(world)) if (one.userId === me.id && one.achievementId === id) one.isSeen = true
      return ok(showAchievement(world, me.id, achievement))
    },
    '/achievement/receive': ({ id }: { id: string }, { world, me }) => {
      // Here the id is that of a gain, and it must be the asker's own. One that was already
      // received is refused, so a reward can't be taken twice.
      const gain = gains(world).find((one) => one.id === id && one.userId === me.id)
      if (!gain || gain.isReceived) return refuse('没有可领取的奖励')
      receiveLevel(world, gain, find(achievements(world), gain.achievementId, '该成就已停用'))
      catchUp(world, me.id)
      return ok(null, '领取成功')
    },
    '/achievement/receivedetail': ({ id }: { id: string }, { world }) => {
      const { achievementId, level, userId, time } = find(gains(world), id, '该成就已被收回')
      const { name, levels } = find(achievements(world), achievementId, '该成就已停用')
      // Levels count from 1 and the array from 0: level 3 reads its conditions from `levels[2]`.
      return ok({
        id,
        name: `${name} Lv.${level}`,
        imgUrl: achievementPicture(achievementId),
        remark: levels[level - 1]!.conditions.map(({ remark }) => remark).join('，'),
        receiveTime: textOf(time),
        rewardPerson: personOf(world, userId) ?? stop('获奖人已离职'),
      } satisfies AchievementAward)
    },
    '/achievement/shareImg': ({ id }: { id: string }, { world }) => {
      // Called only for its check that the achievement exists; the result isn't used.
      find(achievements(world), id)
      return ok({ url: `/res/achievement/poster?id=${id}` })
    },
    '/achievement/picture': ({ id }: { id: string }, { world }) =>
      drawEmblem(find(achievements(world), id), 'achievement'),
    '/achievement/poster': ({ id }: { id: string }, { world, me }) =>
      drawPoster(find(achievements(world), id), 'achievement', me.name, world.company.name),
  },
  {
    // A gain is asked about until it is either received or seen. Once seen it can still be
    // received.
    questions: (world, me) =>
      gains(world)
        .filter(({ userId, isReceived, isSeen }) => userId === me.id && !isReceived && !isSeen)
        .map(({ id, achievementId, time }) => ({ id, type: 4, businessId: achievementId, time })),
    messages: gainMessages,
  },
)
