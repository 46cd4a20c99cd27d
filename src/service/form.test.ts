/*
 * Compares whole form bodies, since brackets in keys are escaped as well (`a[b]` becomes
 * `a%5Bb%5D`) and a space becomes `%20`, not a plus sign.
 */
import { expect, test } from 'vitest'
import { formEncode } from './form'

test.each([
  ['nothing', {}, ''],
  ['nested values', { a: { b: 1, c: [true, 'x'] } }, 'a%5Bb%5D=1&a%5Bc%5D%5B0%5D=true&a%5Bc%5D%5B1%5D=x'],
  ['null, absent and empty lists', { a: null, b: undefined, ids: [] }, 'a='],
  ['signs with a meaning of their own', { q: "a&b=c+d (1)*'!" }, 'q=a%26b%3Dc%2Bd%20%281%29%2A%27%21'],
])('a form body with %s', (_, data, text) => {
  expect(formEncode(data)).toBe(text)
})
