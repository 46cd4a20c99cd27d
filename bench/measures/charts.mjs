import { FLING, longestFrame, result } from '../phone.mjs'

/** @typedef {import('@playwright/test').Page} Page */
/** Four lines with a value for each day of ten years. */
export default async function () {
  const all = (/** @type {Page} */ page) => page.getByRole('tab', { name: '全部' }).click()
  const aside = { left: FLING, top: 0 }
  result('longest frame while scrolling charts of 3,560 days', await longestFrame('/gallery/longChart', all, aside), 50)
  result('longest frame while scrolling statistics of all days', await longestFrame('/pagesStatistics/task', all), 50)
}
