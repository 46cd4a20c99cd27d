// What can be done with a dashboard, or with a set of them, in the list.
import { delBigScreen, delCarouselGroup, type ScreenEntry } from '@/api/dataCenter'
import { telling } from '@/common/answer'
import { cover, showModal, toast } from '@/platform/dialogs'
import { openPage } from '@/platform/pages/stack'
import { outcomeOf } from '@/service/request'

export interface Action {
  name: '复制' | '设置' | '查看' | '删除'
  run: () => unknown
}
/** Their order where a long press offers them. */
export const HELD: Action['name'][] = ['查看', '复制', '设置', '删除']

const DELETING = {
  set: { title: '删除轮播组', content: '确认删除此轮播组及其明细？', remove: delCarouselGroup },
  dashboard: { title: '删除模板', content: '确认删除此模板？', remove: delBigScreen },
}
async function remove({ id, isCarouselGroup }: ScreenEntry, done: () => unknown) {
  // Taking remove out leaves title and content as the question for showModal. Inside this function
  // the name then means the API call that fits the entry, not the function itself.
  const { remove, ...question } = DELETING[isCarouselGroup ? 'set' : 'dashboard']
  if (!(await showModal(question))) return
  const { statusCode, msg } = await cover(telling(outcomeOf(remove({ id })), '删除成功', '删除失败'))
  const isDone = statusCode === 100
  toast(msg, isDone ? 'success' : 'none')
  // A refusal with a non-zero status runs done as well, since the entry may be gone from the
  // service already and the list would still show it.
  if (statusCode) await done() // somebody may have been quicker
}

export function view({ id, type, isCarouselGroup }: ScreenEntry) {
  return isCarouselGroup
    ? openPage('/pagesA/dataCenter/carouselDetail', { id })
    : openPage('/pagesA/dataCenter/detail', { type, id })
}

/**
 * Entries that don't apply come out as false or undefined here and are filtered out at the end. A
 * carousel group with isCanDel false keeps 设置 and 查看; a deletable dashboard gets all four. The
 * order is this array's own, not that of HELD.
 */
export function actionsOf(entry: ScreenEntry, done: () => unknown): Action[] {
  const { id, isCarouselGroup, isCanDel } = entry
  const form = isCarouselGroup ? '/pagesA/dataCenter/addCarouselSet' : '/pagesA/dataCenter/addSet'
  const actions: (Action | false | undefined)[] = [
    !isCarouselGroup && {
      name: '复制',
      run: () => openPage('/pagesA/dataCenter/addSet', { type: 'add', templateId: id }),
    },
    { name: '设置', run: () => openPage(form, { type: 'edit', id }) },
    { name: '查看', run: () => view(entry) },
    isCanDel && { name: '删除', run: () => remove(entry, done) },
  ]
  return actions.filter((one) => !!one)
}
