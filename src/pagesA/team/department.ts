import { reactive } from 'vue'
import type { DepartmentForm } from '@/api/organisation'
import { askDepartments, type MemberPick } from '@/common/ask'
import { formTable } from '@/common/form'

interface Named {
  id: string
  name: string
}
const askParent = async (chosen: Named[]) =>
  (await askDepartments({ chosen, multiple: false, type: 'selectDep', value: 1 }))?.map(({ id, name }) => ({
    id,
    name,
  }))

/** What a department is made of, new or not. */
export function useDepartment(parent: Named[] = []) {
  const draft = reactive({ name: '', parent, manager: [] as MemberPick[] })
  const rows = formTable(draft, () => [
    { kind: 'text', key: 'name', label: '部门名称', required: '部门名称不能为空', focus: true },
    { kind: 'chosen', key: 'parent', label: '上级部门', ask: askParent, required: '上级部门不能为空' },
    { kind: 'people', key: 'manager', label: '选择主管', hint: '请选择部门主管', mode: '' },
  ])
  const sent = (): DepartmentForm => ({
    name: draft.name.trim(),
    parentId: draft.parent[0]?.id ?? '',
    managerId: draft.manager.map(({ id }) => id),
  })
  return { draft, rows, sent }
}
