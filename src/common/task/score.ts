/*
 * Lists the parts of a score as lines of text, the original first even at 0, others only above 0.
 */
import type { ScoreParts } from '@/api/task'

export function explain({ score = 0, decomposedScore = 0, floatScore = 0, remainScore = 0 }: ScoreParts) {
  const parts = { 已分解贡献点: decomposedScore, 浮动贡献点: floatScore, 剩余贡献点: remainScore }
  const shown = Object.entries(parts).filter(([, points]) => points > 0)
  return [['原始贡献点', score], ...shown].map(([name, points]) => `${name}：${points}点`).join('\n')
}
