// The medals of a company, and who has won them.
import type { Medal as Shown } from '../../src/api/medal'
import { notify, type Sent } from '../messages'
import { peopleOf, personOf } from '../people'
import { givePoints } from '../points'
import { DAY, textOf } from '../time'
import { records, type World } from '../world'
import { progressOf, showConditions } from './conditions'
import type { Award, Medal } from './medal'
import { sampleAwards, sampleMedals } from './medalSamples'

export const medals = records('medals', sampleMedals)
/** The category of what somebody has won, of medals and achievements alike. */
export const OWN = '11111111-1111-1111-1111-111111111111'
/**
 * The keys are what a medal's `typeId` holds.
 */
export const medalTypes = { team: '协作', work: '业绩', growth: '成长', department: '团队荣誉' }

/** Everybody's, latest first. */
export const awards = records('awards', (world) => sampleAwards(medals(world)))
/**
 * Filtering keeps the order of `awards`, so the latest comes first here too. Without a medalId,
 * the awards of every medal are returned.
 */
export const awardsOf = (world: World, userId: string, medalId?: string) =>
  awards(world).filter((one) => one.userId === userId && (!medalId || one.medalId === medalId))

/**
 * An award without an issuer came from the service, so it congratulates instead of naming a
 * giver's act.
 */
const textTo = ({ name }: Medal, { issuerId }: Award) =>
  issuerId ? `向您颁发了奖章「${name}」` : `恭喜您获得奖章「${name}」`
/**
 * The award's medal has to be among those of the world, because textTo reads its name.
 */
const messageOf = (world: World, award: Award) => ({
  about: 'medal' as const,
  id: award.id,
  text: textTo(medals(world).find(({ id }) => id === award.medalId)!, award),
  from: personOf(world, award.issuerId) ?? undefined,
  operator: 9,
})
/** What the winners of the last days have been told. */
export const awardMessages = (world: World): Sent[] =>
  awards(world)
    .filter(({ time }) => time > Date.now() - 5 * DAY)
    .map((award) => ({ ...messageOf(world, award), to: [award.userId], time: award.time }))

/**
 * Makes one award for each id in the list, without asking whether somebody has the medal already
 * or is listed twice; awardDue checks the former before it calls. Without an issuer the award
 * counts as the service's own.
 */
export function awardMedal(world: World, medal: Medal, userIds: string[], issuerId = '', remark = medal.remark) {
  // Not received yet: the points of the medal come with receiveMedal, not here.
  const given = userIds.map((userId): Award => {
    const id = crypto.randomUUID()
    return { id, medalId: medal.id, userId, issuerId, remark, time: Date.now(), isReceived: false, isSeen: false }
  })
  for (const one of given) notify(world, [one.userId], messageOf(world, one))
  awards(world).unshift(...given) // afterwards: the first message brings those of the samples
  return given
}

/** Who meets the conditions of a medal gets it, once. */
export function awardDue(world: World, userId: string) {
  // Looking for an earlier award first is what makes it happen once. Shares are capped at 1, so
  // their mean is exactly 1 when those that count are all met: for medal-versatile, 150 tasks and
  // no reports give 1 and 0, of which the best one counts. An empty list of conditions comes to 0
  // and awards nothing.
  for (const one of medals(world))
    if (one.conditions && !awardsOf(world, userId, one.id).length)
      if (progressOf(world, userId, one.conditions, one.enough) === 1) awardMedal(world, one, [userId])
}

/**
 * Each call gives the points, so it is meant for an award that still waits.
 */
export function receiveMedal(world: World, award: Award, { name, score }: Medal) {
  award.isReceived = true
  const { userId, id: recordId } = award
  // A score of 0 leaves no entry among the points. `recordId` ties the entry to this award, not to
  // the medal.
  if (score) givePoints(world, { userId, score, kind: 'other', reason: `奖章「${name}」`, recordId })
}

export const medalPicture = (id: string) => `/res/medal/picture?id=${id}`
export const achievementPicture = (id: string) => `/res/achievement/picture?id=${id}`

/** A medal as this person sees it. */
export function showMedal(world: World, userId: string, medal: Medal): Shown {
  const { id, name, remark, isDepartment = false, conditions = [], enough = 0, score, achievementIds = [] } = medal
  const own = awardsOf(world, userId, id)
  // Somebody may win a medal several times; of the awards not yet received, this is the latest.
  const waiting = own.find(({ isReceived }) => !isReceived)
  // `receiveStatus` is 1 while any award waits, 2 when all are received and 0 without one.
  // `getTime` belongs to the latest award, `receiveId` to the waiting one, and these can differ:
  // with a new award received and an older one waiting, the status is 1 and the id is the older
  // one's.
  return {
    id,
    name,
    remark,
    isDepartment,
    imgUrl: medalPicture(id),
    isAuto: conditions.length > 0,
    ruleList: showConditions(world, userId, conditions),
    ruleMatchMode: enough,
    reward: { score, achievementIds: achievementIds.map((one) => ({ id: one, img: achievementPicture(one) })) },
    bulletinType: medal.tells,
    noticeUserList: peopleOf(world, medal.toldIds ?? []).map((one) => ({
      id: one.id,
      name: one.name,
      img: one.headImg,
    })),
    receiveStatus: waiting ? 1 : own.length ? 2 : 0,
    receiveId: waiting?.id ?? '',
    getTime: own[0] ? textOf(own[0].time) : '',
    isGet: own.length > 0,
    count: own.length,
  }
}
