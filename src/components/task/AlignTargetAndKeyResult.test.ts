/*
 * Mounts the component in a fresh app and plays the user through the page stack: the picker is
 * opened twice, closed first without an answer and then with one. The box is never attached to the
 * document, so everything is read from it directly.
 */
import { expect, test, vi } from 'vitest'
import { createApp } from 'vue'
import { closePage, topPage } from '@/platform/pages/stack'
import { freshApp } from '../../../tests/service'
import AlignTargetAndKeyResult from './AlignTargetAndKeyResult.vue'

test('the picker starts with the present target; its answer is shown and told, and the key results stay', async () => {
  await freshApp()
  const onSelectTarget = vi.fn()
  const onSelectKeyResult = vi.fn()
  const box = document.createElement('div')
  createApp(AlignTargetAndKeyResult, {
    target: { id: 'target-1', name: '收入增长', keyResultProgress: 0.5 },
    keyResultList: [{ id: 'key-1', name: '新签客户', progress: 0.6 }],
    onSelectTarget,
    onSelectKeyResult,
  }).mount(box)
  const change = box.querySelector<HTMLElement>('[aria-label="更换目标"]')!

  change.click()
  // The page opens some time after the click, hence the waiting.
  await vi.waitFor(() => expect(topPage()).toMatchObject({ path: '/pagesTarget/addChild', given: ['target-1'] }))
  await closePage()
  expect(onSelectTarget).not.toHaveBeenCalled()

  change.click()
  await vi.waitFor(() => expect(topPage()?.path).toBe('/pagesTarget/addChild'))
  const chosen = { id: 'target-2', name: '满意度', keyResultProgress: 1 }
  // The answer has to be on the page before it closes, as closing is what hands it back.
  topPage()!.answer = chosen
  await closePage()
  await vi.waitFor(() => expect(onSelectTarget.mock.calls).toEqual([['target-2', chosen]]))
  expect(box.textContent).toContain('满意度 100.00%')
  expect(box.textContent).toContain('新签客户')
  expect(onSelectKeyResult).not.toHaveBeenCalled()
})
