/*
 * Looks for memory that stays behind when pages are opened and closed again. The same page is read
 * after 20 rounds and after 200 more, so what is loaded once and kept weighs on both readings. The
 * order matters, as the early reading sets the limits for the late one.
 */
import { result, settle, slowPage } from '../phone.mjs'

export default async function () {
  const { page, phone } = await slowPage()
  await phone.send('Emulation.setCPUThrottlingRate', { rate: 1 })
  await phone.send('Performance.enable')
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await page.goto('/gallery/window')
  await settle(page)
  const openAndClose = async (/** @type {number} */ times) => {
    for (let turn = 0; turn < times; turn++) {
      await page.getByText('打开下一页').click()
      await page.getByRole('heading', { name: '第2页' }).waitFor()
      await page.getByRole('button', { name: '返回' }).click()
      await page.getByRole('heading', { name: '第1页' }).waitFor()
    }
    // Closed pages that merely await collection would otherwise still be counted.
    await phone.send('HeapProfiler.collectGarbage')
    const { metrics } = await phone.send('Performance.getMetrics')
    const read = (/** @type {string} */ name) => metrics.find((one) => one.name === name)?.value ?? 0
    return { heap: read('JSHeapUsedSize') / 2 ** 20, nodes: read('Nodes') }
  }
  const early = await openAndClose(20)
  const late = await openAndClose(200)
  result('memory after 220 pages, against after 20', late.heap, early.heap * 1.2, 'MiB')
  // The heap may grow by a fifth, but the nodes may not grow at all.
  result('DOM nodes after 220 pages, against after 20', late.nodes, early.nodes, 'nodes')
  await page.context().close()
}
