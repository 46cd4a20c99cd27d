/*
 * Tries the device services behind the buttons of one gallery page, from file upload to speech
 * input. While the module loads, a short film is written to disk, and Chromium is started with it
 * as the camera and with media access granted without a prompt. Files go in through the browser's
 * file chooser, and most results are read from the text of the button that started the service.
 */
import { readFileSync, renameSync, writeFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { prepareZXingModule, writeBarcode } from 'zxing-wasm/writer'
import { findChromium } from '../../scripts/chromium.mjs'
import { expect, type Page, test } from '../../tests/app'
import { largePicture, newFile } from '../../tests/files'
import { bridge, makePhone, type Phone } from '../../tests/phone'

const CODE = 'quor://safeLogin/泵房-1'

/** What the camera sees: a label with a bar code, and below it a QR code. */
async function film() {
  const [width, height] = [640, 480]
  // One byte of brightness for each pixel, white to begin with; the codes are drawn into it.
  const light = Buffer.alloc(width * height, 255)
  const wasm = createRequire(import.meta.url).resolve('zxing-wasm/writer/zxing_writer.wasm')
  // The writer gets its WebAssembly binary from the installed package, so it has nothing to fetch.
  prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(readFileSync(wasm)).buffer } })
  async function draw(format: 'EAN13' | 'QRCode', text: string, top: number, size: number) {
    const { symbol } = await writeBarcode(text, { format })
    // Each cell of the symbol is enlarged to size by size pixels: with size 10, x from 0 to 9
    // reads column 0 and x from 10 to 19 column 1. A symbol wider than the 490 pixels right of the
    // margin would run on into the next row.
    for (let y = 0; y < symbol.height * size; y++)
      for (let x = 0; x < symbol.width * size; x++)
        light[(top + y) * width + 150 + x] = symbol.data[Math.floor(y / size) * symbol.width + Math.floor(x / size)]!
  }
  await draw('EAN13', '4006381333931', 20, 2)
  await draw('QRCode', CODE, 170, 10)
  // The brightness plane is followed by two colour planes of a quarter of its size each, together
  // 153,600 bytes; 128 is neutral, so the picture is grey.
  const frame = [Buffer.from('FRAME\n'), light, Buffer.alloc((width * height) / 2, 128)]
  const file = join(tmpdir(), 'quorvel-camera.y4m')
  const mine = `${file}.${process.pid}` // another worker's browser may be reading the file
  writeFileSync(mine, Buffer.concat([Buffer.from(`YUV4MPEG2 W${width} H${height} F5:1 Ip A1:1\n`), ...frame, ...frame]))
  // A rename within one folder replaces the file in one step, so a reader gets the old film or the
  // new one, never half of it.
  renameSync(mine, file)
  return file
}

// The film is awaited here at the top level, because the browser needs the finished file at its
// launch.
test.use({
  launchOptions: {
    executablePath: findChromium(),
    args: [
      '--use-fake-ui-for-media-stream',
      '--use-fake-device-for-media-stream',
      `--use-file-for-fake-video-capture=${await film()}`,
    ],
  },
})

const service = (page: Page, name: string) => page.getByRole('button', { name })

async function choose(page: Page, name: string, files: string[], source?: string) {
  // The wait starts before the click, so the chooser can't open unnoticed. A source is given where
  // the button first asks where the files come from.
  const chooser = page.waitForEvent('filechooser')
  await service(page, name).click()
  if (source) await page.getByRole('button', { name: source, exact: true }).click()
  await (await chooser).setFiles(files)
}

test('pictures are chosen and stored, a large one smaller', async ({ open }) => {
  const page = await open('/gallery/services')
  await choose(
    page,
    '上传图片',
    [newFile('a.gif'), largePicture('photo.jpeg'), newFile('b.gif'), newFile('c.gif')],
    '相册',
  )
  await expect(page.getByRole('alert')).toHaveText('最多选择3个文件')
  // Of the four files the first three are kept and c.gif is dropped; the large picture comes out
  // as a .jpg below 1 MB.
  await expect(service(page, '上传图片')).toContainText(/a\.gif 0\.00MB、photo\.jpg 0\.\d\dMB、b\.gif 0\.00MB$/)
})

test('a failed upload is told and ends', async ({ open, context }) => {
  const page = await open('/gallery/services')
  // The page has to be loaded before the network goes, or the test would fail on the page instead
  // of the upload.
  await expect(service(page, '上传图片')).toBeVisible()
  await context.setOffline(true)
  await choose(page, '上传图片', [newFile('a.gif')], '相册')
  await expect(page.getByRole('alert')).toHaveText('上传失败，请检查网络后重试')
  await expect(page.getByText('正在上传...')).toBeHidden()
})

test('a downloaded file opens, also after a new start', async ({ open }) => {
  const page = await open('/gallery/services')
  // The space and the percent sign have to come through upload, storage and opening unchanged.
  await choose(page, '上传文件', [newFile('说明 50%.txt', 'hello')])
  await expect(service(page, '上传文件')).toContainText('说明 50%.txt')
  await service(page, '下载文件').click()
  const shown = page.waitForEvent('popup')
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  await expect((await shown).locator('body')).toHaveText('hello')

  // A reload clears the page's memory, so the second opening depends on what was stored.
  await page.reload()
  const again = page.waitForEvent('popup')
  await service(page, '打开已下载').click()
  await expect((await again).locator('body')).toHaveText('hello')
})

test('a phone downloads a file by itself and opens it with its own viewer', async ({ page, open }) => {
  // The source text of makePhone runs in the page ahead of its own scripts, so that function can't
  // use anything from outside its body.
  await page.addInitScript(`(${makePhone})();${bridge}`)
  await open('/gallery/services')
  await choose(page, '上传文件', [newFile('报告.pdf', '%PDF')])
  await expect(service(page, '上传文件')).toContainText('报告.pdf')
  await service(page, '下载文件').click()
  await page.getByRole('dialog').getByRole('button', { name: '确定' }).click()
  const asked = () => page.evaluate(() => (globalThis as unknown as { phone: Phone }).phone.asked)
  await expect.poll(async () => (await asked())['FileViewer.openDocumentFromLocalPath']).toHaveLength(1)
  const [download] = (await asked())['FileTransfer.downloadFile'] as { url: string; path: string }[]
  // The phone fetches the file itself, so the address has to carry the token.
  expect(download).toEqual({ url: expect.stringMatching(/[?&]token=/), path: expect.stringMatching(/报告\.pdf$/) })
  // The viewer must be given the very path the download was saved to.
  expect((await asked())['FileViewer.openDocumentFromLocalPath']).toEqual([{ path: download?.path }])
})

test('a download that the service refuses leaves no file behind', async ({ open }) => {
  const page = await open('/gallery/services')
  await choose(page, '上传文件', [newFile('a.gif')])
  await expect(service(page, '上传文件')).toContainText('a.gif')
  // The refusal arrives with HTTP status 200, so only its JSON body tells it from a file.
  await page.route('**/comm/res/show?*', (route) => route.fulfill({ json: { statusCode: 101, msg: '文件已过期' } }))
  await service(page, '下载文件').click()
  await expect(page.getByRole('alert')).toHaveText('文件已过期')
  await service(page, '打开已下载').click()
  // Nothing to open: the refusal's JSON was not stored in place of the file.
  await expect(page.getByRole('alert')).toHaveText('文件已不存在，请重新下载')
})

test('the user goes back from the picture preview to the page', async ({ open }) => {
  const page = await open('/gallery/services')
  await service(page, '预览图片').click()
  await expect(page.getByText('2 / 2')).toBeVisible()
  await page.goBack()
  await expect(page.getByText('2 / 2')).toBeHidden()
  await expect(service(page, '预览图片')).toBeVisible()
})

test('copies text, and opens no address that would run script', async ({ open, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  const page = await open('/gallery/services')
  await page.getByLabel('文字或链接').fill('javascript:alert(1)')
  await service(page, '复制').click()
  await expect.poll(() => page.evaluate(() => navigator.clipboard.readText())).toBe('javascript:alert(1)')
  await service(page, '打开链接').click()
  await expect(page.getByRole('alert')).toHaveText('无法打开该链接')
  // Still a single page, so the address was not opened in a new tab either.
  expect(context.pages()).toHaveLength(1)
})

test('a recording is 16,000 numbers a second', async ({ open }) => {
  const page = await open('/gallery/services')
  await service(page, '录音').click()
  await expect(service(page, '录音')).toContainText('speech.pcm audio/pcm')
  const bytes = Number((await service(page, '录音').innerText()).split(' ').at(-1))
  // At two bytes a number, 16,000 numbers a second make 32,000 bytes, so the bounds allow for
  // roughly 0.8 to 1.4 seconds of sound.
  expect(bytes).toBeGreaterThan(25000)
  expect(bytes).toBeLessThan(45000)
})

test('the scanner reads the QR code of a label, and the user can leave it', async ({ open }) => {
  const page = await open('/gallery/services')
  await service(page, '扫一扫').click()
  // The bar code on the same label must not be taken for the result.
  await expect(service(page, '扫一扫')).toContainText(CODE)
  await service(page, '扫一扫').click()
  await page.getByRole('dialog', { name: '扫一扫' }).getByRole('button', { name: '返回' }).click()
  await expect(page.getByRole('dialog', { name: '扫一扫' })).toBeHidden()
})

test('speech becomes text, words still in doubt left out', async ({ page, open }) => {
  await page.addInitScript(() => {
    // A browser's result is a list of alternatives that also has an isFinal flag, hence an array
    // with a property added.
    const said = (transcript: string, isFinal: boolean) => Object.assign([{ transcript }], { isFinal })
    class Recogniser {
      onresult = (_: object) => {}
      onend = () => {}
      start() {
        // The second event repeats the whole list but starts at index 1. Ignoring resultIndex
        // would give 明天 twice, and keeping doubtful words would leave 开回 in the text.
        this.onresult({ resultIndex: 0, results: [said('明天', true), said('开回', false)] })
        this.onresult({ resultIndex: 1, results: [said('明天', true), said('开会', true)] })
        this.onend()
      }
    }
    Object.assign(window, { SpeechRecognition: Recogniser, webkitSpeechRecognition: Recogniser })
  })
  await open('/gallery/services')
  await service(page, '语音输入').click()
  await expect(service(page, '语音输入')).toContainText('明天开会')
})
