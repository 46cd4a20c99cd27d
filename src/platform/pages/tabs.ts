import { reactive } from 'vue'
import type { PagePath } from './options'

export interface Tab {
  path: PagePath
  text: string
  /** Both are SVG, drawn within the page: as pictures, each would be a document of its own and hold up the start. */
  icon: string
  selectedIcon: string
}

const badges = reactive<Record<number, string>>({})
export const tabBadge = (index: number) => badges[index]
/** An empty text removes the badge. */
export const setTabBadge = (index: number, text: string) => {
  badges[index] = text
}
