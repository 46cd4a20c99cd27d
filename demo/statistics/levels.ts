// Points by the standards that brought them: categories, those below them, and single standards.
import type { StandardLevel } from '../../src/api/statistics'
import { stop } from '../answer'
import type { Points } from '../points'

interface Category {
  id: string
  name: string
  children?: Category[] | null
}
export interface Tree {
  categories: Category[]
  standards: { id: string; name: string; typeId: string }[]
}

/** Points that were given by no standard of the list. */
const OTHER = { id: 'other', name: '其他', type: 2 }

/**
 * The category's own id comes first, then those of everything below it at any depth.
 */
const idsIn = ({ id, children }: Category): string[] => [id, ...(children ?? []).flatMap(idsIn)]
/** From the top to a category. */
function pathTo(categories: Category[], id: string): Category[] {
  // Goes down each branch until the id turns up, and puts the parents in front on the way back. A
  // part A1 of A gives A, A1; an id that isn't in the tree gives an empty list.
  for (const one of categories) {
    const below = one.id === id ? [] : pathTo(one.children ?? [], id)
    if (one.id === id || below.length) return [one, ...below]
  }
  return []
}

/**
 * No category, or 0, means all points, also those given by no standard. For a real category the
 * points of everything below it count too, so a parent's number covers its children's.
 */
export function pointsOfCategory({ categories }: Tree, points: Points[], categoryId: string) {
  if (!categoryId || categoryId === '0') return points
  const category = pathTo(categories, categoryId).at(-1) ?? stop('该类别已被删除')
  const ids = idsIn(category)
  return points.filter(({ standard }) => standard && ids.includes(standard.typeId))
}
/**
 * Points without a standard answer to the id of OTHER, which is how levelOf collects them.
 */
export const pointsOfStandard = (points: Points[], standardId: string) =>
  points.filter(({ standard }) => (standard?.id ?? OTHER.id) === standardId)

/**
 * An empty path counts as the top. Only there are points without a standard listed, since they
 * belong to no category, and their entry is left out if there are none. Names and counts match by
 * index; without any points the names are empty, while the counts still hold a zero for each
 * entry.
 */
export function levelOf(tree: Tree, points: Points[], categoryId: string): StandardLevel {
  const path = pathTo(tree.categories, categoryId)
  const isTop = !path.length
  const categories = isTop ? tree.categories : (path.at(-1)?.children ?? [])
  const others = isTop ? pointsOfStandard(points, OTHER.id) : []
  const entries = [
    ...categories.map(({ id, name }) => ({ id, name, type: 1, points: pointsOfCategory(tree, points, id) })),
    ...tree.standards
      .filter(({ typeId }) => typeId === categoryId)
      .map(({ id, name }) => ({ id, name, type: 2, points: pointsOfStandard(points, id) })),
    ...(others.length ? [{ ...OTHER, points: others }] : []),
  ]
  return {
    nameList: points.length ? entries.map(({ points: _, ...entry }) => entry) : [],
    countList: entries.map((one) => one.points.length),
    routerList: [{ id: '', name: '全部类别' }, ...path].map(({ id, name }) => ({ id, name })),
  }
}
