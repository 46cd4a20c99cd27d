import { type Empty, request } from '@/service/request'

/** What the figures are about; department 0 stands for all. */
export interface ProjectAsked {
  id: string
  depId: number | string
}
const post =
  <Data>(path: string, empty: Empty<Data>) =>
  (data: ProjectAsked) =>
    request<Data>(`/project/${path}`, { data, empty })

/** The departments that work for a project. */
export const getPlanDep = (data: { id: string }) =>
  request<{ value: number | string; text: string }[]>('/project/getPlanDep', { data, empty: [] })

interface Slice {
  name: string
  value: number
}
export const getCountSta = post<{
  /** All, those to come, those that are done. */
  count: number[]
  score: number[]
  /** From 0 to 1. */
  completeRate: number
  scoreRate: number
  groupTaskCount: Slice[]
  groupTaskScore: Slice[]
}>('getCountSta', {
  count: [],
  score: [],
  completeRate: 0,
  scoreRate: 0,
  groupTaskCount: [],
  groupTaskScore: [],
})
/** By day: the tasks that remained, and those that should have. */
export const getMinusSta = post<{ time: string[]; count1: number[]; count: number[] }>('getMinusSta', {
  time: [],
  count1: [],
  count: [],
})
export const getPlusSta = post<{ time: string[]; count: number[] }>('getPlusSta', { time: [], count: [] })
export const getUserTaskSta = post<{
  userTaskSta: {
    trueName: string
    count: number
    completeCount: number
    overtimeCount: number
    /** Of all tasks, and of those that were judged. */
    score: number
    getScore: number
  }[]
}>('getUserTaskSta', {
  userTaskSta: [{ trueName: '', count: 0, completeCount: 0, overtimeCount: 0, score: 0, getScore: 0 }],
})
