/*
 * Checks which text a record's details show for each type of record and edit, with the HTML
 * reduced to a short line of plain signs.
 */
import { expect, test } from 'vitest'
import type { RecordItem } from '@/api/operationRecord'
import { detailsOf } from './operationRecord'

/**
 * Struck text ends up between hyphens, `|` parts the blocks of an entry and `||` the entries. The
 * remaining tags go last, as the steps before look for them.
 */
const read = (type: number, ...content: RecordItem[]) =>
  detailsOf({ type, content, headImg: '', trueName: '', minute: 0, title: '' })
    .map(({ html }) => html.replace(/<s>(.*?)<\/s>/g, '-$1-').replace(/<\/div>(?=.)/g, '|'))
    .join('||')
    .replace(/<.*?>/g, '')

// A missing `before` differs from an empty one: with a new value it still gives a struck line for
// the old. A value that isn't valid JSON, such as "[待定", gives no text and must not throw.
test.each<[number, RecordItem, string]>([
  [2, { editType: 1, key: '名称', value: '' }, '名称'],
  [2, { editType: 1, key: '名称', value: '新' }, '名称:新'],
  [2, { editType: 2, key: '名称', before: '', value: '' }, ''],
  [2, { editType: 2, key: '名称', value: '新' }, '-旧名称:-|新名称:新'],
  [2, { editType: 3, key: '名称', before: '旧', value: '新' }, '-旧-'],
  [2, { editType: 3, key: '名称', value: '新' }, '名称:新'],
  [
    2,
    {
      editType: 4,
      editContent: [
        { rowIndex: 1, before: 'a', after: 'b', updateType: 1 },
        { rowIndex: 2, before: 'c', after: null, updateType: 2 },
      ],
    },
    '1:b|-2:c-|2:',
  ],
  [2, { editType: 5, before: 'a', value: 'b' }, '修改前原因:a|修改后原因:b'],
  [2, { editType: 6, key: '名称', value: '新' }, ''],
  [3, { editType: 0, value: '[{"reason":"迟到"},{"reason":"早退"}]' }, '迟到|早退'],
  [3, { editType: 0, value: '[待定' }, ''],
  [3, { editType: 1, remark: '资料不全' }, '资料不全'],
  [3, { editType: 1, remark: '', key: '名称', before: 'a', value: 'b' }, '修改名称|-修改前:a-|修改后:b'],
  [4, { key: '名称', remark: '写错了' }, '申请修改名称,原因:|写错了'],
  [5, { editType: 1, key: '名称', remark: '写错了' }, ''],
])('a record of type %i with %j says %s', (type, item, text) => {
  expect(read(type, item)).toBe(text)
})

// `content` is an empty object here, not a list.
test('a record without content has no details', () => {
  expect(detailsOf({ type: 2, content: {}, headImg: '', trueName: '', minute: 0, title: '' })).toEqual([])
})
