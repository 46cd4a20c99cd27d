import { request } from '@/common/request'

/** The groups into which a project sorts its tasks. */
export const getGroupList = (data: { id: string }) =>
  request<{ value: string; text: string }[]>('/project/getGroup', { data })
/** Answers which of these people belong to the project. */
export const memberCheck = (data: { id: string; mIds: string[] }) => request<string[]>('/project/memberCheck', { data })
