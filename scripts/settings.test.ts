// @vitest-environment node
import { afterEach, expect, test, vi } from 'vitest'
import config from '../vite.config.ts'

afterEach(() => vi.unstubAllEnvs())
/**
 * Calls the config as a function, without a build, and picks one constant from `define`. Vite puts
 * such values into the code as source text, hence the `JSON.stringify` in the comparison.
 */
const told = (command: 'build' | 'serve', mode: string) =>
  config({ command, mode }).define?.['import.meta.env.APP_BASE_URL']

test.each([
  ['the company’s release', 'build', 'production', 'https://api.example.cn'],
  ['npm start', 'serve', 'development', '/api'],
  ['tests and measurements', 'build', 'demo', '/api'],
] as const)('the settings of a deployment: %s', (_, command, mode, address) => {
  // Set for all three rows, so the last two show that the demo ignores it.
  vi.stubEnv('APP_BASE_URL', 'https://api.example.cn')
  expect(told(command, mode)).toBe(JSON.stringify(address))
})

test('a release asks its service by HTTPS only', () => {
  vi.stubEnv('APP_BASE_URL', 'http://api.example.cn')
  expect(() => told('build', 'production')).toThrow('APP_BASE_URL must be an HTTPS address')
})
