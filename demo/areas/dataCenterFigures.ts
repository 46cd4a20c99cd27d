// The figures on the company's dashboards.
import { area, type Call, ok, stop } from '../answer'
import { goodsFigures } from '../dataCenter/goods'
import { lightFigures } from '../dataCenter/lights'
import type { Screen } from '../dataCenter/screens'
import { strategyFigures } from '../dataCenter/strategy'
import { deviationFigures, targetFigures } from '../dataCenter/targets'
import { progressFigures, taskFigures } from '../dataCenter/tasks'
import { isManager } from '../transport/rights'
import { findScreen } from './dataCenter'

type Asked = { templateId: string; lastCycle?: string }
/**
 * Turns a function that computes figures into a handler. findScreen is evaluated as an argument,
 * so its check of the right and its lookup come before any figures are computed.
 */
const about = (figures: (call: Call, screen: Screen, asked: Asked) => object) => (asked: Asked, call: Call) =>
  ok(figures(call, findScreen(call, asked.templateId), asked))

/**
 * The fifth query asks for a manager on top of the right to view screens, as its own check runs
 * after findScreen. In the sixth, only the exact string 'true' selects the last cycle.
 */
export default area({
  '/dataCenter/templateFirstQuery': about(taskFigures),
  '/dataCenter/templateSecondQuery': about(targetFigures),
  '/dataCenter/templateThirdQuery': about(progressFigures),
  '/dataCenter/templateFourthQuery': about(deviationFigures),
  '/dataCenter/templateFifthQuery': about(({ world, me }) =>
    isManager(world, me) ? goodsFigures(world) : stop('您没有查看运输概况的权限'),
  ),
  '/dataCenter/templateSixthQuery': about(({ world }, screen, { lastCycle }) =>
    strategyFigures(world, screen, lastCycle === 'true'),
  ),
  '/dataCenter/templateSeventhQuery': about(lightFigures),
})
