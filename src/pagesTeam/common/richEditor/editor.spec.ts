/*
 * Tests the rich text editor from the gallery page that opens it and shows the text it hands back.
 * Each test puts HTML in, opens a field with edit, works in the editor and mostly compares the
 * saved result as source. Together they cover what must survive editing, pasting, formatting,
 * tables, pictures, the change to Markdown and back, leaving, and generated text.
 */
import { expect, type Page, placeOf, test } from '../../../../tests/app'

const ADDRESS = '/gallery/richEditor'
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true })
const text = (page: Page) => page.getByRole('textbox', { name: '内容' })
const markdown = (page: Page) => page.getByRole('textbox', { name: 'Markdown' })
const answer = (page: Page) => page.getByTestId('answer')

/**
 * Without html the gallery keeps the text it has, which lets a test go on with what it saved
 * before. An empty string is different: it clears the field.
 */
async function edit(page: Page, field = '任务内容', html?: string) {
  if (html !== undefined) await page.getByLabel('HTML').fill(html)
  await page.getByText(field, { exact: true }).click()
  await expect(page.getByRole('heading', { name: '内容编辑' })).toBeVisible()
}

test('what nobody touches survives: to the letter, and beside a change', async ({ open }) => {
  const page = await open(ADDRESS)
  const given = await page.getByLabel('HTML').inputValue()
  const video = '<video src="a.mp4" controls="" onplay="x()"></video>'
  await edit(page, '任务内容', given + video)
  await button(page, '保存').click()
  // Compares the property itself, because toHaveText would fold line breaks and spaces and so hide
  // small changes. Even the onplay attribute has to come back when nothing was touched.
  await expect(answer(page)).toHaveJSProperty('textContent', `已保存：${given}${video}`)

  await edit(page)
  // From here on one paragraph is really changed, so the text is written anew from the editor. The
  // parts listed below lie outside that change and must still read as they were given.
  await text(page).getByText('前完成自查').click()
  await page.keyboard.press('End')
  await page.keyboard.type('谢谢')
  await button(page, '保存').click()
  await expect(answer(page)).toContainText('谢谢</p>')
  const written = await answer(page).textContent()
  for (const part of [
    '<a href="https://example.com/safety">检查办法</a>',
    '<input class="task-list-item-checkbox" type="checkbox" disabled="" checked="">灭火器压力',
    '<th>负责人</th></tr><tr><td>一号仓库</td>',
    '<div class="markdown-mermaid">graph TD\n  A[自查] --&gt; B[复核]</div>',
    '<pre><code class="language-sql">SELECT area\n  FROM check_points</code></pre>',
    '<img src="/api/comm/res/show?id=00000003-0000-4000-8000-000000000001" alt="现场">',
    video,
  ])
    expect(written).toContain(part)
})

test('no text takes along who copied it, or parts of another', async ({ open }) => {
  const page = await open('/gallery/richText')
  const picture = page.getByAltText('现场二')
  await expect(picture).toHaveAttribute('src', /token=/)
  // The copy is taken from a page that shows the picture with the user's token in its address, as
  // the line before makes sure.
  const copied = await picture.evaluate((one) => one.outerHTML)

  await page.goto(ADDRESS)
  // Opening this text puts the video behind a card, and its HTML stays in memory after the editor
  // is left.
  await edit(page, '任务内容', '<p>一</p><video src="secret.mp4"></video>')
  await page.goBack()
  // The class looks like that of a card but was never given out, so saving must not exchange the
  // paragraph for a kept part such as the video above.
  await edit(page, '任务内容', '<p class="kept-0">二</p>')
  await text(page).click()
  // The event is built inside the page, so the editor gets exactly the copied HTML.
  await text(page).evaluate((editor, html) => {
    const clipboardData = new DataTransfer()
    clipboardData.setData('text/html', html)
    editor.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }))
  }, copied)
  await button(page, '保存').click()
  await expect(answer(page)).toContainText(/二.*<img [^>]*src="[^"]*\/show\?id=/)
  await expect(answer(page)).not.toContainText(/token=|secret/)
})

test('the bar formats what is written, and the caret stays in sight above it', async ({ open }) => {
  const page = await open(ADDRESS)
  await edit(page, '任务内容', '')
  await text(page).click()
  // Emulates the smaller room that an open keyboard leaves.
  await page.setViewportSize({ width: 390, height: 420 }) // the keyboard is open
  await button(page, '加粗').click()
  await page.keyboard.type('重要')
  await expect(button(page, '加粗')).toHaveAttribute('aria-pressed', 'true')
  await button(page, '加粗').click()
  await button(page, '背景颜色').click()
  await button(page, '#fffbb8').click()
  await page.keyboard.type('事项')
  // Fifteen new lines push the text below the visible part, so that the editor has to scroll to
  // keep the caret above the bar.
  for (let line = 0; line < 15; line++) await page.keyboard.press('Enter')
  await button(page, '有序列表').click()
  await page.keyboard.type('末行')
  const bar = (await page.getByRole('toolbar').boundingBox())!
  const last = (await text(page).getByText('末行').boundingBox())!
  // The lower edge of the last line must lie above the upper edge of the bar.
  expect(last.y + last.height).toBeLessThan(bar.y)
  await button(page, '保存').click()
  // The colour may be written in hex or as rgb, so the pattern takes either.
  await expect(answer(page)).toContainText(/^已保存：<div><b>重要<\/b><span .*background-color: ?(#fffbb8|rgb.*)">事项/)
  await expect(answer(page)).toContainText(/<ol><li>.*末行.*<\/li><\/ol>$/)
})

test('no key, button or pasted text takes a table apart', async ({ open, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  const page = await open(ADDRESS)
  // Builds both the given and the expected text. Only the content of the second cell may differ
  // between them, so any damage to the table's structure shows.
  const table = (cell: string) => `<table><tbody><tr><td>甲</td><td>${cell}</td></tr></tbody></table><p>后</p>`
  await edit(page, '任务内容', table('乙'))
  // Backspace at the very start of the paragraph after the table, and then at the start of a cell,
  // are the places where text would otherwise merge across the table's edge.
  for (const words of ['后', '乙']) {
    await text(page).getByText(words).click()
    await page.keyboard.press('Home')
    await page.keyboard.press('Backspace')
  }
  // The caret is in the cell here. The expected text holds no list, so the button must do nothing.
  await button(page, '无序列表').click()
  await page.evaluate(() => navigator.clipboard.writeText('一\n二'))
  await page.keyboard.press('ControlOrMeta+v')
  // The paste has to be finished before typing goes on, or 三 might land in front of it.
  await expect(text(page)).toContainText('二')
  await page.keyboard.type('三')
  await button(page, '保存').click()
  // The two pasted lines stay in one cell with a break between them, followed by the typed 三 and
  // the old 乙.
  await expect(answer(page)).toHaveText(`已保存：${table('一<br>二三乙')}`)
})

test('a picture is added at the caret, resized and removed', async ({ open }) => {
  const page = await open(ADDRESS)
  await edit(page, '任务内容', '<p>现场：</p>')
  const chooser = page.waitForEvent('filechooser')
  await button(page, '图片').click()
  await page.getByText('相册').click()
  const buffer = Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="200" height="100"/>')
  await (await chooser).setFiles({ name: 'a.svg', mimeType: 'image/svg+xml', buffer })
  await page.getByAltText('图像').click()
  await expect(page.getByText('200 × 100')).toBeVisible()
  const { x, y, width, height } = await placeOf(page.getByAltText('图像'))
  // Takes hold of the lower right corner. Pulling it 80 pixels to the left makes 200 into 120, and
  // the height follows from 100 to 60.
  await page.mouse.move(x + width, y + height)
  await page.mouse.down()
  await page.mouse.move(x + width - 80, y + height)
  await page.mouse.up()
  await expect(page.getByText('120 × 60')).toBeVisible()
  await button(page, '保存').click()
  await expect(answer(page)).toContainText(
    /<p>现场：<img src="\/api\/comm\/res\/show\?id=[\w-]+" alt="图像" style="width: 120px; height: auto;">/,
  )

  await edit(page)
  await page.getByAltText('图像').click()
  await button(page, '删除图片').click()
  await button(page, '保存').click()
  // A browser may leave a line break in the emptied place, so one is allowed.
  await expect(answer(page)).toContainText(/^已保存：<p>现场：(<br>)?<\/p>$/)
})

test('in Markdown the preview follows, and comes back as formatted text', async ({ open }) => {
  const page = await open(ADDRESS)
  // The colour can't be written in Markdown, so the switch first asks. The link and the list can,
  // and have to come through.
  await edit(
    page,
    '任务内容',
    '<p><span style="color: red">一</span></p><ul><li><a href="https://a.cn">二</a></li></ul>',
  )
  await button(page, 'Markdown').click()
  await button(page, '取消').click()
  // Declining leaves the formatted text as it was.
  await expect(text(page)).toHaveText('一二')
  await button(page, 'Markdown').click()
  await button(page, '继续切换').click()
  await expect(markdown(page)).toHaveValue('一\n\n- [二](https://a.cn)')
  // Sixty paragraphs make the preview longer than the screen, so the ticked box at the end is in
  // view only if the preview has scrolled along.
  await markdown(page).fill(`${'行\n\n'.repeat(60)}- [x] 末行`)
  await expect(page.getByRole('checkbox', { checked: true })).toBeInViewport()
  await button(page, '富文本').click()
  await text(page).getByText('末行').click()
  await page.keyboard.type('！')
  await button(page, '保存').click()
  await expect(answer(page)).toContainText(/<li class="task-list-item"><label.*><input.*checked="">.*！/)

  // Joined cells are refused outright, unlike the colour above, which is given up after a
  // question.
  await edit(page, '任务内容', '<table><tr><td colspan="2">一</td></tr></table>')
  await button(page, 'Markdown').click()
  await expect(page.getByText('Markdown 无法表达的结构')).toBeVisible()
  await page.goBack()
  await edit(page, '便签内容')
  await expect(page.getByText('该场景暂不支持 Markdown 编辑')).toBeVisible()
  await expect(button(page, 'Markdown')).toHaveCount(0)
})

test('who leaves is asked about what is not saved', async ({ open }) => {
  const page = await open(ADDRESS)
  await edit(page, '任务内容', '<p>一</p>')
  const write = async (words: string) => {
    await text(page).click()
    await page.keyboard.type(words)
  }
  await write('二')
  await page.goBack()
  await expect(page.getByText('是否保存修改的内容？')).toBeVisible()
  await page.goBack() // is no answer
  await expect(page.getByText('是否保存修改的内容？')).toBeHidden()
  await expect(text(page)).toHaveText('一二')
  await button(page, '返回').click()
  await button(page, '不保存').click()
  await expect(answer(page)).toHaveText('没有保存')
  await edit(page)
  await write('三')
  await button(page, '返回').click()
  // The editor's own button has the same name; the question's comes last.
  await button(page, '保存').last().click()
  // The 二 typed before is missing, since it was given up with 不保存.
  await expect(answer(page)).toHaveText('已保存：<p>一三</p>')
  await edit(page)
  await button(page, '返回').click()
  // Nothing was typed this time, so the editor closes without a question.
  await expect(answer(page)).toHaveText('没有保存')
  await edit(page)
  await page.reload()
  await expect(page.getByText('请从原来的页面重新打开')).toBeVisible() // nobody waits for its text
  await expect(page.getByRole('heading', { name: '内容编辑' })).toBeHidden()
})

test('the AI writes about a title, and its text is taken over only when wanted', async ({ open }) => {
  const page = await open(ADDRESS)
  // This field passes no title, and the editor is empty of anything else to write about, so the
  // request is turned down with a hint.
  await edit(page, '没有标题的任务')
  await button(page, 'AI生成').click()
  await expect(page.getByText('请输入任务标题或任务检查项！')).toBeVisible()
  await page.goBack()

  await edit(page, '任务内容', '<p>一</p>')
  const preview = page.getByRole('dialog', { name: 'AI生成预览' })
  await button(page, 'AI生成').click()
  await preview.getByRole('button', { name: '取消' }).click()
  await expect(preview).toBeHidden()
  await expect(preview.getByText('生成完成')).toBeVisible() // it opens again
  await page.goBack()
  // Closing the preview, by its button or by going back, must leave the text alone. Only 保存 takes
  // the generated one over.
  await expect(text(page)).toHaveText('一')
  await button(page, 'AI生成').click()
  await preview.getByText('生成完成').waitFor()
  await preview.getByRole('button', { name: '保存' }).click()
  await expect(text(page)).toContainText('春季安全检查')
  await button(page, 'Markdown').click()
  await button(page, 'AI生成').click()
  await preview.getByText('生成完成').waitFor()
  await preview.getByRole('button', { name: '保存' }).click()
  // In Markdown the same answer arrives as source, with its asterisks, and not as formatted text.
  await expect(markdown(page)).toHaveValue(/^为按时完成\*\*春季安全检查\*\*/)

  // In turn: a refusal with its reason, an answer of blanks only, one that is no string, and no
  // reply at all. The second and third must both count as nothing to show.
  for (const [reply, told] of [
    [{ statusCode: 101, msg: '额度已用完' }, '额度已用完'],
    [{ statusCode: 100, data: { answer: ' \n' } }, '模型未生成可预览的内容'],
    [{ statusCode: 100, data: { answer: { text: '甲' } } }, '模型未生成可预览的内容'],
    [undefined, '网络错误，请稍后重试'],
  ] as const) {
    // The routes pile up from round to round, but the one added last is asked first, so each round
    // gets its own reply.
    await page.route('**/chatAI/bizQuerySubmit', (route) => (reply ? route.fulfill({ json: reply }) : route.abort()))
    await button(page, 'AI生成').click()
    await expect(page.getByText(told)).toBeVisible()
    await expect(preview).toBeHidden()
  }
})
