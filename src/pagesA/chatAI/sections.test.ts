/*
 * Checks what a section makes of two answers from the service, its configuration and its preview:
 * the error and tip it shows, whether it can be switched and whether it is visible. `load`
 * refreshes one section once per pair of answers, so a test can also see what outlasts a later
 * failure.
 */
import { beforeEach, expect, test } from 'vitest'
import { fakeService, freshApp } from '../../../tests/service'
import { useSections } from './sections'

beforeEach(freshApp)

const CONFIG = { statusCode: 100, data: { published: { content: '甲', enabled: true } } }
const PREVIEW = { statusCode: 100, data: { content: '乙' } }
const refused = (msg: string, statusCode = 101) => ({ statusCode, msg })
const OFF = 'AGENTS 配置加载失败，已禁用启停操作。'

/** The user's own text, after one load for each pair of answers. */
async function load(...answers: [config?: object, preview?: object][]) {
  // Called once, outside the loop, so that later loads meet the state left by earlier ones.
  const { sections, refreshSection } = useSections()
  const section = sections.find(({ key }) => key === 'user-agent')!
  for (const [config, preview] of answers) {
    // The answers must be in place before the refresh asks for them.
    fakeService({ '/chatAI/userAgentConfig': config, '/chatAI/userAgentPreview': preview })
    await refreshSection(section)
  }
  return section
}

test.each([
  ['both', [CONFIG, PREVIEW], { errorMessage: '', canToggle: true, permissionTip: '', config: CONFIG.data }],
  ['no preview', [CONFIG, refused('丙')], { errorMessage: '丙', canToggle: true, permissionTip: '', preview: null }],
  [
    'no configuration, which says nothing of whether it is on',
    [refused('丁'), PREVIEW],
    { errorMessage: '丁', canToggle: false, permissionTip: OFF, config: undefined, preview: PREVIEW.data },
  ],
  ['a preview that is closed to the user', [CONFIG, refused('', 403)], { visible: false }],
] as [string, [object, object], object][])('%s', async (_, answers, expected) => {
  // Only the listed fields are compared; the rest may be anything.
  expect(await load(answers)).toMatchObject(expected)
})

test('without network, what is known stays', async () => {
  // The empty second pair leaves both requests without an answer, which stands for a lost network.
  const section = await load([CONFIG, PREVIEW], [])
  // Unlike a refused configuration, a lost network doesn't take away the switch.
  expect(section).toMatchObject({ config: CONFIG.data, preview: PREVIEW.data, canToggle: true, loading: false })
  expect(section.errorMessage).toBe('网络错误')
})
