import { ref, shallowRef } from 'vue'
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
  /** Why there is nothing to choose from. */
  const failure = ref('')
  /** What the service holds. */
  let stored: [QuickTile[], QuickTile[]] | undefined
  let unsaved = false
  let saving = false

  async function load() {
    const { statusCode, msg, data } = await answerOf(getIconButtonList({ num: 0 }))
    failure.value = statusCode === 100 || stored ? '' : msg || '加载失败'
    if (statusCode !== 100 || saving) return
    chosen.value = (data.custom ?? []).map(handleQuickData)
    others.value = (data.systems ?? [])
      .map(handleQuickData)
      .filter(({ index }) => !chosen.value.some((one) => one.index === index))
    stored = [chosen.value, others.value]
  }

  /** One after the other, so that the last change is what stays. */
  async function save() {
    unsaved = true
    if (saving) return
    saving = true
    let isRefused = false
    while (unsaved) {
      unsaved = false
      const sent: typeof stored = [chosen.value, others.value]
      const { statusCode, msg } = await answerOf(setIconButton({ iconIndex: chosen.value.map(({ index }) => index) }))
      if (statusCode === 100) stored = sent
      else toast(statusCode > 100 ? msg : '设置排序失败')
      isRefused = statusCode !== 100
      if (isRefused && !unsaved && stored) [chosen.value, others.value] = stored
    }
    saving = false
    if (isRefused) load() // who knows what has changed there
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
  return { chosen, others, failure, load, setChosen, add, remove }
}
