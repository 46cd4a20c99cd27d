// The achievements that the demo company begins with, and how far its people had come.
import { aiEmployeeIds, idOf, people } from '../company'
import { DAY, HOUR } from '../time'
import type { Achievement, Gain, Level } from './achievement'
import { type Condition, doneTasks, judgedReports } from './conditions'
import { awardsOf } from './medals'

const receivedMedals = (need: number): Condition => ({
  remark: `领取 ${need} 枚奖章`,
  need,
  // An award that still waits to be received doesn't count.
  count: (world, userId) => awardsOf(world, userId).filter(({ isReceived }) => isReceived).length,
})
/**
 * `look` holds sign, colour and remark in this order; whatever is absent becomes empty text.
 */
const achievement = (id: string, typeId: string, name: string, look: string[], levels: Level[]): Achievement => {
  const [sign = '', colour = '', remark = ''] = look
  return { id, typeId, name, sign, colour, remark, levels }
}

/**
 * A function, so that each call makes new objects and no two worlds share an achievement.
 * `REACHED` and `sampleGains` refer to some of these ids.
 */
export const sampleAchievements = () => [
  achievement(
    'achievement-1',
    'work',
    '全勤标兵',
    ['勤', '#3f8fd8', '按时提交每一份汇报，并得到认可。'],
    [
      { conditions: [judgedReports(20)], score: 5 },
      { conditions: [judgedReports(60)], score: 10 },
      { conditions: [judgedReports(120), doneTasks(500)], enough: 1, score: 30, medalIds: ['medal-2'] },
    ],
  ),
  achievement(
    'achievement-tasks',
    'work',
    '任务达人',
    ['务', '#1f9d6b', '完成的任务越多，等级越高。'],
    [
      { conditions: [doneTasks(25)], score: 5 },
      { conditions: [doneTasks(150)], score: 20 },
      { conditions: [doneTasks(1000)], score: 100 },
    ],
  ),
  achievement(
    'achievement-medals',
    'honour',
    '奖章收藏家',
    ['藏', '#7b6cf6', '把得到的奖章都领回家。'],
    [
      { conditions: [receivedMedals(1)], score: 5 },
      { conditions: [receivedMedals(5)], score: 10, medalIds: ['medal-3'] },
      { conditions: [receivedMedals(12)], score: 50 },
    ],
  ),
  achievement(
    'achievement-legend',
    'honour',
    '传奇',
    ['★', '#d9534f', '只有极少数人能够走到这里。'],
    [{ conditions: [doneTasks(5000), judgedReports(1000), receivedMedals(50)], enough: 2, score: 500 }],
  ),
  achievement(
    'achievement-popular',
    'honour',
    '桃李满园',
    ['师', '#e2a400', '随奖章「最佳导师」一起获得。'],
    [
      { conditions: [], score: 0 },
      { conditions: [], score: 0 },
    ],
  ),
]
/** The levels that everybody had reached before the demo began; the first person is ahead in some. */
const REACHED: Record<string, [others: number, first: number]> = {
  'achievement-1': [2, 2],
  'achievement-tasks': [1, 2],
  'achievement-medals': [1, 1],
}
/**
 * Makes the gains from before the demo for everybody except the AI employees, all received and
 * seen, so that nothing of them is left to collect.
 */
const pastGains = () =>
  people
    .filter(({ id }) => !aiEmployeeIds.includes(id))
    .flatMap(({ id: userId }, number) =>
      Object.entries(REACHED).flatMap(([achievementId, [others, first]]) => {
        // `number` counts the people left by the filter, so 0 is the first of them.
        const reached = number ? others : first
        return Array.from({ length: reached }, (_, at) => {
          // Higher levels must be more recent. With two levels reached, the first person got level
          // 1 40 days ago and level 2 20 days ago; for the fourth it is 46 and 23.
          const time = Date.now() - (reached - at) * (20 + (number % 9)) * DAY
          // Made of achievement, person and level, which together occur once.
          const id = `past-${achievementId}-${number + 1}-${at + 1}`
          return { id, achievementId, userId, level: at + 1, time, isReceived: true, isSeen: true }
        })
      }),
    )
/**
 * What turns a past gain into one that still waits to be received. `of` only says whose it is and
 * is dropped before merging.
 */
const waiting = (id: string, name: string, hours: number, isSeen: boolean): Partial<Gain> & { of: string } => ({
  of: idOf(name),
  id,
  time: Date.now() - hours * HOUR,
  isReceived: false,
  isSeen,
})
export function sampleGains(): Gain[] {
  const last = [waiting('gain-1', '周启明', 1, false), waiting('gain-2', '陈志远', 55, true)]
  // Replaces the second level of `achievement-1` for these two people instead of adding a gain, so
  // there is still one for each level. It takes effect only while `REACHED` gives them that level.
  return pastGains().map((one) => {
    const { of, ...more } = last.find((person) => person.of === one.userId) ?? {}
    // `more` comes last, so its id, time and flags win, while achievement, person and level stay.
    return of && one.achievementId === 'achievement-1' && one.level === 2 ? { ...one, ...more } : one
  })
}
