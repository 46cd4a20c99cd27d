import type { ContributionStandard } from '@/api/standard'
import type { JudgedKeyResult } from '@/api/taskOperate'
import type { MemberPick } from '@/common/ask'

/** The standards and key results that belong to a judgement, beside its points and its text. */
export interface Appraisal {
  /** The standards, each with the points that it gives here. `score` is empty while nothing is typed. */
  standardList: (Omit<ContributionStandard, 'score'> & { score: number | '' })[]
  /** The people who are notified of the standards. */
  relationStandardCC: MemberPick[]
  /** `completeNum1` is the value that the judge enters in place of `completeNum`. */
  keyResultList: (JudgedKeyResult & { completeNum1: number | string })[]
}

export const newAppraisal = (keyResults?: JudgedKeyResult[] | null): Appraisal => ({
  standardList: [],
  relationStandardCC: [],
  keyResultList: (keyResults ?? []).map((one) => ({
    ...one,
    progress: one.progress ?? 0,
    completeNum1: one.completeNum,
  })),
})

/** Sets the points of the chosen standards. Earlier ones keep their points, new ones start with the highest. */
export const scoreStandards = (chosen: ContributionStandard[], before: Appraisal['standardList']) =>
  chosen.map((one) => {
    const known = before.find(({ id }) => id === one.id)
    return one.isFixed ? one : { ...one, score: known?.score ?? one.maxScore }
  })

/** Returns an appraisal in the form that the service takes. */
export const appraisalBody = ({ standardList, relationStandardCC, keyResultList }: Appraisal) => ({
  standardList: standardList.map(({ id, score }) => ({ id, score: Number(score) })),
  relationStandardCCIds: relationStandardCC.map(({ id }) => id),
  keyResultCompleteNumList: keyResultList.map(({ id, completeNum1 }) => ({ id, value: completeNum1 })),
})
