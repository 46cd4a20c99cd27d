// The groups into which a project sorts its tasks. One is always there, under the nil identifier, and never changes.
import { request } from '@/service/request'

export interface ProjectGroup {
  id: string
  name: string
}

export const getList = (data: { projectId: string }) =>
  request<ProjectGroup[]>('/project/group/list', { data, empty: [] })
export const addGroup = (data: { planId: string; name: string }) => request('/project/group/add', { data })
export const editGroup = (data: { id: string; planId: string; name: string }) =>
  request('/project/group/edit', { data })
export const deleteGroup = (data: { id: string; planId: string }) => request('/project/group/delete', { data })
/** `ids`: those that can be moved, in their new order. */
export const move = (data: { projectId: string; ids: string[] }) => request('/project/group/move', { data })
