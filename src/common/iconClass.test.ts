/*
 * Pins down how an icon text and a menu code turn into CSS classes, and guards the tables behind
 * that. The first test runs `menuIconClass` on one input per row; the others check that `glyphs`,
 * `menus` and `aliases` agree with `GLYPHS` and that the glyphs keep their order.
 */
import { expect, test } from 'vitest'
import { GLYPHS } from '../../icons/glyphs'
import { aliases, glyphs, menuIconClass, menus } from './iconClass'

// `Work_Note` must stay out of `menus`, or its rows no longer show the fallback to the icon.
test.each([
  ['a name of an earlier font', 'icon-renwu', undefined, 'qvi qvi-task'],
  ['the menu before the icon', 'icon-renwu', 'Work_Disk', 'qvi qvi-cloud'],
  ['the menu before a class of this font', 'qvi qvi-task', 'Work_Disk', 'qvi qvi-cloud'],
  ['a menu alone', null, 'Work_Disk', 'qvi qvi-cloud'],
  ['the icon of an unknown menu', 'icon-renwu', 'Work_Note', 'qvi qvi-task'],
  ['an unknown menu without an icon', undefined, 'Work_Note', ''],
  ['blanks', '  ', undefined, ''],
  ['a class of this font, as it is', 'icon qvi qvi-unheard-of', undefined, 'icon qvi qvi-unheard-of'],
  ['a glyph', ' heart-fill ', undefined, 'qvi qvi-heart-fill'],
  ['a glyph by its other name', 'leaderboard', undefined, 'qvi qvi-podium'],
  ['no glyph in capitals', 'Task', undefined, ''],
  ['a name after the class of its font', 'iconfont icon-renwu', undefined, 'qvi qvi-task'],
  ['only the first of two names', 'icon-unheard-of icon-renwu', undefined, ''],
  ['a name of a third font', 'fa fa-bullhorn', undefined, 'qvi qvi-notice'],
  ['an unknown name of a third font', 'fa fa-check', undefined, ''],
  ['a name with its prefix twice', 'icon-ship', undefined, 'qvi qvi-ship'],
  ['a number', 7, undefined, ''],
])('%s', (_, icon, menu, classes) => {
  expect(menuIconClass(icon, menu)).toBe(classes)
})

test('every name leads to a glyph of the font', () => {
  // Arrays are compared in order, so both lists must name the same glyphs in the same sequence.
  expect([...glyphs]).toEqual(Object.keys(GLYPHS))
  for (const glyph of [...menus.values(), ...aliases.values()]) expect(glyphs).toContain(glyph)
})

test('the glyphs keep their code points', () => {
  // A glyph inserted or removed midway shifts those after it, so `copy`, for one, would leave
  // index 16.
  const everySixteenth =
    'plus copy fullscreen forward rename back-top milestone performance-statistics status-run users file-text chat api security warehouse ordered-list'
  expect([...glyphs].filter((_, index) => index % 16 === 0).join(' ')).toBe(everySixteenth)
})
