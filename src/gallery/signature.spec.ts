/*
 * Writes on the signature pad with raw touch events and examines the pixels of the picture that
 * comes out. The first round, with the switch on, ends in a refusal; the second, with it off,
 * gives a picture.
 */
import { expect, type Page, test, told } from '../../tests/app'

async function write(page: Page, ...[start, ...others]: [x: number, y: number][]) {
  // Touches go to screen positions, not to an element, so the pad must be open first.
  await expect(page.getByRole('dialog', { name: '请签名' })).toBeVisible()
  const phone = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', at?: [x: number, y: number]) =>
    phone.send('Input.dispatchTouchEvent', { type, touchPoints: at ? [{ x: at[0], y: at[1] }] : [] })
  await touch('touchStart', start)
  for (const point of others) await touch('touchMove', point)
  await touch('touchEnd')
}

/** Where the ink lies in the picture, as shares of its width and height. */
const inkOf = (page: Page) =>
  page.getByAltText('签名图片').evaluate(async (picture: HTMLImageElement) => {
    await picture.decode()
    const canvas = new OffscreenCanvas(picture.naturalWidth, picture.naturalHeight)
    const context = canvas.getContext('2d')!
    context.drawImage(picture, 0, 0)
    const { data, width, height } = context.getImageData(0, 0, canvas.width, canvas.height)
    // The red byte of each pixel decides. Transparent pixels read as 0 and would count as ink, so
    // this relies on an opaque background.
    const dark = Array.from({ length: width * height }, (_, at) => at).filter((at) => data[4 * at]! < 100)
    // Halfway between the smallest and largest place. The list must be in rising order, since only
    // nine values from each end are looked at; without ink the result is NaN and the comparisons
    // fail.
    const middle = (places: number[]) => (Math.min(...places.slice(0, 9)) + Math.max(...places.slice(-9))) / 2
    return {
      lies: width > height,
      across: middle(dark.map((at) => at % width).sort((one, other) => one - other)) / width,
      down: middle(dark.map((at) => Math.floor(at / width))) / height,
    }
  })

test('a signature written down the screen comes out upright; one that is refused stays on the pad', async ({
  open,
}) => {
  const page = await open('/gallery/signature')
  await page.getByRole('switch').click()
  await page.getByText('签名', { exact: true }).click()
  const done = page.getByRole('button', { name: '完成' })
  await done.click()
  await told(page, '没有任何绘制内容哦')
  await write(page, [100, 700], [110, 600], [120, 500])
  await page.getByRole('button', { name: '撤销' }).click()
  // At the upper right of the screen: the beginning of the signature's upper edge.
  await write(page, [300, 100], [300, 120], [300, 140], [300, 160])
  await done.click()
  await told(page, '签名图片校验失败！')
  await page.goBack()
  await expect(page.getByAltText('签名图片')).toHaveCount(0)

  await page.getByRole('switch').click()
  await page.getByText('签名', { exact: true }).click()
  await write(page, [300, 100], [300, 120], [300, 140], [300, 160])
  // Turning the screen and back must not lose or move the stroke.
  await page.setViewportSize({ width: 844, height: 390 })
  await page.setViewportSize({ width: 390, height: 844 })
  await done.click()
  const { lies, across, down } = await inkOf(page)
  expect(lies).toBe(true)
  // The stroke runs from y 100 to 160 at x 300 on a screen of 390 by 844. Turned a quarter, its
  // middle lies near 130 / 844 = 0.15 across and 90 / 390 = 0.23 down, margins aside.
  expect(across).toBeLessThan(0.3)
  expect(down).toBeLessThan(0.3)
})
