import type { Template } from '@/api/performance'
import { askMembers } from '@/common/ask'

export interface Named {
  id: string
  name: string
}
/** Those whom a template covers. It knows no pictures of them. */
export const peopleIn = ({ basic }: Template): Named[] =>
  basic.employees.flatMap(({ id, name, trueName }) => (id ? { id, name: name || trueName || '' } : []))

/** Lets the user choose anew who is reviewed. */
export async function askPeople(chosen: Named[]) {
  const picked = await askMembers({ chosen: chosen.map((one) => ({ ...one, img: '' })), multiple: true, mode: 'task' })
  return picked?.map(({ id, name }) => ({ id, name }))
}
