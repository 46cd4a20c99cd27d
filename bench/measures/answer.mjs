import { median, result, settle, slowPage } from '../phone.mjs'

/** @typedef {import('@playwright/test').Page} Page */
/** Answers how long the longest frame took from now until nothing fits the selector any more. */
const longestWhile = (/** @type {Page} */ page, /** @type {string} */ selector) =>
  page.evaluate(
    (selector) =>
      new Promise((/** @type {(time: number) => void} */ done) => {
        let before = performance.now()
        let longest = 0
        const step = () => {
          const now = performance.now()
          longest = Math.max(longest, now - before)
          before = now
          if (document.querySelector(selector)) requestAnimationFrame(step)
          else done(longest)
        }
        requestAnimationFrame(() => {
          before = performance.now()
          requestAnimationFrame(step)
        })
      }),
    selector,
  )

/** With tables and code, from its first words to its last. */
export default async function () {
  const times = []
  for (let run = 0; run < 3; run++) {
    const { page } = await slowPage()
    await page.goto('/pagesA/chatAI/index?sessionId=talk-today')
    await page.getByText('欢迎加入').waitFor()
    await settle(page)
    await page.getByPlaceholder('请输入要发给AI智能体的内容').fill('写一篇长文')
    await page.getByRole('button', { name: '发送' }).click()
    await page.getByRole('heading', { name: '工作整理手册' }).waitFor()
    times.push(await longestWhile(page, '.chat-markdown .open'))
    await page.context().close()
  }
  result('longest frame while an answer of 20,000 characters is written', median(times), 50)
}
