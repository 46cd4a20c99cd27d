// What the tests about tasks have in common.
import { button, type Page, shown } from './app'

/** Who has a part in the seeded tasks where the first user hasn't, by phone number. */
export const CREATOR = '13800000004' // 王建国
export const CHECKER = '13800000005' // 赵敏
export const EXECUTOR = '13800000006' // 李思涵

export const taskPage = (id: string) => `/pagesTask/detail/detail?id=${id}`

/** A field on a task's page. */
export const row = (page: Page, label: string) =>
  shown(page).locator('.field-list .van-cell', { has: page.getByText(label, { exact: true }) })
export const state = (page: Page) => row(page, '状态')

/** Does what a task's page offers behind its bar. */
export async function more(page: Page, name: string) {
  await button(page, '更多').click()
  await button(page, name).click()
}

/** On the wheel of a date: always to come, whatever the time. */
export const nextYear = String(new Date().getFullYear() + 1)

/** Opens a field's wheel and stops it there. */
export async function choose(page: Page, label: string, option: string) {
  await button(page, new RegExp(`^\\*? ?${label}`)).click()
  await button(page, option).click()
  await button(page, '确认').click()
}

/** What the service itself answers the page's user about a task. */
export async function ask(page: Page, endpoint: string, form: Record<string, string>) {
  const token = await page.evaluate(() => JSON.parse(localStorage.getItem('app_token') ?? ''))
  const answer = await page.request.post(`/api/task/taskInfo/${endpoint}`, { form, headers: { token } })
  return answer.json()
}
