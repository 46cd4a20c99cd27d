/*
 * Draws every icon of the gallery onto a canvas and examines the pixels, since a missing or
 * misplaced glyph raises no error of its own. An icon fails by too little ink, by ink beyond its
 * square or by a picture equal to another's.
 */
import { expect, test } from '../../tests/app'

test('every icon is drawn, inside its square and unlike the others', async ({ open }) => {
  const page = await open('/gallery/icons')
  const icons = page.locator('li .qvi')
  await expect(icons).toHaveCount(241)
  // A canvas doesn't wait for a font and would draw with a substitute.
  await page.evaluate(async () => void (await document.fonts.load('48px quor-icons')))
  const drawn = await icons.evaluateAll((all) => {
    const size = 48
    const canvas = Object.assign(document.createElement('canvas'), { width: 3 * size, height: 3 * size })
    const pen = canvas.getContext('2d', { willReadFrequently: true })!
    pen.font = `${size}px quor-icons`
    pen.textBaseline = 'alphabetic'
    return all.map((icon) => {
      pen.clearRect(0, 0, 3 * size, 3 * size)
      // The computed content is in quotes, so the glyph is the character at index 1. The baseline
      // lies at 48 × 1.875 = 90, inside the middle square from 48 to 96.
      pen.fillText(getComputedStyle(icon, '::before').content.slice(1, 2), size, size * 1.875)
      // Every fourth byte is a pixel's opacity, so the length counts the pixels touched.
      const ink = (x: number, y: number, width: number, height: number) =>
        pen.getImageData(x, y, width, height).data.filter((value, index) => index % 4 === 3 && value > 0)
      const inside = ink(size, size, size, size)
      return {
        name: icon.className,
        ink: inside.length,
        outside: ink(0, 0, 3 * size, 3 * size).length - inside.length,
        picture: canvas.toDataURL(),
      }
    })
  })
  expect(drawn.filter((one) => one.ink < 50 || one.outside > 0).map((one) => one.name)).toEqual([])
  expect(new Set(drawn.map((one) => one.picture)).size).toBe(drawn.length)
})
