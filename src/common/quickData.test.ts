/*
 * Checks how `handleQuickData` completes a tile from the app's table and from what the service
 * sent, and that the table names only icons that the font has.
 */
import { expect, test } from 'vitest'
import { glyphs } from './iconClass'
import { handleQuickData, TILES } from './quickData'

const tile = (value: string, more = {}) => ({ index: 1, value, name: '', icon: 'icon-renwu', ...more })

// Only the properties named are compared. 'ZXGZ' names no icon, so the service's is used; 'BQ'
// says `false`, which beats the service's `true`, while 'KB' says nothing and leaves it.
test.each([
  ['its page and icon', tile('Disk'), { url: '/pagesDisk/index', icon: 'qvi qvi-cloud', color: '#4892e1' }],
  ['the icon of the service where the app has none', tile('ZXGZ'), { icon: 'qvi qvi-task', tabbar: true }],
  ['an icon that stands for any unknown one', tile('DQR', { icon: 'icon-new' }), { icon: 'qvi qvi-app-manage' }],
  ['a page of its own against the service', tile('BQ', { tabbar: true }), { tabbar: false }],
  ['the kind of page that the service says', tile('KB', { tabbar: true }), { tabbar: true }],
])('a tile gets %s', (_, given, shown) => {
  expect(handleQuickData(given, 0)).toMatchObject(shown)
})

test('a tile unknown to the app gets an icon but leads nowhere', () => {
  expect(handleQuickData(tile('New'), 0)).toEqual(tile('New', { icon: 'qvi qvi-task' }))
})

test('colours follow the places', () => {
  const colours = [0, 1, 2, 3, 4].map((place) => handleQuickData(tile('Disk'), place).color)
  expect(colours).toEqual(['#4892e1', '#2eb381', '#ff7043', '#a78bfa', '#4892e1'])
})

// Tiles without an icon of their own pass by way of the default 'task'.
test('every tile stands under a glyph of the app’s font', () => {
  for (const [, icon = 'task'] of Object.values(TILES)) expect(glyphs).toContain(icon)
})
