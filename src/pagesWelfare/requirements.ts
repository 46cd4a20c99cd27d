// What goods require of a member, line by line.
import type { ClaimedRequirements, Requirements } from '@/api/welfare'

interface Item {
  text: string
  img?: string
  title?: string
  /** What is missing. */
  why?: string
}
export interface Line {
  label: string
  items: Item[]
}

/**
 * This order is the order in which the limits are shown. `key` picks the limit from the
 * requirements, and `now` names the running period in which it is used up.
 */
const PERIODS = [
  { key: 'dayLimit', name: '每日', now: '今日' },
  { key: 'weekLimit', name: '每周', now: '本周' },
  { key: 'monthLimit', name: '每月', now: '本月' },
  { key: 'quarterLimit', name: '每季度', now: '本季度' },
  { key: 'yearLimit', name: '每年', now: '本年' },
] as const

type Honours = Pick<Requirements, 'requireAchievementList' | 'requireMedalList' | 'requireTitleList'>
/** `suffix` follows their names. `missing` is said of what the member lacks. */
function honourLines(
  { requireAchievementList, requireMedalList, requireTitleList }: Honours,
  suffix = '',
  missing?: string,
): Line[] {
  // `enable` marks a requirement that the member fails. Claims pass no `missing`, so their lines
  // carry no reason even where it is set.
  const why = ({ enable }: { enable?: boolean }) => (enable ? missing : undefined)
  // The keys become the labels, in this order. Every title after the first begins with 或, so two
  // of them read 达到【A】级别 and 或达到【B】级别.
  const lines = {
    成就: requireAchievementList?.map((one) => {
      const name = one.name ?? ''
      return { img: one.img, title: `${name}成就`, text: `【${name} Lv.${one.level ?? 1}】`, why: why(one) }
    }),
    奖章: requireMedalList?.map((one) => {
      const name = one.name ?? ''
      return { img: one.img, title: `${name}奖章`, text: `【${name}】${one.count ?? 1}次`, why: why(one) }
    }),
    成长路线: requireTitleList?.map((one, at) => ({
      text: `${at ? '或' : ''}达到【${one.name ?? ''}】级别`,
      why: why(one),
    })),
  }
  // A list that is absent or empty gives no line, not even its label.
  return Object.entries(lines).flatMap(([name, items]) => (items?.length ? { label: `${name}${suffix}：`, items } : []))
}

/** Measured against the member who looks at the goods. */
export function linesOf(required: Requirements, suffix?: string): Line[] {
  const { score } = required
  // Built even without a score, where the text would be 0/undefined. The check for a limit above 0
  // keeps that from being shown.
  const points = { text: `${score?.current ?? 0}/${score?.limit}`, why: score?.enable ? '(贡献不足)' : undefined }
  return [
    ...(score && score.limit > 0 ? [{ label: '贡献点：', items: [points] }] : []),
    ...PERIODS.flatMap(({ key, name, now }) => {
      // A period without a limit counts as 0 and is left out. A daily limit of 2 with `enable` set
      // gives 每日限购：, 2 and (今日不足).
      const { limit = 0, enable } = required[key] ?? {}
      const items = [{ text: String(limit), why: enable ? `(${now}不足)` : undefined }]
      return limit > 0 ? { label: `${name}限购：`, items } : []
    }),
    ...honourLines(required, suffix, '(未达到)'),
  ]
}

/** As a claim has kept them. */
export function claimedLines(required: ClaimedRequirements): Line[] {
  // A claim holds plain numbers: the score is a minimum, the others are maximums. A score of 50
  // reads 大于等于50, a daily limit of 1 小于等于1, and 0 or nothing gives no line.
  const figures = [
    { label: '贡献点：', sign: '大于等于', figure: required.score },
    ...PERIODS.map(({ key, name }) => ({ label: `${name}数量限制：`, sign: '小于等于', figure: required[key] })),
  ]
  return [
    ...figures.flatMap(({ label, sign, figure = 0 }) =>
      figure > 0 ? { label, items: [{ text: `${sign}${figure}` }] } : [],
    ),
    ...honourLines(required),
  ]
}
