// The files of a plan go along with each inspection that it issues.
import { planEdit } from '@/api/equipmentInspection'
import { getAttachs, type ListedFile, resDelete } from '@/api/res'
import { useBeside } from '@/common/beside'
import { toast } from '@/platform/dialogs'
import { type Envelope, outcomeOf } from '@/service/request'

const OF_PLAN = 16
const GROUPED = 2
const ADDED = 1

export function usePlanFiles(id: string, done: () => unknown) {
  const { list, failure, load } = useBeside(
    () => getAttachs({ bId: id, type: OF_PLAN, group: GROUPED, filter: 0 }),
    ({ data }) => data.flatMap((one): ListedFile[] => ('list' in one ? (one.list ?? []) : [one])),
  )
  /** What is shown is what is stored, also after a refusal. */
  async function change(sent: Promise<Envelope>) {
    const { statusCode, msg } = await outcomeOf(sent)
    toast(msg)
    if (statusCode !== 100 && list.value) list.value = [...list.value] // without network there is no newer list
    await load()
    if (statusCode === 100) done()
  }
  return {
    list,
    failure,
    load,
    add: (file: ListedFile) =>
      change(planEdit({ id, type: 'attachs', value: JSON.stringify({ type: ADDED, id: file.id }) })),
    remove: (file: ListedFile) => change(resDelete({ operateId: id, attId: file.id })),
  }
}
