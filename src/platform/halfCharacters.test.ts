/*
 * Runs one text, with a whole emoji and the first of another's two UTF-16 units, through an
 * address and a form; only the lone unit becomes U+FFFD.
 */
import './halfCharacters'
import { expect, test } from 'vitest'
import { formEncode } from '@/service/form'
import { readAddress, writeAddress } from './pages/address'

test('half an emoji stops neither a page nor a form, and a whole one stays', () => {
  const text = `${'🎉'}完成${'🎉'.slice(0, 1)}`
  const { query } = readAddress(writeAddress('/pagesProject/task', { title: text }))
  expect(query.title).toBe('🎉完成\uFFFD')
  expect(new URLSearchParams(formEncode({ title: text })).get('title')).toBe('🎉完成\uFFFD')
})
