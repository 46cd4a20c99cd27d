// Makes the pictures of the README anew, in docs/pictures/: npm run pictures
import { openBrowser, serve, takePicture } from './browser.mjs'

const QUESTION = '分析我本周的贡献'
const PICTURES = {
  workbench: { address: '/', phone: '13800000007' },
  task: { address: '/pagesTask/detail/detail?id=task-running-executor' },
  assistant: {
    address: '/pagesA/chatAI/index?begins=1',
    async act(/** @type {import('@playwright/test').Page} */ page) {
      await page.getByPlaceholder('请输入要发给AI智能体的内容').fill(QUESTION)
      await page.getByRole('button', { name: '发送' }).tap()
      // This text shows that the answer has come, the vanished stop button that it is finished.
      // The button alone wouldn't do: Playwright also takes an element that doesn't exist yet for
      // hidden.
      await page.getByText('每日贡献').waitFor()
      await page.getByRole('button', { name: '▣ 停止' }).waitFor({ state: 'hidden' })
    },
  },
  dashboard: { address: '/pagesA/dataCenter/detail?type=1&id=screen-1' },
}

const server = await serve()
const browser = await openBrowser()
for (const [name, shown] of Object.entries(PICTURES)) {
  const path = `docs/pictures/${name}.jpg`
  // Errors don't end the loop: they are printed indented below the picture's path, and the next
  // picture follows.
  const errors = await takePicture(browser, server.url, shown, { path, quality: 80 })
  console.log([path, ...errors].join('\n  '))
}
await browser.close()
await server.close()
// Ends the process even if something still keeps Node's event loop alive.
process.exit()
