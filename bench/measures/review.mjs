import { longestFrame, result } from '../phone.mjs'

/** @typedef {import('@playwright/test').Page} Page */
/** Sixty indicators, each with the scores of four roles, at the calibration: all can be chosen, and many be edited. */
export default async function () {
  const grown = async (/** @type {Page} */ page) => {
    await page.route('**/performance/assessment/detail', async (route) => {
      const response = await route.fetch()
      const answer = await response.json()
      const few = answer.data.scores
      answer.data.scores = Array.from({ length: 60 }, (_, at) => ({
        ...few[at % few.length],
        indicatorId: `indicator ${at}`,
        peerScore: 85,
      }))
      await route.fulfill({ response, json: answer })
    })
    await page.getByText('指标明细').waitFor()
  }
  const longest = await longestFrame('/pagesPerformance/detail?id=performance-4', grown)
  result('longest frame while scrolling a review of 60 indicators', longest, 50)
}
