import { setTabBadge } from '@/platform/pages/tabs'
import { store } from '@/store'

const permissions = () => store.userInfo?.dataPermission ?? []

/** Whether the company has switched an application on for the user. */
export const applicationCheck = (code: string) => !!store.userInfo?.appList?.includes(code)
export const getJurisdiction = (name: string) => permissions().some((one) => one.name === name)
export const getPermissionValue = (name: string) => permissions().findLast((one) => one.name === name)?.value ?? 0

/** `index`: 0 workbench, 1 tasks, 2 messages, 3 me. */
export const setTabBarBadge = (index: number, count: number) =>
  setTabBadge(index, count > 99 ? '99+' : count > 0 ? String(count) : '')
