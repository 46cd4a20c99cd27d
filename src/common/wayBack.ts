import { showActionSheet } from '@/platform/dialogs'

/**
 * Asks a user who has chosen a department whether he gives it up or chooses another one, as the department picker takes
 * no empty choice.
 */
export async function offerWayBack(name: string, giveUp: () => unknown, choose: () => unknown) {
  const way = await showActionSheet([name, '选择其他部门'])
  return [giveUp, choose][way]?.()
}
