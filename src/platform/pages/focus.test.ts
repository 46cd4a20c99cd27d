import { expect, test, vi } from 'vitest'
import { focusDialog } from './focus'

test('a dialog covers what lies beside it; a text that only calls itself one covers nothing', async () => {
  vi.spyOn(Element.prototype, 'getClientRects').mockReturnValue([{}] as unknown as DOMRectList)
  const covered = async (html: string) => {
    document.body.innerHTML = '<div id="app"><main>任务</main></div>'
    const close = focusDialog()
    document.querySelector('#app')?.insertAdjacentHTML('beforeend', html)
    await vi.waitFor(() => new Promise((done) => setTimeout(done)))
    const { length } = document.querySelectorAll('[aria-hidden]')
    close()
    expect(document.querySelectorAll('[aria-hidden]')).toHaveLength(0)
    return length
  }
  expect(await covered('<div role="dialog" style="position: fixed">更多</div>')).toBe(1)
  expect(await covered('<div role="dialog">请看</div>')).toBe(0)
})
