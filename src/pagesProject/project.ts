// What the pages of one project have in common: its record, and that they end with it.
import * as projectApi from '@/api/project'
import { BusinessType, publishLocalBusinessUpdate } from '@/common/businessUpdate'
import { useDetail } from '@/common/detail'
import { isMe } from '@/common/isMe'
import { toast } from '@/platform/dialogs'
import { useEvent } from '@/platform/events'
import { usePage } from '@/platform/pages/page'
import { store } from '@/store'

export type Project = projectApi.ProjectRecord
export const mayEdit = ({ operateBtns }: Pick<Project, 'operateBtns'>) =>
  !!operateBtns?.some(({ name }) => name === 'edit')

/** How the service calls a project when it tells of a change, whatever has changed. */
export const updatesOf = (businessId: string) => ({ businessType: BusinessType.project, businessId })
const DELETED = 'delete'
/** After a change of the user's that the page itself has seen to. */
export const tellProject = (id = '') =>
  publishLocalBusinessUpdate({ ...updatesOf(id), operatorId: store.userInfo?.userId })

/** The page closes when the project is deleted; `idOf` may know it later than the page begins. */
export function useEndOf(idOf: () => string | null | undefined, told = '该项目已被删除') {
  const { close } = usePage()
  useEvent('updateBusinessData', ({ businessType, module, businessId, operatorId }) => {
    if (Number(businessType) !== 4 || module !== DELETED || !businessId || businessId !== idOf()) return
    if (!isMe(operatorId)) toast(told) // whoever has deleted it knows
    setTimeout(close, 500)
  })
}

/** Of a page that is about the project in its address. */
export function useProjectId() {
  const { projectId = '' } = usePage().query
  useEndOf(() => projectId)
  return projectId
}

export const useProject = (id: string, onLoad?: () => unknown) =>
  useDetail<Project>({
    load: () => projectApi.getDetail({ id }),
    post: ({ type, content }) => projectApi.singleEdit({ id, type, content }),
    updates: updatesOf(id),
    ignores: ({ module }) => module === DELETED,
    failed: '加载出错请重试!',
    onLoad,
  })
