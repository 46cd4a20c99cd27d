import { computed, ref, shallowRef } from 'vue'
import * as organisation from '@/api/organisation'
import { useChosen } from '@/common/chosen'
import { toast } from '@/platform/dialogs'
import type { PagePath } from '@/platform/pages/options'
import { idKey } from '@/service/ids'
import { answerOf } from '@/service/request'

export interface Department {
  id: string | number
  name: string
  /** How many people are in it. */
  count?: number
}
export type Member = organisation.MemberRow & { leads: boolean }
/** Whatever stands in the list; `page` opens the applications. */
export type Row =
  | { kind: 'department'; name: string; count: number; department: Department }
  | { kind: 'member'; member: Member }
  | { kind: 'applications'; name: string; count?: number; page: PagePath }

const read = ({ id, text, childrenNodeCount }: organisation.DepartmentEntry): Department => ({
  id,
  name: text,
  count: childrenNodeCount,
})
const isSame = (one: unknown, other: unknown) => idKey(one) === idKey(other)

/** Walks the company's departments one at a time. */
export function useTree() {
  /** The way down from the company, which stands first, to the department that is shown. */
  const trail = shallowRef<Department[]>([])
  const departments = shallowRef<Department[]>([])
  const members = shallowRef<Member[]>([])
  const { chosen, isChosen, toggle } = useChosen<Member>()
  const loading = ref(false)
  /** Why something is missing. */
  const failure = ref('')
  let turn = 0

  /** Each load is dropped as soon as a newer one has begun. Whoever is still there stays chosen. */
  async function load() {
    const mine = ++turn
    failure.value = ''
    loading.value = true
    const why = await bring(() => mine === turn)
    if (mine !== turn) return
    chosen.value = members.value.filter(isChosen)
    failure.value = why
    loading.value = false
  }

  /** Promises what went wrong. */
  async function bring(stands: () => boolean): Promise<string> {
    if (trail.value.length < 2) {
      const { statusCode, msg, data } = await answerOf(organisation.getTreeList({ id: 0 }), '部门列表加载失败，请重试')
      if (!stands()) return ''
      if (statusCode !== 100) return msg
      trail.value = data.slice(0, 1).map(read)
    }
    const id = trail.value.at(-1)?.id
    if (id === undefined) return ''
    const [below, own, staff] = await Promise.all([
      answerOf(organisation.getTreeList({ id }), '部门列表加载失败，请重试'),
      answerOf(organisation.getDepartment({ id }), '当前部门主管信息加载失败，部门主管标签暂不显示'),
      answerOf(organisation.getMembers(id), '成员列表加载失败，请重试'),
    ])
    if (!stands()) return ''
    if (below.statusCode !== 100) return below.msg
    departments.value = below.data.map(read)
    if (own.statusCode !== 100) toast(own.msg)
    if (staff.statusCode !== 100) return staff.msg
    const managerId = own.statusCode === 100 && own.data.managerId
    members.value = staff.rows.map((one) => {
      return { ...one, leads: !!one.isManager && !!managerId && isSame(one.id, managerId) }
    })
    return ''
  }

  function show(way: Department[]) {
    if (isSame(way.at(-1)?.id, trail.value.at(-1)?.id)) return
    trail.value = way
    departments.value = []
    members.value = []
    chosen.value = []
    return load()
  }
  load()

  return {
    trail: computed({ get: () => trail.value, set: show }),
    departments,
    members,
    chosen,
    isChosen,
    toggle,
    loading,
    failure,
    load,
    /** Opens a department of the one that is shown. */
    open: (department: Department) => show([...trail.value, department]),
    /** Opens one from anywhere: on the way that is open, else below the company, as nothing tells the way to it. */
    async find(department: Department) {
      if (!trail.value.length) await load() // the first one has failed
      const at = trail.value.findIndex(({ id }) => isSame(id, department.id))
      return show(at < 0 ? [...trail.value.slice(0, 1), department] : trail.value.slice(0, at + 1))
    },
    /** The department that was open has changed, or is gone. */
    leave: () => (trail.value.length > 1 ? show(trail.value.slice(0, -1)) : load()),
  }
}
