/*
 * Opens the same form twice on one phone: the second draft shows what was kept of the first, and
 * the raw `localStorage` shows whether a secret was written.
 */
import { beforeEach, expect, test } from 'vitest'
import { createApp, nextTick, reactive } from 'vue'
import { PAGE } from '@/platform/pages/page'
import { openAddress } from '@/platform/pages/stack'
import { freshApp } from '../../tests/service'
import { useFormPage } from './formPage'
import { wait } from './submit'

beforeEach(async () => {
  localStorage.clear()
  await freshApp()
})

test('an ID number never stays on the phone, wherever in the form it stands; a field beside it does', async () => {
  async function open() {
    const page = (await openAddress('/sale'))!
    const draft = reactive({ customer: { name: '', idCard: '' }, smsCode: '', items: [{ code: '', password: '' }] })
    const app = createApp({ setup: () => void useFormPage(draft), render: () => null }).provide(PAGE, page)
    app.mount(document.createElement('div'))
    await wait(0)
    return draft
  }
  const draft = await open()
  // The secrets stand in a nested object, at the top and in a row of a list, each under a name in
  // `SECRET`; `name` and `code` beside them are kept.
  Object.assign(draft.customer, { name: '王芳', idCard: 'secret-1' })
  draft.smsCode = 'secret-2'
  Object.assign(draft.items[0]!, { code: 'BASE', password: 'secret-3' })
  // The draft is stored by a watcher, which has run once `nextTick` resolves.
  await nextTick()
  expect(JSON.stringify(localStorage)).not.toContain('secret')
  expect(await open()).toEqual({
    customer: { name: '王芳', idCard: '' },
    smsCode: '',
    items: [{ code: 'BASE', password: '' }],
  })
})
