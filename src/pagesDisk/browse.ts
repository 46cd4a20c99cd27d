import { computed, ref, shallowRef, watch } from 'vue'
import { type DiskItem, type DiskType, getDiskList } from '@/api/disk'
import { useChosen } from '@/common/chosen'
import { $app } from '@/common/mapp'
import { usePagedList } from '@/common/pagedList'

/** Where the user is on the disks, what is listed there, and what of it is ticked. */
export function useDisk() {
  const type = ref<DiskType>(1)
  /** The folders that were entered, the innermost last. */
  const path = shallowRef<DiskItem[]>([])
  const folder = computed(() => path.value.at(-1))
  const folderId = computed(() => folder.value?.id ?? $app.guid)
  const orderFilter = ref(0)
  const keyword = ref('')
  /** The words that the list was searched for. */
  let search = ''

  const list = usePagedList<DiskItem>(({ offset, limit }) => {
    const wanted = { id: folderId.value, type: type.value, search, orderFilter: orderFilter.value }
    return getDiskList({ ...wanted, orderType: 0, offset, limit })
  }, 50)
  const { chosen, isChosen, toggle } = useChosen<DiskItem>()

  function start() {
    chosen.value = []
    return list.restart()
  }
  let timer: ReturnType<typeof setTimeout> | undefined
  function find() {
    clearTimeout(timer)
    if (keyword.value === search) return
    const begin = () => {
      search = keyword.value
      start()
    }
    if (keyword.value) timer = setTimeout(begin, 1000)
    else begin()
  }
  watch(keyword, find)

  /** Shows another folder, or another disk. */
  function go(to: DiskItem[], disk = type.value) {
    clearTimeout(timer)
    type.value = disk
    path.value = to
    keyword.value = search = ''
    return start()
  }

  return {
    type,
    path,
    folder,
    folderId,
    keyword,
    find,
    list,
    chosen,
    isChosen,
    toggle,
    go,
    sort(order: number) {
      orderFilter.value = order
      return start()
    },
    /** Brings the open folder up to date. */
    renew() {
      chosen.value = []
      return list.reload()
    },
  }
}
