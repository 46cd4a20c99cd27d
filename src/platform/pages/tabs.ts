import { reactive } from 'vue'
import type { PagePath } from './options'

export interface Tab {
  path: PagePath
  text: string
  /** Both icons are SVG texts, drawn within the page. As separate pictures they would slow down the start. */
  icon: string
  selectedIcon: string
}

const badges = reactive<Record<number, string>>({})
export const tabBadge = (index: number) => badges[index]
/** An empty text removes the badge. */
export const setTabBadge = (index: number, text: string) => {
  badges[index] = text
}
