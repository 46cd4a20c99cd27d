/*
 * Checks that a template whose save was never answered can be loaded again without clashes or
 * doubled rows. Each case opens a stored template, changes a copy, posts it, marks the answer as
 * unheard and then loads what the service would have stored. The helper stored gives out ids as a
 * service would, so new rows return under other ids than the draft gave them.
 */
import { expect, test } from 'vitest'
import type { Template } from '@/api/performance'
import { answered, loaded, opened, posted, valuesOf } from '@/common/known'
import { newDimension, newGrades, newIndicator, newTemplate, type TemplateDraft, templateDraft } from './template'
import { settled, templatePayload } from './templatePayload'

/**
 * Counts on through all cases, so no id that was given out for one save comes back in another.
 */
let ids = 0
/** As the service gives it back: with ids of its own, and with the library's words. */
function stored(draft: TemplateDraft): Template {
  const { dimensions, ...rest } = templatePayload('template', draft)
  // A custom indicator is sent without an id and gets a new one at each save; one of the library
  // keeps its id and gains the library's words.
  const indicatorOf = (one: (typeof dimensions)[0]['indicators'][0]) =>
    one.sourceType === 'custom'
      ? { ...one, indicatorId: `own-${++ids}` }
      : { ...one, indicatorName: `指标${one.indicatorId}`, indicatorType: '价值观指标', standard: '按期' }
  return {
    ...rest,
    dimensions: dimensions.map(({ id, indicators, ...one }) => ({
      ...one,
      id: id.startsWith('local_') ? `dimension-${++ids}` : id,
      indicators: indicators.map(indicatorOf),
    })),
  }
}
const fromLibrary = (indicatorId: string) => ({ indicatorId, name: `指标${indicatorId}` })

test.each<[string, (draft: TemplateDraft) => unknown]>([
  ['an indicator was added', ({ dimensions }) => dimensions[0]!.indicators.push(newIndicator(fromLibrary('b')))],
  ['another one was chosen', ({ dimensions }) => Object.assign(dimensions[0]!.indicators[0]!, fromLibrary('b'))],
  ['one was renamed', ({ dimensions }) => Object.assign(dimensions[0]!.indicators[1]!, { name: '创新' })],
  ['a dimension was added without a score', (draft) => draft.dimensions.push({ ...newDimension('态度'), score: '' })],
  ['a grade was renamed', ({ grades }) => Object.assign(grades[0]!, { name: '卓越' })],
  ['half days were typed', ({ steps }) => Object.assign(steps[0]!, { deadlineDays: '7.5' })],
])('after a lost answer, in which %s, each row of a template stands there once', (_, change) => {
  const indicators = [newIndicator(fromLibrary('a')), newIndicator({ isCustom: true, name: '交付' })]
  const dimensions = [{ ...newDimension('业绩'), indicators }]
  // The round trip gives the starting draft the service's ids, as if it had just been opened.
  const read = templateDraft(stored({ ...newTemplate(), dimensions, hasGrades: true, grades: newGrades() }))
  const typed = structuredClone(read)
  change(typed)
  const sent = valuesOf(settled(typed))
  const known = answered(posted(opened(valuesOf(read)), sent, 0), 'unheard')
  // The service did store the typed draft, though its answer was lost, so loading should find
  // nothing to argue about.
  const { draft, clashes } = loaded(known, sent, valuesOf(templateDraft(stored(typed))))
  expect(clashes).toEqual([])
  // Of the dimensions, names and numbers of indicators are compared, since ids may differ; a
  // doubled row would change a count.
  expect(templatePayload('', draft as TemplateDraft)).toMatchObject({
    ...templatePayload('', typed),
    dimensions: typed.dimensions.map(({ name, indicators: { length } }) => ({ name, indicators: { length } })),
  })
})
