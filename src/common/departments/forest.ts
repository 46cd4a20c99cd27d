/** A chosen node, as the callers of the department picker receive it. */
export interface DepartmentSelectionItem {
  id: string
  value: string
  /** 0 a department, 1 an employee. */
  type: 0 | 1
  isDepartment: boolean
  name: string
  title: string
  label: string
  text: string
  img: string
  headImg: string
  isExternal: boolean
  parentId: string
  /** The ids of all ancestors, the top one first. */
  parentIds: string[]
  pathNames: string[]
  /** The path as one text. */
  fullName: string
  /** 0 at the top. */
  level: number
  hasChild: boolean
  /** The caller's own record. */
  raw: unknown
}

export interface DepartmentNode extends DepartmentSelectionItem {
  children: DepartmentNode[]
  checked: boolean
  indeterminate: boolean
  childrenLoaded: boolean
  loadingChildren: boolean
  disabled: boolean
}

export interface ForestOptions {
  filterEmployee?: boolean
  /** If there is only one node at the top, its children take its place. */
  flattenRoot?: boolean
}

const NAMELESS = '未命名部门'
type Fields = Record<string, unknown>

const textOf = (value: unknown) => String(value ?? '').trim()
/** The id of a department's record, which may have it as `id` or as `value`. */
export const departmentId = (record: { id?: unknown; value?: unknown }) => textOf(record.id) || textOf(record.value)

const isEmployee = ({ isDepartment, isEmployee, type }: Fields) =>
  isDepartment !== true && (isDepartment === false || isEmployee === true || type === 1)

const placeUnder = (parent: DepartmentNode | undefined, name: string) => {
  const pathNames = [...(parent?.pathNames ?? []), ...(name ? [name] : [])]
  return {
    parentId: parent?.id ?? '',
    parentIds: parent ? [...parent.parentIds, parent.id] : [],
    pathNames,
    fullName: pathNames.join(' / '),
    level: parent ? parent.level + 1 : 0,
  }
}

function toNodes(list: unknown[], parent: DepartmentNode | undefined, filterEmployee: boolean): DepartmentNode[] {
  return list.flatMap((raw) => {
    if (typeof raw !== 'object' || raw === null) return []
    const fields = raw as Fields
    const employee = isEmployee(fields)
    const id = departmentId(fields)
    const ownName = [fields.name, fields.title, fields.label, fields.text].map(textOf).find(Boolean) ?? ''
    if ((employee && filterEmployee) || (parent && !id && !ownName)) return []

    const name = ownName || NAMELESS
    const children = Array.isArray(fields.children) ? fields.children : []
    const marked = fields.hasChild === true || fields.isHasChild === true
    const node: DepartmentNode = {
      id: id || 'virtual-root',
      value: id || 'virtual-root',
      type: employee ? 1 : 0,
      isDepartment: !employee,
      name,
      title: name,
      label: name,
      text: name,
      img: textOf(fields.img) || textOf(fields.headImg),
      headImg: textOf(fields.headImg) || textOf(fields.img),
      isExternal: !!fields.isExternal,
      ...placeUnder(parent, ownName),
      hasChild: marked || children.length > 0,
      raw,
      children: [],
      checked: false,
      indeterminate: false,
      childrenLoaded: !marked || children.length > 0,
      loadingChildren: false,
      disabled: !!fields.disabled,
    }
    node.children = toNodes(children, node, filterEmployee)
    return [node]
  })
}

const reroot = (nodes: DepartmentNode[], parent?: DepartmentNode): DepartmentNode[] =>
  nodes.map((old) => {
    const node = { ...old, ...placeUnder(parent, old.name), hasChild: old.children.length > 0 }
    node.children = reroot(old.children, node)
    return node
  })

/** Turns a tree of departments into nodes. Employees are left out, unless `filterEmployee` is false. */
export function normalizeDepartmentForest(
  raw: unknown,
  { filterEmployee = true, flattenRoot = false }: ForestOptions = {},
): DepartmentNode[] {
  const forest = toNodes(Array.isArray(raw) ? raw : [raw], undefined, filterEmployee)
  const [root, second] = forest
  return flattenRoot && root?.hasChild && !second ? reroot(root.children) : forest
}

export const normalizeDepartmentChildren = (
  raw: unknown,
  parent: DepartmentNode,
  { filterEmployee = true }: ForestOptions = {},
) => toNodes(Array.isArray(raw) ? raw : [], parent, filterEmployee)
