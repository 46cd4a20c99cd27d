import type { DepartmentNode } from './forest'
import { resolveSelectedDepartmentIds, type SelectedIds } from './selection'

/** Tells by id whether the children of a node are shown. */
export type ExpandedIdMap = Record<string, boolean>

export interface SearchState {
  keyword: string
  /** The nodes that match the keyword, and all nodes above them. Undefined without a keyword. */
  visibleIds?: Set<string>
  expandedIds?: Set<string>
}

/** Expands the top level, and all nodes above a chosen one. */
export function createExpandedIdMap(forest: DepartmentNode[], selected: SelectedIds): ExpandedIdMap {
  const chosen = new Set(resolveSelectedDepartmentIds(selected))
  const expanded: ExpandedIdMap = {}
  const open = (nodes: DepartmentNode[]) => {
    for (const { id, level, parentIds, children } of nodes) {
      if (level === 0) expanded[id] = true
      if (chosen.has(id)) for (const parent of parentIds) expanded[parent] = true
      open(children)
    }
  }
  open(forest)
  return expanded
}

export function buildSearchState(forest: DepartmentNode[], text: string): SearchState {
  const keyword = text.trim().toLowerCase()
  if (!keyword) return { keyword }
  const visibleIds = new Set<string>()
  const expandedIds = new Set<string>()
  const search = (nodes: DepartmentNode[]) => {
    let found = false
    for (const { id, name, children } of nodes) {
      const below = search(children)
      if (below) expandedIds.add(id)
      if (!below && !name.toLowerCase().includes(keyword)) continue
      visibleIds.add(id)
      found = true
    }
    return found
  }
  search(forest)
  return { keyword, visibleIds, expandedIds }
}

/** The nodes to show, from top to bottom. */
export function buildVisibleDepartmentList(
  forest: DepartmentNode[],
  expanded: ExpandedIdMap,
  { visibleIds, expandedIds }: SearchState,
): DepartmentNode[] {
  const rows: DepartmentNode[] = []
  const list = (nodes: DepartmentNode[]) => {
    for (const node of nodes) {
      if (visibleIds && !visibleIds.has(node.id)) continue
      rows.push(node)
      if (expandedIds ? expandedIds.has(node.id) : expanded[node.id]) list(node.children)
    }
  }
  list(forest)
  return rows
}
