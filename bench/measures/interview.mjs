/*
 * Measures scrolling and typing with a hundred questions put into the demo answers. The same
 * questions serve both pages, but the outline takes them as objects and the interview as a JSON
 * string. Scrolling goes through longestFrame, and typing gets a page of its own with the same
 * enlarged interview.
 */
import { longestFrame, median, result, settle, slowPage } from '../phone.mjs'

/** @typedef {import('@playwright/test').Page} Page */
/** A hundred questions of all kinds: in an outline, and in an interview that is being written down. */
export default async function () {
  // Type 1 stands twice among the five, so it makes up 40 of the 100 questions.
  const kinds = [1, 2, 3, 4, 1]
  const questions = Array.from({ length: 100 }, (_, at) => ({
    id: `question ${at}`,
    title: `第${at + 1}个问题：最近的工作中有哪些变化？`,
    questionType: kinds[at % kinds.length],
    extJson: JSON.stringify({ options: ['变好', '不变', '变差'], tip: '请举一个例子' }),
  }))
  const sections = [0, 1, 2, 3].map((at) => ({
    id: `section ${at}`,
    name: `第${at + 1}部分`,
    questions: questions.slice(25 * at, 25 * at + 25),
  }))
  // Answers a function to be called before the page is opened and awaited after: it sets the route
  // at once, but its last wait can't end until the questions are on the page. Awaiting it first
  // would hang.
  const grown =
    (/** @type {string} */ path, /** @type {(data: any) => void} */ grow) => async (/** @type {Page} */ page) => {
      await page.route(`**/employeeInterview/${path}`, async (route) => {
        const response = await route.fetch()
        const answer = await response.json()
        grow(answer.data)
        await route.fulfill({ response, json: answer })
      })
      await page.getByText('第1个问题').waitFor()
    }
  const outline = grown('outline/detail', (data) => Object.assign(data, { sections, contentItems: [] }))
  const interview = grown('task/detail', (data) => {
    data.outlineSnapshotJson = JSON.stringify({ sections })
  })
  const editor = '/pagesEmployeeInterview/outlineEditor?mode=edit&id=outline-1'
  result('longest frame while scrolling an outline of 100 questions', await longestFrame(editor, outline), 50)
  const address = '/pagesEmployeeInterview/detail?id=interview-1'
  result('longest frame while scrolling its interview', await longestFrame(address, interview), 50)

  const { page } = await slowPage()
  const opened = interview(page)
  await page.goto(address)
  await opened
  await settle(page)
  const times = await page
    .getByRole('textbox')
    .nth(10)
    .evaluate(async (field) => {
      const times = []
      for (let turn = 0; turn < 60; turn++) {
        const before = performance.now()
        // Turns 0, 20 and 40 add a line break and the other 57 a character, so the text also grows
        // in height.
        if (field instanceof HTMLTextAreaElement) field.value += turn % 20 ? '字' : '\n'
        field.dispatchEvent(new Event('input', { bubbles: true }))
        await new Promise((done) => requestAnimationFrame(() => setTimeout(done)))
        times.push(performance.now() - before)
        // The pause between keystrokes lies outside the measured time.
        await new Promise((done) => setTimeout(done, 60))
      }
      return times
    })
  result('typing an answer there, usually', median(times), 50)
  result('typing an answer there, at worst', Math.max(...times), 100)
  await page.context().close()
}
