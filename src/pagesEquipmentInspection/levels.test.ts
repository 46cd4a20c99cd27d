/*
 * Runs `forcedLevel` and `faultOf` against one set of rules with three items and three states,
 * where a higher level is a worse state. The checks of each case are listed in the order of the
 * items.
 */
import { expect, test } from 'vitest'
import { Check, faultOf, forcedLevel, type Rules } from './levels'

const { open, passed, failed } = Check
const item = (name: string) => ({ id: `task-${name}`, name, planCheckItemId: name })
/**
 * 渗漏 is tied to levels 2 and 3, 压力 to 2 alone, 外观 to none; level 1 has null for its items.
 */
const rules: Rules = {
  checkItemList: [item('压力'), item('渗漏'), item('外观')],
  issueLevels: ['正常', '关注', '停用'].map((name, at) => ({ id: at + 1, name })),
  resultSettings: [
    { level: 1, levelStr: '正常', checkItemList: null },
    {
      level: 2,
      levelStr: '关注',
      checkItemList: [
        { id: '压力', name: '' },
        { id: '渗漏', name: '' },
      ],
    },
    { level: 3, levelStr: '停用', checkItemList: [{ id: '渗漏', name: '' }] },
  ],
}

test.each([
  ['the worst that a failed item forces', [failed, failed, open], 3],
  ['what the item forces that failed', [failed, passed, open], 2],
  ['the best where no setting knows the item', [passed, passed, failed], 1],
])('the state that is proposed: %s', (_, checks, level) => expect(forcedLevel(rules, checks)).toBe(level))

// The second case names level 3, since only settings above the chosen level count. The last shows
// that a worse state than needed is accepted.
test.each([
  [[passed, open, failed], 1, '检查项渗漏没有选择状态'],
  [[passed, failed, open], 2, '检查项渗漏选择不通过时需要选择上报设备状态为【停用】'],
  [[passed, passed, failed], 1, '设备状态为正常时，检查项应为全部通过'],
  [[passed, passed, failed], 2, undefined],
  [[passed, passed, passed], 3, undefined],
])('a result is sent only when its state fits: %s with %s', (checks, level, text) =>
  expect(faultOf(rules, checks, level)?.text).toBe(text),
)
