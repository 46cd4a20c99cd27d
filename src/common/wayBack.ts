import { showActionSheet } from '@/platform/dialogs'

/**
 * The department picker takes no empty choice: whoever has chosen one is asked first whether to give it up. Runs one of
 * both, or nothing.
 */
export async function offerWayBack(name: string, giveUp: () => unknown, choose: () => unknown) {
  const way = await showActionSheet([name, '选择其他部门'])
  return [giveUp, choose][way]?.()
}
