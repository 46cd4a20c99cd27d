// Who has asked to leave, and whom they have named for their work.
import { idOf } from '../company'
import { records } from '../world'

export interface Dimission {
  id: string
  userId: string
  reason: string
  /** Who takes over the running tasks, the tasks to check and the notes. */
  receiverIds: string[]
}
const SAMPLES: [name: string, reason: string, receivers: string][] = [
  ['谢雨欣', '设计规范写在便签里，遗留问题已逐条登记。感谢大家的照顾。', '宋佳 唐诗韵 宋佳'],
  ['孙立军', '接口文档已更新到最新版本，资料在网盘的交接目录里。', '马超群 胡文博 马超群'],
]
export const dimissions = records<Dimission>('dimissions', () =>
  SAMPLES.map(([name, reason, receivers], at) => {
    return { id: `dimission-${at + 1}`, userId: idOf(name), reason, receiverIds: receivers.split(' ').map(idOf) }
  }),
)
