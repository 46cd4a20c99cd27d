// What is looked after. Each object bears a code, which leads people on duty to what they need there.
import type { World } from '../world'
import { FEEDBACK_TYPES } from './config'

export interface Guarded {
  id: string
  code: string
  name: string
  type: string
  /** Where its code leads. */
  leadsTo: 'task' | 'objectTaskList' | 'objectStatus' | 'feedbackCreate'
  feedbackTypes: string[]
}

const ALL = Object.keys(FEEDBACK_TYPES)
const SAMPLES: [name: string, type: string, leadsTo: Guarded['leadsTo'], feedbackTypes?: string[]][] = [
  ['一号配电房', '供电设施', 'task'],
  ['地下车库出入口', '公共区域', 'objectTaskList'],
  ['中心机房', '信息设施', 'objectStatus'],
  ['仓库消防泵房', '消防设施', 'feedbackCreate', ['safety']],
  ['园区东门岗', '安保岗位', 'objectStatus', ['safety', 'environment']],
  ['员工食堂燃气间', '燃气设施', 'task', ['device', 'safety']],
  ['二号楼电梯厅', '公共区域', 'objectTaskList'],
]
export const OBJECTS = SAMPLES.map(([name, type, leadsTo, feedbackTypes = ALL], at): Guarded => {
  const number = at + 1
  return { id: `guarded-${number}`, code: `BZ-00${number}`, name, type, leadsTo, feedbackTypes }
})

/** What is printed on the object. */
export const contentOf = ({ code, name }: Guarded) => `assuranceTask|object|${code}|${name}`
/** Only the demo company looks after any. */
export const objectsOf = ({ hasSamples }: Pick<World, 'hasSamples'>) => (hasSamples ? OBJECTS : [])
export const objectWith = (world: World, content: string) => objectsOf(world).find((one) => contentOf(one) === content)
