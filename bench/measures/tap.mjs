import { limitNetwork, median, result, slowPage, workbenchReady } from '../phone.mjs'

/** Taps, and answers after how many milliseconds the next page's frame stands with its title, and moves if it slides. */
const tapUntilFrame = (/** @type {import('@playwright/test').Locator} */ target) =>
  target.evaluate(
    (element) =>
      new Promise((/** @type {(time: number) => void} */ done) => {
        const front = () => [...document.querySelectorAll('.page-box:not([aria-hidden="true"])')].at(-1)
        const left = front()
        const began = performance.now()
        const look = () => {
          const frame = front()
          const stands = frame !== left && frame?.querySelector('h1, nav')?.textContent
          if (stands && frame.getAnimations().every((one) => one.currentTime)) done(performance.now() - began)
          else requestAnimationFrame(look)
        }
        if (element instanceof HTMLElement) element.click()
        look()
      }),
  )

/** Each page is seen for the first time, and the network hangs as soon as the one before it is whole. */
export default async function () {
  /** @type {Record<string, number[]>} */
  const tabs = { 消息: [], 我的: [], 任务: [] }
  /** @type {number[]} */
  const tasks = []
  for (let run = 0; run < 3; run++) {
    const { page, phone } = await slowPage()
    await page.goto('/')
    await workbenchReady(page)
    await limitNetwork(phone, 5000)
    for (const [name, times] of Object.entries(tabs))
      times.push(await tapUntilFrame(page.getByRole('navigation').getByRole('button', { name })))
    await limitNetwork(phone)
    const row = page.locator('.task-row .title').first()
    await row.waitFor()
    await limitNetwork(phone, 5000)
    tasks.push(await tapUntilFrame(row))
    await page.context().close()
  }
  for (const [name, times] of Object.entries(tabs)) result(`tap until the tab ${name} stands`, median(times), 120)
  result('tap on a task in the list until its page moves in', median(tasks), 120)
}
