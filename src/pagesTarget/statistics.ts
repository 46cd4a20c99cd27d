// How the company uses its targets, read into rows of the same shape: a title above three figures.
import type { DepartmentTargets, MemberTargets, TargetFigures } from '@/api/targetStatistics'

export interface FigureRow {
  id: string
  title: string
  /** How far below the others a department stands. */
  depth: number
  cells: [label: string, value: string | number][]
}

/** Each department is followed by those below it. */
export function flattenDepartmentRows(rows: DepartmentTargets[], depth = 0): FigureRow[] {
  return rows.flatMap(({ id, name, memberCount = 0, notCreatedCount = 0, unalignedCount = 0, children }) => [
    {
      id: String(id),
      title: name || '-',
      depth,
      cells: [
        ['人数', memberCount],
        ['未创建目标', notCreatedCount],
        ['未对齐', unalignedCount],
      ],
    },
    ...flattenDepartmentRows(children ?? [], depth + 1),
  ])
}

/** To the minute. */
const momentOf = (time?: string | null) => time?.replace('T', ' ').slice(0, 16) || '-'
export const memberRow = ({ id, member, name, ...row }: MemberTargets): FigureRow => ({
  id,
  title: member?.name || name || '-',
  depth: 0,
  cells: [
    ['目标数量', row.createdCount ?? 0],
    ['未对齐目标', row.unalignedCount ?? 0],
    ['最近更新进度', momentOf(row.lastUpdateProgressTime)],
  ],
})

export const targetRow = ({ id, name, member, progress, taskCount }: TargetFigures): FigureRow => ({
  id,
  title: name || '-',
  depth: 0,
  cells: [
    ['负责人', member?.name || '-'],
    ['进度', `${(progress ?? 0).toFixed(2)}%`],
    ['任务数', taskCount ?? 0],
  ],
})
