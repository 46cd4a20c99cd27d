// A plan for several records, as people read it.

import type { ChatPart } from '@/api/chatParts'
import { textIn } from '../visual/loose'

/**
 * Everything may be missing, and `structureText` has a substitute for each value it shows.
 */
export interface PlanEntry {
  itemKey?: string
  name?: string
  status?: string
  message?: string
  fields?: { key?: string; label?: string; value?: unknown }[] | null
  levels?:
    | { level?: unknown; name?: string; minValue?: unknown; rules?: unknown[] | null; rewardScore?: unknown }[]
    | null
  rules?: { displayName?: string; metric?: string; threshold?: unknown }[] | null
}

/**
 * Measure word and noun together, to stand right after a number.
 */
const UNITS: Record<string, string> = {
  standard: '条行为标准',
  growthroute: '条成长路线',
  achievement: '个成就',
  medal: '枚奖章',
}
/**
 * Anything that isn't a finite number reads as 0: `'12'` gives 12, and `'abc'` or undefined gives
 * 0.
 */
const figure = (value: unknown) => (Number.isFinite(Number(value)) ? Number(value) : 0)

/**
 * Names only the counts above 0, and gives an empty text when neither is. An entity type without a
 * unit of its own is counted with 项.
 */
export function precheckText({ precheck, entityType = '' }: ChatPart) {
  const unit = UNITS[entityType] ?? '项'
  const { conflictCount = 0, invalidCount = 0 } = precheck ?? {}
  const found = [
    conflictCount > 0 && `${conflictCount} ${unit}与现有内容重名`,
    invalidCount > 0 && `${invalidCount} ${unit}需要补充或调整`,
  ].filter(Boolean)
  return found.length ? `${found.join('；')}，需在电脑端调整后才能创建` : ''
}

/** Its levels, or else its rules. */
export function structureText({ levels, rules }: PlanEntry, entityType?: string) {
  // An empty list of levels falls through to the rules. Achievements show the number of rules and
  // the reward, and other kinds a name and the value from which the level begins. A level without
  // a number takes its place in the list, counted from 1.
  if (levels?.length)
    return levels
      .map(({ level, name, minValue, rules: own, rewardScore }, at) =>
        entityType === 'achievement'
          ? `Lv.${textIn(level) || at + 1}（${own?.length ?? 0} 条规则，奖 ${figure(rewardScore)} 点）`
          : `${name || '未命名'}（${figure(minValue)}）`,
      )
      .join(' → ')
  const told = (rules ?? []).map(
    ({ displayName, metric, threshold }) => `${displayName || metric || '未指定指标'} ≥ ${figure(threshold)}`,
  )
  return told.length ? `规则：${told.join('；')}` : ''
}
