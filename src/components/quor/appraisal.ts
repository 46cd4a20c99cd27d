import type { ContributionStandard } from '@/api/standard'
import type { JudgedKeyResult } from '@/api/taskOperate'
import type { MemberPick } from '@/common/ask'

/** What a judgement applies beside its own points and words. */
export interface Appraisal {
  /** Each with the points that it gives here, none while nothing is typed. */
  standardList: (Omit<ContributionStandard, 'score'> & { score: number | '' })[]
  /** Who is told of the standards. */
  relationStandardCC: MemberPick[]
  /** `completeNum1` is what the judge enters in place of `completeNum`. */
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

/** Standards that were there before keep their points, new ones start with the highest. */
export const scoreStandards = (chosen: ContributionStandard[], before: Appraisal['standardList']) =>
  chosen.map((one) => {
    const known = before.find(({ id }) => id === one.id)
    return one.isFixed ? one : { ...one, score: known?.score ?? one.maxScore }
  })

/** How the service takes it. */
export const appraisalBody = ({ standardList, relationStandardCC, keyResultList }: Appraisal) => ({
  standardList: standardList.map(({ id, score }) => ({ id, score: Number(score) })),
  relationStandardCCIds: relationStandardCC.map(({ id }) => id),
  keyResultCompleteNumList: keyResultList.map(({ id, completeNum1 }) => ({ id, value: completeNum1 })),
})
