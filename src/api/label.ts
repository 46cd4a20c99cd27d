import { request } from '@/service/request'

/** A short coloured tag by which users find tasks and the like again. */
export interface Label {
  id: string
  name: string
  color: string
}

export interface LabelGroup extends Label {
  labelList: Label[]
}

/** What a label is put on: 1 a task, 2 a note, 3 an automated task, 4 a project task, 6 a reward task. */
export type LabelCategory = 1 | 2 | 3 | 4 | 6

interface Labelled {
  id: string
  businessId: string
  category: string | number
}

/** The company's labels in their groups, and the user's own. */
export const getLabelList = () =>
  request<{ groupList: LabelGroup[]; labelList: Label[] }>('/settings/label/GetLabelList', {
    data: { type: 0 },
    empty: { groupList: [{ labelList: [] }], labelList: [] },
  })
export const select = (data: Labelled) => request('/settings/label/select', { data })
export const cancel = (data: Labelled) => request('/settings/label/cancel', { data })
export const add = ({ name }: { name: string }) => request('/settings/label/add', { data: { name, type: 1 } })
export const edit = (data: Label) => request('/settings/label/edit', { data })
export const deleteLabel = (data: { id: string }) => request('/settings/label/delete', { data })
