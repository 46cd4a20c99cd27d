// Templates as the app shows them.
import type { Template, TemplateRow } from '../../src/api/performance'
import { departmentOf, peopleOf } from '../people'
import { textOf } from '../time'
import type { World } from '../world'
import { indicators } from './library'
import type { StoredTemplate } from './record'
import { fromLibrary } from './templates'

/** A year is 3, as companies have stored it; 4 is what some were given since. */
const CYCLES = ['', '月度', '季度', '年度', '年度', '自定义']
/**
 * The place in the list is the stored status, so 0 reads 停用 and 1 reads 启用; the order must not
 * change.
 */
export const STATUSES = ['停用', '启用']

/** A template follows the library; a review keeps what it began with. */
export const withLibrary = (world: World, template: StoredTemplate): StoredTemplate => ({
  ...template,
  dimensions: template.dimensions.map((dimension) => ({
    ...dimension,
    indicators: dimension.indicators.map((one) => {
      // An indicator the library doesn't hold keeps its stored copy. Without this check
      // fromLibrary would blank its name, type, standard and remark. Sort and weight are handed
      // over, so a template's own weight outlasts a change in the library.
      const isKnown = indicators(world).some(({ id }) => id === one.indicatorId)
      return isKnown ? fromLibrary(world, one.indicatorId, one.sort, one.weight) : one
    }),
  })),
})

/**
 * Where no department is found, both id and name are empty strings, and the stored id isn't passed
 * on.
 */
const departmentIn = (world: World, { departmentId }: StoredTemplate) => {
  const known = departmentOf(world, departmentId)
  return { id: known ? String(known.id) : '', name: known?.name ?? '' }
}
/**
 * Dimensions go out just as they were passed in; withLibrary isn't applied here.
 */
export function templateDetail(world: World, template: StoredTemplate): Template {
  const { id, status, title, cycleType, employeeIds, dimensions, process } = template
  const employees = peopleOf(world, employeeIds).map((one) => ({ id: one.id, name: one.name }))
  const basic = { title, cycleType, department: departmentIn(world, template), employees }
  return { id, name: title, status, cycleType, basic, dimensions, process }
}
/**
 * The counts come from the stored lists, without looking anybody up: dimensions of 3, 2 and 2
 * indicators give an indicatorCount of 7.
 */
export function templateRow(world: World, template: StoredTemplate): TemplateRow {
  const { id, status, title, cycleType, employeeIds, dimensions, updatedAt } = template
  return {
    id,
    name: title,
    status,
    statusStr: STATUSES[status],
    departmentName: departmentIn(world, template).name,
    employeeCount: employeeIds.length,
    cycleTypeStr: CYCLES[cycleType],
    indicatorCount: dimensions.flatMap(({ indicators }) => indicators).length,
    updateTime: textOf(updatedAt),
  }
}
