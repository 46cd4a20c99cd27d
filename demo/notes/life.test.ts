/*
 * Checks notes, their packages and drafts by asking the service as named colleagues, just as the
 * app would. Each test opens a company of its own, so its changes don't reach the others, and then
 * follows a chain of calls in which later answers depend on earlier changes. The sample ids, names
 * and rights that a new company starts with are part of what is tested: changing those samples can
 * break expectations here. Status 100 stands for a call that went through, 101 for one that was
 * refused or found nothing.
 */
import { expect, test } from 'vitest'
import type { NoteRecord, SharedRow } from '../../src/api/note'
import type { PackageRecord } from '../../src/api/notePackage'
import type { Sharer } from '../../src/api/sharing'
import { formEncode } from '../../src/service/form'
import { answerTo } from '../areas'
import { idOf } from '../company'
import { readForm } from '../form'
import { NOBODY } from '../tasks/task'
import { inDays } from '../time'
import { getWorld } from '../world'

/**
 * Joins the shapes of single answers and of lists, so a given answer may lack some of these
 * fields. A refused call may bring no data, which is why some tests read it with a question mark.
 */
interface Answer<T> {
  statusCode: number
  msg: string
  data: T
  rows: { title: string }[]
  total: number
}
/** A company of its own, in which people ask the service. */
function company() {
  const world = getWorld(crypto.randomUUID())
  return <T>(name: string, path: string, data: object = {}) => {
    const me = world.people.find((one) => one.name === name)!
    // The data goes through the app's own encoding and back, so handlers receive what a real form
    // would give them. Lists of ids are therefore turned into JSON by the tests beforehand.
    const form = readForm(formEncode(data))
    return answerTo(path, form, { world, me, token: '', files: [], origin: '' }) as Answer<T>
  }
}
/**
 * The owner of note-bag-2 and two people it is shared with: one may edit, the other only look.
 * 李思涵, used below, has no share in it.
 */
const ME = '陈志远'
const EDITOR = '张伟'
const VIEWER = '潘悦'

test('colleagues do with a note what its package allows them, and nothing else', () => {
  const ask = company()
  const note = { id: 'note-4' }
  // The names of the buttons offered with the note, or undefined for somebody who can't open it.
  const buttons = (name: string) =>
    ask<NoteRecord>(name, '/note/note/detail', note).data?.operateBtns?.map((one) => one.name)
  expect([ME, EDITOR, VIEWER, '李思涵'].map(buttons)).toEqual([
    ['send', 'share', 'move', 'star', 'delete'],
    ['star'],
    ['star'],
    undefined,
  ])
  // Tries a change of title (type 1) and gives back only the status, so the three people can be
  // compared in one line.
  const retitle = (name: string) =>
    ask(name, '/note/note/singleEdit', { ...note, type: 1, content: `${name}改的` }).statusCode
  expect([EDITOR, VIEWER, '李思涵'].map(retitle)).toEqual([100, 101, 101])
  for (const path of ['note/delete', 'note/send', 'note/share'])
    expect(ask(EDITOR, `/note/${path}`, note).msg).toBe('您没有此操作的权限')

  // The right is given on the package, yet the next check looks at the note inside: rights come
  // down from the package.
  const shared = { id: 'note-bag-2', userId: idOf(VIEWER), isPermitDelete: true }
  expect(ask(ME, '/note/package/editPermission', shared).statusCode).toBe(100)
  expect(buttons(VIEWER)).toEqual(['star', 'delete'])
  // Ending the share must close the note at once and also take the package from the list of what
  // is shared with him.
  ask(ME, '/note/package/cancelShare', { id: 'note-bag-2', userIds: JSON.stringify([idOf(EDITOR)]) })
  expect(ask(EDITOR, '/note/note/detail', note).statusCode).toBe(101)
  expect(ask<SharedRow[]>(EDITOR, '/note/note/getShareList').data.map(({ id }) => id)).not.toContain('note-bag-2')
  const { shareUser } = ask<{ shareUser: Sharer[] }>(ME, '/note/package/shareRecord', { id: 'note-bag-2' }).data
  expect(shareUser.map(({ trueName, isCreater }) => [trueName, !!isCreater])).toEqual([
    [ME, true],
    [VIEWER, false],
  ])
})

test('a sent note is a task of each executor, and stays only if it should', () => {
  const ask = company()
  const titles = (name: string) =>
    ask(name, '/task/taskInfo/list', { taskClass: 2, limit: 100, keyword: '谈前端组' }).rows.map(({ title }) => title)
  const [{ id }] = ask<[{ id: string }]>(ME, '/note/note/searchList', { keyWord: '谈前端组', priority: 0 }).data
  const edit = (type: number, content: string) => ask(ME, '/note/note/singleEdit', { id, type, content })
  const send = (isRemove: boolean) => ask(ME, '/note/note/send', { id, isRemove }).msg
  // The executors are asked for before the deadline, so the first refusal names them although both
  // are missing.
  expect(send(false)).toBe('请先设置负责人')
  // Type 7 sets the executors, type 5 further down the deadline.
  edit(7, JSON.stringify(['李思涵', '赵敏'].map(idOf)))
  expect(send(false)).toBe('请先设置一个未来的截止时间')
  edit(5, inDays(2))
  expect(send(false)).toBe('发送成功')
  expect(ask(ME, '/note/note/detail', { id }).statusCode).toBe(100)
  expect(send(true)).toBe('发送成功')
  expect(ask(ME, '/note/note/detail', { id }).statusCode).toBe(101)
  // The note was sent twice, first kept and then removed, and each sending makes one task per
  // executor: two titles for each of them.
  expect(['李思涵', '赵敏'].map((name) => titles(name).length)).toEqual([2, 2])
})

// Type 0 moves a folder and type 1 a note. The second case needs note-bag-2-3 to lie below
// note-bag-2-2 in the samples; otherwise the move would close no circle.
test.each([
  ['a folder into itself', 0, 'note-bag-2-2', 'note-bag-2-2', '不能移动到该便签夹自身或其子文件夹中'],
  ['a folder below itself', 0, 'note-bag-2-2', 'note-bag-2-3', '不能移动到该便签夹自身或其子文件夹中'],
  ['a folder into another package', 0, 'note-bag-2-2', 'note-bag-3', '移动成功'],
  ['a note into a package that is gone', 1, 'note-3', 'nowhere', '目标便签包已不存在'],
  ['a note out of its package', 1, 'note-4', NOBODY, '移动成功'],
])('%s', (_, type, sourceId, targetId, msg) => {
  expect(company()(ME, '/note/package/move', { type, sourceId, targetId }).msg).toBe(msg)
})

test('a package goes with all that lies in it', () => {
  const ask = company()
  const own = () => ask(ME, '/note/package/getList').total
  const before = own()
  ask(ME, '/note/package/delete', { id: 'note-bag-2' })
  // Each entry is a call and an id, parted by the colon. One is a folder deep in the package, the
  // other a note, so the deletion has to reach both kinds.
  for (const path of ['package/detail:note-bag-2-3', 'note/detail:note-4']) {
    const [call, id] = path.split(':')
    expect(ask<PackageRecord>(ME, `/note/${call}`, { id }).statusCode).toBe(101)
  }
  expect(own()).toBe(before)
})

test.each(['/task/taskInfo/add', '/project/task/add'])(
  'a draft of a task is a note, for its author alone: %s',
  (path) => {
    const ask = company()
    const planId = 'project-1'
    const inProject = () => ask(ME, '/project/task/list', { projectId: planId }).total
    const before = inProject()
    ask(ME, path, { title: '草稿', priority: 3, planId, isDraft: true })
    // The draft carries the project's id but must not be counted among its tasks until it is sent.
    expect(inProject()).toBe(before)
    // Takes the first note of the list, so the new draft has to stand at the top.
    const [{ id }] = ask<[{ id: string }]>(ME, '/note/note/getList', { group: 1, offset: 0, limit: 20 }).data
    expect(ask<NoteRecord>(ME, '/note/note/detail', { id }).data).toMatchObject({ title: '草稿', type: 1, role: 0 })
  },
)

test('a new note has the company’s own fields, and is found by any word in it', () => {
  const ask = company()
  const { id } = ask<{ id: string }>(ME, '/note/note/add', { title: '想法', type: 1 }).data
  const fields = (id: string) =>
    ask<NoteRecord>(ME, '/note/note/detail', { id }).data.customItemList?.map(({ name }) => name)
  // Compared with a sample note instead of a fixed list, so the company's fields may change
  // without touching this test.
  expect(fields(id)).toEqual(fields('note-3'))
  ask(ME, '/note/note/singleEdit', { id, type: 2, content: encodeURIComponent('<p>给<b>蓝色</b>贴纸</p>') })
  const found = (keyWord: string) => ask<{ id: string }[]>(ME, '/note/note/searchList', { keyWord, priority: 0 }).data
  // The word is found although it stands between tags, while the tag itself finds nothing: the
  // search looks at the text and not at the markup.
  expect([found('蓝色').map((one) => one.id), found('<b>')]).toEqual([[id], []])
})
