/*
 * Measures how a long conversation opens from the list of conversations. Every request for a
 * conversation's detail gets the same ten made-up answers, so their size doesn't depend on the
 * demo data. A first visit loads them, then the list is opened in the same context and the
 * conversation tapped there. One tap yields two times, and each gets its own median over three
 * runs, so the two may come from different runs.
 */
import { median, result, settle, slowPage } from '../phone.mjs'

const SECTION = `## 收集事实

**注意：**先看结论，再看过程。这里说明怎样把零散的信息整理成可以执行的安排：每件事都有负责人、截止时间与验收标准，其余内容放进附录，需要时再查。

- 只写已经核实的数据，并注明来源
- 把风险写成可以回答的问题

| 步骤 | 负责人 | 用时 |
| --- | --- | --- |
| 确认口径 | 项目经理 | 2 小时 |
| 复核 | 部门负责人 | 30 分钟 |

\`\`\`ts
const kept = rows.filter(({ score }) => score >= least)
\`\`\`

`
/**
 * Whole sections are repeated, so no table or code block is cut short; rounding up makes the text
 * at least 20,000 characters long.
 */
const ANSWER = SECTION.repeat(Math.ceil(20_000 / SECTION.length))
const records = Array.from({ length: 10 }, (_, at) => ({
  requestId: `long-${at}`,
  message: {
    requestId: `long-${at}`,
    question: `第 ${at + 1} 篇`,
    answer: `${ANSWER}第 ${at + 1} 篇完`,
    messageStatus: 2,
  },
}))
const json = { statusCode: 100, data: { name: '给新同事的欢迎语', records, hasMore: false } }

/** Taps a conversation that the phone knows, and answers when its end stood and how long the longest frame after it took. */
const open = (/** @type {import('@playwright/test').Page} */ page) =>
  page.evaluate(
    () =>
      new Promise((/** @type {(times: { end: number, frame: number }) => void} */ done) => {
        const rows = [...document.querySelectorAll('.page-box:not(.away) .session')]
        const start = performance.now()
        let end = 0
        let before = 0
        let frame = 0
        // Goes through three phases: while before is 0 it looks for the last block, the frame
        // after the find sets end, and later frames feed the longest gap. With the block found at
        // 200 ms and frames at 230 and 290, end is 230 and frame 60.
        const step = () => {
          const now = performance.now()
          if (end) frame = Math.max(frame, now - before)
          // The frame that shows it has ended by the next one.
          else if (before) end = now - start
          else if (!document.querySelector('.page-box:not(.away) .exchange:last-of-type .block:last-child'))
            return requestAnimationFrame(step)
          before = now
          // The 8 seconds count from the tap, not from the find, so a slow opening leaves less
          // time in which later frames are watched.
          if (now - start < 8000) requestAnimationFrame(step)
          else done({ end, frame })
        }
        rows
          .find((one) => one.textContent?.includes('给新同事的欢迎语'))
          ?.dispatchEvent(new MouseEvent('click', { bubbles: true }))
        requestAnimationFrame(step)
      }),
  )

/** Ten answers of 20,000 characters. */
export default async function () {
  const times = []
  for (let run = 0; run < 3; run++) {
    const { page } = await slowPage()
    await page.route('**/chatAI/session/detail', (route) => route.fulfill({ json }))
    await page.goto('/pagesA/chatAI/index?sessionId=talk-today')
    await page.getByText('第 10 篇完').waitFor()
    await settle(page)
    await page.goto('/pagesA/chatAI/group')
    await page.getByRole('button', { name: /给新同事的欢迎语/ }).waitFor()
    await settle(page)
    times.push(await open(page))
    await page.context().close()
  }
  result('a conversation of ten long answers until its end stands', median(times.map(({ end }) => end)), 300)
  result('longest frame while the rest of it is drawn', median(times.map(({ frame }) => frame)), 50)
}
