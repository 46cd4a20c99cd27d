// What people have given, as far as somebody may know it.
import type { PeerEvaluation, ScoreRole } from '../../src/api/performance'
import type { Person } from '../company'
import { cents } from '../numbers'
import { personOf } from '../people'
import type { World } from '../world'
import type { Review, Sheet } from './record'
import { isDone, learns, sheetOf } from './reviews'
import { dimensionsOf, roleTotal, submitted, totalOf } from './sums'

export const indicatorsOf = (template: Review['template']) =>
  dimensionsOf(template).flatMap(({ indicators }) => indicators)

/** What this person has given in one role. */
export function givenBy(review: Review, role: ScoreRole, me: Person) {
  const all = submitted(review, role)
  const own = sheetOf(review, me, role)
  // While the step isn't done, or for somebody who may not know the others' scores, only the
  // person's own sheet counts, drafts included. Without one, the answer is undefined.
  if (!isDone(review, role) || !learns(review, me) || !all.length)
    return own && { marks: own.marks, total: totalOf(review.template, own), submittedAt: own.submittedAt }
  const submittedAt = Math.max(...all.map((sheet) => sheet.submittedAt))
  // The total already includes scores the examiner put in place of others, while the marks stay as
  // they were given.
  return { marks: role === 'peer' ? averaged(all) : all[0]!.marks, total: roleTotal(review, role), submittedAt }
}
function averaged(sheets: Sheet[]): Sheet['marks'] {
  const ids = new Set(sheets.flatMap(({ marks }) => Object.keys(marks)))
  // Divides by all sheets, so a missing score counts as 0: 80 from one of two colleagues makes 40.
  const average = (id: string) =>
    cents(sheets.reduce((sum, { marks }) => sum + (marks[id]?.score ?? 0), 0) / sheets.length)
  return Object.fromEntries([...ids].map((id) => [id, { score: average(id), comment: '' }]))
}

/** By colleagues, one by one. */
export const evaluationsOf = (world: World, { template }: Review, sheets: Sheet[]) =>
  sheets.flatMap((sheet) => {
    // Keeps the evaluation, with a blank name, when the person can't be found.
    const { id, name, headImg } = personOf(world, sheet.byId) ?? { id: sheet.byId, name: '', headImg: '' }
    const weightedTotal = cents(totalOf(template, sheet))
    const names = new Map(indicatorsOf(template).map((one) => [one.indicatorId, one.indicatorName]))
    // A 0 for each indicator, which the sheet's own marks then overwrite.
    const blank = Object.fromEntries([...names.keys()].map((id) => [id, { score: 0, comment: '' }]))
    const by = { evaluatorUserId: id, evaluatorName: name, evaluatorHeadImg: headImg, weightedTotal }
    // Once it is handed in, what has no score counts as 0, and is shown so.
    const marks = sheet.submittedAt ? { ...blank, ...sheet.marks } : sheet.marks
    return Object.entries(marks).map(
      ([indicatorId, given]): PeerEvaluation => ({
        ...by,
        ...given,
        indicatorId,
        indicatorName: names.get(indicatorId),
      }),
    )
  })
