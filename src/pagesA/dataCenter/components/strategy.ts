import { getTemplateSixthQuery, type Indexes, type StrategyFigures } from '@/api/dataCenter'
import { answerOf, type Envelope } from '@/service/request'

/** With the indexes of the period before, where they are known. */
export type ComparedStrategy = StrategyFigures & { last?: Indexes }

export async function askStrategy(data: { templateId: string }): Promise<Envelope<ComparedStrategy>> {
  const answer = await getTemplateSixthQuery(data)
  if (answer.statusCode !== 100) return answer
  const before = await answerOf(getTemplateSixthQuery({ ...data, lastCycle: true }))
  return { ...answer, data: { ...answer.data, last: before.statusCode === 100 ? before.data : undefined } }
}

/** By how many per cent an index has changed; 0 where one of the two isn't known. */
export function trendOf(value?: number, before?: number) {
  const change = value == null || !before ? 0 : ((value - before) / before) * 100
  return Math.round(change * 10) / 10
}
