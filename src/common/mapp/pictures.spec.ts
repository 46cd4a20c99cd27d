/*
 * Checks in a running app that showing a note's pictures changes nothing on the service. A
 * colleague writes a note whose pictures name one stored file and three actions; the page's user
 * then opens it. The test compares the states of the three records before and after, and notes
 * which requests carried a token.
 */
import { expect, type Page, shown, test } from '../../../tests/app'

const COLLEAGUE = '13800000023' // 宋佳
const FACE = '/api/comm/res/show?id=00000003-0000-4000-8000-000000000005'
/**
 * One address names an action outright; the others start in the file folder and climb out of it,
 * once with encoded slashes.
 */
const ACTS = [
  '/api/salary/batch/pay?batchId=batch-approved',
  '/api/comm/res/..%2f..%2fscore/apply/audit?id=apply-3',
  '/api/comm/res/../../user/nonWorking/pass?id=holiday-2',
]

/** Asks the service as the page's user. */
async function ask(page: Page, path: string, form: Record<string, string>) {
  const token = await page.evaluate(() => JSON.parse(localStorage.getItem('app_token') ?? ''))
  return (await page.request.post(`/api${path}`, { form, headers: { token } })).json()
}
const states = async (page: Page) => [
  (await ask(page, '/salary/batch/get', { batchId: 'batch-approved' })).data.statusStr,
  (await ask(page, '/score/apply/detail', { id: 'apply-3' })).data.statusStr,
  (await ask(page, '/user/nonWorking/detail', { id: 'holiday-2' })).data.statusStr,
]

test('whoever reads a note neither pays nor approves what its pictures name', async ({ open, openAs }) => {
  const page = await open()
  const before = await states(page)
  const colleague = await openAs(COLLEAGUE)
  const html = [FACE, ...ACTS].map((address) => `<img src="${address}">`).join('')
  const written = { id: 'note-2', type: '2', content: encodeURIComponent(html) }
  expect(await ask(colleague, '/note/note/singleEdit', written)).toMatchObject({ statusCode: 100 })

  // Listening starts before the page opens, or early picture requests would be missed.
  const signed: string[] = []
  page.on('request', (request) => {
    const { pathname, searchParams } = new URL(request.url())
    if (searchParams.has('token')) signed.push(pathname)
  })
  await page.goto('/pagesNote/detail?id=note-2')
  const pictures = shown(page).locator('.rich-text img')
  await expect(pictures).toHaveCount(4)
  await expect
    .poll(() => pictures.evaluateAll((all) => all.map((one) => (one as HTMLImageElement).complete)))
    .not.toContain(false)
  // `complete` is also true for a picture that failed, so only a width shows that the stored file
  // really loaded.
  expect(await pictures.first().evaluate((one) => (one as HTMLImageElement).naturalWidth)).toBeGreaterThan(0)
  expect(signed.filter((path) => path !== '/api/comm/res/show')).toEqual([])
  // Read after the pictures have settled, so their requests have had their effect, if any.
  expect(await states(page)).toEqual(before)
})
