import { type DepartmentNode, type DepartmentSelectionItem, departmentId } from './forest'

type Id = string | number | null | undefined
export type SelectedIds = Id | Id[]
/** The chosen records. Each has an `id` or a `value`. */
export type SelectedItems = object | object[] | null | undefined
export interface SelectionOptions {
  /** In multiple choice a tap checks one node alone, neither its children nor its parents. */
  strictMultiple?: boolean
  /** The nodes below a given choice aren't chosen with it. */
  exact?: boolean
}

/** The chosen ids. If `ids` is empty, they are taken from `items`. */
export function resolveSelectedDepartmentIds(ids: SelectedIds, items: SelectedItems = []): string[] {
  const given = [ids].flat().filter((id) => Array.isArray(ids) || (id ?? '') !== '')
  const taken = given.length ? given : [items ?? []].flat().map(departmentId)
  return taken.map((id) => String(id ?? '').trim()).filter(Boolean)
}

function forEachNode(nodes: DepartmentNode[], act: (node: DepartmentNode) => void) {
  for (const node of nodes) {
    act(node)
    forEachNode(node.children, act)
  }
}

function setSubtree(node: DepartmentNode, checked: boolean) {
  forEachNode([node], (one) => {
    one.checked = checked
    one.indeterminate = false
  })
}

function recomputeParents(nodes: DepartmentNode[]) {
  for (const node of nodes) {
    if (!node.children.length) continue
    recomputeParents(node.children)
    node.checked = node.children.every((child) => child.checked)
    node.indeterminate = !node.checked && node.children.some((child) => child.checked || child.indeterminate)
  }
}

const checkOnly = (forest: DepartmentNode[], id: string | undefined) =>
  forEachNode(forest, (node) => {
    node.checked = node.id === id
    node.indeterminate = false
  })

/** Marks the chosen nodes. In multiple choice everything below a chosen node is chosen too, unless `exact`. */
export function applySelectionState(
  forest: DepartmentNode[],
  selected: SelectedIds,
  multiple: boolean,
  { strictMultiple = false, exact = false }: SelectionOptions = {},
) {
  const ids = resolveSelectedDepartmentIds(selected)
  if (!multiple) return checkOnly(forest, ids[0])
  const wanted = new Set(ids)
  const apply = (nodes: DepartmentNode[], inherited: boolean) => {
    for (const node of nodes) {
      node.checked = inherited || wanted.has(node.id)
      node.indeterminate = false
      apply(node.children, node.checked && !exact)
    }
  }
  apply(forest, false)
  if (!strictMultiple) recomputeParents(forest)
}

const findNode = (nodes: DepartmentNode[], id: string): DepartmentNode | undefined => {
  for (const node of nodes) {
    const found = node.id === id ? node : findNode(node.children, id)
    if (found) return found
  }
}

export function toggleDepartmentSelection(
  forest: DepartmentNode[],
  id: string,
  multiple: boolean,
  { strictMultiple = false }: SelectionOptions = {},
) {
  if (!id) return
  if (!multiple) return checkOnly(forest, id)
  if (strictMultiple) {
    forEachNode(forest, (node) => {
      if (node.id !== id) return
      node.checked = !node.checked
      node.indeterminate = false
    })
    return
  }
  const node = findNode(forest, id)
  if (!node) return
  setSubtree(node, !node.checked)
  recomputeParents(forest)
}

export function createDepartmentSelectionItem(node: DepartmentNode): DepartmentSelectionItem {
  const { children, checked, indeterminate, childrenLoaded, loadingChildren, disabled, ...item } = node
  return { ...item, parentIds: [...item.parentIds], pathNames: [...item.pathNames] }
}

/** The chosen nodes. In multiple choice a department stands for everything below it, unless `strictMultiple`. */
export function collectSelectedDepartments(
  forest: DepartmentNode[],
  multiple: boolean,
  { strictMultiple = false }: SelectionOptions = {},
): DepartmentSelectionItem[] {
  const found: DepartmentNode[] = []
  const collect = (nodes: DepartmentNode[]) => {
    for (const node of nodes) {
      if (node.checked) found.push(node)
      if (!node.checked || strictMultiple || !multiple) collect(node.children)
    }
  }
  collect(forest)
  return (multiple ? found : found.slice(0, 1)).map(createDepartmentSelectionItem)
}
