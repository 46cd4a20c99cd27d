import type { PagePath } from '@/platform/pages/options'
import { closePage, replacePage, stack } from '@/platform/pages/stack'

/** Leaves the page in front for another one, which may already stand beneath it. */
export const goTo = (path: PagePath) => (stack.at(-2)?.path === path ? closePage() : replacePage(path))
