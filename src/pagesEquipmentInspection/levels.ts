// Which state of the device a result asks for.
import type { FillIn, ResultSetting } from '@/api/equipmentInspection'

export enum Check {
  open = 0,
  passed = 1,
  failed = 2,
}
/** The state in which everything has passed. */
export const FINE = 1

export type Rules = Pick<FillIn, 'checkItemList' | 'resultSettings' | 'issueLevels'>
type Item = Rules['checkItemList'][number]
const isTied = ({ checkItemList }: ResultSetting, { planCheckItemId }: Item) =>
  !!checkItemList?.some(({ id }) => id === planCheckItemId)

/** The worst that any failed item forces. */
export const forcedLevel = ({ checkItemList, resultSettings }: Rules, checks: Check[]) =>
  Math.max(
    FINE,
    ...checkItemList
      .filter((_, at) => checks[at] === Check.failed)
      .flatMap((item) => resultSettings.filter((setting) => isTied(setting, item)).map(({ level }) => level)),
  )

/** What the inspector has to mend first; a demand for a worse state is a question of its own. */
export function faultOf({ checkItemList, resultSettings, issueLevels }: Rules, checks: Check[], chosen: number) {
  for (const [at, item] of checkItemList.entries()) {
    if (!checks[at]) return { text: `检查项${item.name}没有选择状态` }
    const setting = resultSettings.find((one) => checks[at] === Check.failed && one.level > chosen && isTied(one, item))
    if (setting)
      return { text: `检查项${item.name}选择不通过时需要选择上报设备状态为【${setting.levelStr}】`, isDemand: true }
  }
  const isFine = chosen !== FINE || !checks.includes(Check.failed)
  return isFine ? undefined : { text: `设备状态为${issueLevels[0]?.name ?? ''}时，检查项应为全部通过` }
}
