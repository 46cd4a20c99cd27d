// The way that a review takes, as the app shows it.
import type { ProcessNode } from '../../src/api/performance'
import type { Person } from '../company'
import { nameOf, peopleOf } from '../people'
import { textOf } from '../time'
import type { World } from '../world'
import type { Review } from './record'
import { isDone, judges, learns, sheetOf } from './reviews'
import { submitted } from './sums'

/**
 * Until the step is done, and for those who may not learn the result, only the viewer's own
 * summary is given. Peer summaries need the right to judge as well, and are shown with their
 * writers' names.
 */
function summaryOf(world: World, review: Review, type: string, me: Person) {
  const own = sheetOf(review, me, type)?.summary ?? ''
  if (!isDone(review, type) || !learns(review, me) || (type === 'peer' && !judges(review, me))) return own
  const all = submitted(review, type).filter(({ summary }) => summary)
  return all.map(({ byId, summary }) => (type === 'peer' ? `${nameOf(world, byId)}：${summary}` : summary)).join('\n')
}
/**
 * Name and executor type come from the review's own copy of the template, as its steps hold only
 * type and people.
 */
export function nodesOf(world: World, review: Review, me: Person): ProcessNode[] {
  const { steps, template, isCancelled, changedAt, examinerId, at: due } = review
  const nodes = steps.map(({ type, peopleIds }, at): ProcessNode => {
    const step = template.process.stepList.find((one) => one.type === type)
    // The latest submission counts. The 0 keeps an empty list from giving -Infinity, and lets a
    // step passed without any sheet, such as an automatic confirmation, fall back to the time of
    // completion.
    const time = Math.max(0, ...submitted(review, type).map(({ submittedAt }) => submittedAt))
    return {
      type,
      name: step?.name,
      state: at < due ? 'completed' : at === due ? 'current' : 'waiting',
      submittedTime: at < due ? textOf(time || review.completedAt) : '',
      executorUsers: peopleOf(world, peopleIds),
      executorType: step?.executorType,
      summary: summaryOf(world, review, type, me),
    }
  })
  if (!isCancelled) return nodes
  const executorUsers = peopleOf(world, [examinerId])
  const end = { type: 'cancel', name: '考核取消', state: 'completed', submittedTime: textOf(changedAt), executorUsers }
  // Cancelled at index 1 of three steps, a review shows its first step and then the cancellation;
  // the due step and those after it are left out.
  return [...nodes.slice(0, due), end]
}
