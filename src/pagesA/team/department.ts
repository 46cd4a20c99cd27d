/*
 * Holds the draft of a department, the rows of its form and the shape in which it is sent. The
 * rows edit the reactive draft, and sent reads it at the moment of the call, so it is to be called
 * when saving and not before.
 */
import { reactive } from 'vue'
import type { DepartmentForm } from '@/api/organisation'
import type { MemberPick } from '@/common/ask'
import { formTable } from '@/common/form'

/** What a department is made of, new or not. */
export function useDepartment(parent: { id: string; name: string }[] = []) {
  const draft = reactive({ name: '', parent, manager: [] as MemberPick[] })
  const rows = formTable(draft, () => [
    { kind: 'text', key: 'name', label: '部门名称', required: '部门名称不能为空', focus: true },
    { kind: 'departments', key: 'parent', label: '上级部门', required: '上级部门不能为空' },
    { kind: 'people', key: 'manager', label: '选择主管', hint: '请选择部门主管' },
  ])
  // Only the first parent counts, and without one the id is an empty string.
  const sent = (): DepartmentForm => ({
    name: draft.name.trim(),
    parentId: draft.parent[0]?.id ?? '',
    managerId: draft.manager.map(({ id }) => id),
  })
  return { draft, rows, sent }
}
