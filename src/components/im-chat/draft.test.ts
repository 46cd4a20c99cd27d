/*
 * Checks that drafts are kept per user and record, and that an upload outlives its page. Each
 * `onPage` call mounts and unmounts a small app, so every look at a draft is a new visit, and
 * drafts pass between visits through the module's map.
 */
import { expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { signedIn } from '../../../tests/service'
import { useDraft } from './draft'

/**
 * `vi.mock` is moved above the imports, so the mock that its factory uses must be hoisted too.
 */
const upload = vi.hoisted(() => vi.fn())
vi.mock('@/common/mapp', () => ({ $app: { uploadPicture: upload } }))

/** What a page's input does between its opening and its end. */
function onPage<T>(id: string, use: (input: ReturnType<typeof useDraft>) => T) {
  let result: T | undefined
  const app = createApp({
    setup() {
      result = use(useDraft(0, id))
      return () => null
    },
  })
  // Mounting runs `setup` synchronously, so `result` is set before the page goes.
  app.mount(document.createElement('div'))
  app.unmount()
  return result
}
const textOn = (id: string) => onPage(id, ({ draft }) => draft.text)

test('a half-written comment waits for its user on its record, and goes with the sending', () => {
  signedIn('token-1', 'user-1')
  onPage('task-1', ({ draft }) => {
    draft.text = '请看附件'
  })
  expect([textOn('task-1'), textOn('task-2')]).toEqual(['请看附件', ''])
  signedIn('token-2', 'user-2')
  expect(textOn('task-1')).toBe('')
  signedIn('token-1', 'user-1')
  expect(Object.values(localStorage).join()).toContain('请看附件') // a restart finds it
  onPage('task-1', ({ clear }) => clear())
  expect(Object.values(localStorage).join()).not.toContain('请看附件')
})

test('a picture still on its way arrives although the page has gone', async () => {
  signedIn()
  let store = (_: object) => {}
  // The promise hands out its resolver at once, which lets the test finish the upload after the
  // page was unmounted.
  upload.mockReturnValue(new Promise((done) => (store = done)))
  await onPage('task-1', ({ pictures }) => pictures.add(async () => [new File(['1'], '现场.png')]))
  store({ id: 'file-1', fileName: '现场.png', url: '/1' })
  await vi.waitFor(() => expect(onPage('task-1', ({ draft }) => draft.attachments)).toMatchObject([{ id: 'file-1' }]))
})
