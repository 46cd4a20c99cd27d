import type { ListedFile } from '@/api/res'
import type { NewApplication, NewStandardApplication } from '@/api/scoreApply'
import type { ContributionStandard, PresetPerson } from '@/api/standard'
import type { MemberPick } from '@/common/ask'

/** A standard with what is asked for by it. */
export interface Entry extends ContributionStandard {
  attachs: ListedFile[]
  reason: string
}

export const newDraft = () => ({
  standards: [] as Entry[],
  /** Who gets the points, or loses them. */
  users: [] as MemberPick[],
  notified: [] as MemberPick[],
  isAnonymous: false,
  /** What stands for itself where no standard is chosen. */
  score: 0,
  reason: '',
  files: [] as ListedFile[],
})
export type Draft = ReturnType<typeof newDraft>

/** What was entered for a standard stays as long as it is chosen; new ones start with the highest points. */
export const prepare = (chosen: ContributionStandard[], before: Entry[] = []) =>
  chosen.map(
    (one): Entry =>
      before.find(({ id }) => id === one.id) ?? {
        ...one,
        score: (one.isFixed ? one.score : one.maxScore) ?? 0,
        attachs: [],
        reason: '',
      },
  )

/** What comes late joins what the user has chosen meanwhile. */
export const join = <One extends { id: string }>(chosen: One[], more: One[]) => [
  ...chosen,
  ...more.filter(({ id }) => !chosen.some((one) => one.id === id)),
]

/** The points that the service will accept. */
export const rangeOf = (min?: number, max?: number) =>
  min === undefined || max === undefined ? undefined : `(${min}~${max})`

export const pickOf = ({ id, name, trueName, img, headImg }: PresetPerson): MemberPick => ({
  id,
  name: name || trueName || '',
  img: img || headImg || '',
})

const ids = (people: MemberPick[]) => people.map(({ id }) => id)
const urls = (files: ListedFile[]) => files.map(({ url }) => url)

export const applicationOf = (draft: Draft, qrCodeId: string): NewApplication => ({
  standardList: draft.standards.map(({ id, score, attachs, reason }) => ({
    id,
    score,
    attachs: urls(attachs),
    reason,
  })),
  score: Number(draft.score),
  detail: encodeURIComponent(draft.reason),
  attachs: urls(draft.files),
  userIds: ids(draft.users),
  notifyUserIds: ids(draft.notified),
  type: draft.standards.length ? 0 : 1,
  isAnonymous: draft.isAnonymous,
  applySource: qrCodeId ? 3 : 2,
  qrCodeId,
})

export const standardApplicationOf = (draft: Draft): NewStandardApplication => ({
  standardList: draft.standards.map(({ id, score }) => ({ id, score })),
  detail: encodeURIComponent(draft.reason),
  attachment: JSON.stringify(urls(draft.files)),
  userIds: JSON.stringify(ids(draft.users)),
  notifyUserIds: JSON.stringify(ids(draft.notified)),
  isAnonymous: draft.isAnonymous,
  applySource: 2,
})
