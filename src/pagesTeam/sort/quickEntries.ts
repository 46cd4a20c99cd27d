import { shallowRef } from 'vue'
import type { QuickTile } from '@/api/workbench'
import { getIconButtonList, setIconButton } from '@/api/workbench'
import { applicationCheck } from '@/common/mapp/checks'
import { handleQuickData } from '@/common/quickData'
import { toast } from '@/platform/dialogs'
import { emit } from '@/platform/events'
import { answerOf } from '@/service/request'

declare module '@/platform/events' {
  interface AppEvents {
    /** The user's choice of quick tiles has reached the service. */
    quickTilesSaved: undefined
  }
}

const LIMIT = 8

/** The tiles that the user has chosen for the workbench, and the others. Each change is saved at once. */
export function useQuickEntries() {
  const chosen = shallowRef<QuickTile[]>([])
  const others = shallowRef<QuickTile[]>([])

  async function load() {
    const { statusCode, data } = await answerOf(getIconButtonList({ num: 0 }))
    if (statusCode !== 100 || unsaved) return
    chosen.value = data.custom.map(handleQuickData)
    others.value = data.systems
      .map(handleQuickData)
      .filter(({ index }) => !data.custom.some((one) => one.index === index))
  }

  let unsaved = false
  let saving = false
  /** One after the other, so that the last change is what stays. */
  async function save() {
    unsaved = true
    if (saving) return
    saving = true
    while (unsaved) {
      unsaved = false
      const { statusCode, msg } = await answerOf(setIconButton({ iconIndex: chosen.value.map(({ index }) => index) }))
      if (statusCode === 100) continue
      toast(statusCode > 100 ? msg : '设置排序失败')
      if (!unsaved) await load()
    }
    saving = false
    emit('quickTilesSaved')
  }

  function setChosen(tiles: QuickTile[]) {
    chosen.value = tiles
    save()
  }
  function add(tile: QuickTile) {
    if (chosen.value.length >= LIMIT && !applicationCheck('App_VornelDigital'))
      return toast('最多可添加8个选项，请删除一个快捷应用后重试')
    others.value = others.value.filter((one) => one !== tile)
    setChosen([...chosen.value, tile])
  }
  function remove(tile: QuickTile) {
    if (chosen.value.length < 2) return toast('不可删除最后一个选项')
    others.value = [...others.value, tile].sort((one, other) => one.index - other.index)
    setChosen(chosen.value.filter((one) => one !== tile))
  }

  load()
  return { chosen, others, setChosen, add, remove }
}
