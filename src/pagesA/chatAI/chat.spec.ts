/*
 * Drives the AI chat in a browser, from a question through its streamed answer to the cards that
 * are agreed to. Most tests send a question with `ask`, look for the answer in the article it
 * gives back, and wait with `isDone` until nothing is being written. The wording of a question
 * matters, because a test expects a particular answer to it. Where the service should fail or be
 * slow, a route is put in front of it before the request is made.
 */
import type { Page } from '@playwright/test'
import { agree, button, copiedFrom, expect, placeOf, shown, test, told } from '../../../tests/app'

const CHAT = '/pagesA/chatAI/index?sessionId=talk-today'
const field = (page: Page) => shown(page).getByPlaceholder('请输入要发给AI智能体的内容')
/**
 * Comes back once the question is sent, without waiting for the answer. The locator is resolved
 * anew at each use, so it follows the article while it grows, and points to the last one if the
 * same words are asked twice.
 */
async function ask(page: Page, question: string) {
  await field(page).fill(question)
  await button(page, '发送').tap()
  return shown(page).locator('article').filter({ hasText: question }).last()
}
/**
 * The stop button stands for an answer under way. This holds at once when nothing is being
 * written.
 */
const isDone = (page: Page) => expect(button(page, '▣ 停止')).toBeHidden({ timeout: 15000 })

test('a suggestion lists the user’s tasks, and a card opens its record', async ({ open }) => {
  const page = await open('/pagesA/chatAI/group')
  await button(page, '新对话').tap()
  await button(page, /查我待操作的任务/).tap()
  // A suggestion only fills the field, and the question goes out with the tap on the send button.
  await expect(field(page)).toHaveValue('查我待操作的任务')
  await button(page, '发送').tap()
  await expect(shown(page).getByRole('heading', { level: 1 })).toHaveText('查我待操作的任务')
  await shown(page)
    .getByRole('button', { name: /审阅年度战略合作协议/ })
    .tap()
  await expect(shown(page).getByRole('heading', { level: 1 })).toHaveText('任务详情')
  await expect(shown(page).getByText('审阅年度战略合作协议').first()).toBeVisible()
})

test('a task is made when the user agrees, and not before', async ({ open, openAs }) => {
  const page = await open(CHAT)
  const answer = await ask(page, '给张伟派一个任务：核对年会合同')
  const card = answer.getByRole('region', { name: '创建任务' })
  await expect(card).toContainText('核对年会合同')
  const other = await openAs('13800000007', '/pages/task/index')
  // Waits for the other user's list to fill, so that the count of 0 below means that the task is
  // absent and not that the list is still loading.
  await expect(shown(other).locator('.task-row').first()).toBeVisible()
  await expect(shown(other).getByText('核对年会合同')).toHaveCount(0)
  await card.getByRole('button', { name: '确认执行' }).tap()
  await expect(card.getByRole('status'), 'is heard').toHaveText('已确认')
  await expect(answer.getByRole('region', { name: '执行结果' })).toContainText('全部成功')
  // The other page isn't reloaded, so its list has to take up the new task by itself.
  await expect(shown(other).getByText('核对年会合同').first()).toBeVisible()
})

test('a newer proposal takes the place of the older one', async ({ open }) => {
  const page = await open(CHAT)
  const first = await ask(page, '派一个任务：甲')
  await expect(first.getByRole('button', { name: '确认执行' })).toBeVisible()
  const second = await ask(page, '拟一套行为标准')
  await expect(first).toContainText('已被新操作取代')
  await second.getByRole('button', { name: '按方案创建' }).tap()
  await expect(second).toContainText('已创建')
  // The card alone would prove little, so the new standard is looked up on the page of the
  // standards.
  await page.goto('/pagesScore/standard/index')
  await shown(page).getByRole('searchbox').or(shown(page).locator('input')).first().fill('带教')
  await page.keyboard.press('Enter')
  await expect(shown(page).getByText('主动为新同事安排带教').first()).toBeVisible()
})

test('a proposal that was agreed to on another device shows so by itself', async ({ open, openAs }) => {
  const page = await open(CHAT)
  const proposal = await ask(page, '派一个任务：在别处确认')
  await expect(proposal.getByRole('button', { name: '确认执行' })).toBeVisible()
  // The same conversation in a second app, where the proposal is agreed to. The first page is only
  // watched from here on.
  const other = await openAs('13800000001', CHAT)
  await button(other, '确认执行').tap()
  await expect(proposal).toContainText('全部成功')
})

test('an answer can be stopped from the first moment, and the question asked again', async ({ open }) => {
  const page = await open(CHAT)
  const answer = await ask(page, '写一篇长文')
  // Tapped right after sending, without waiting for any words of the answer.
  await button(page, '▣ 停止').tap()
  await told(page, '已停止')
  await expect(answer).toContainText('已停止')
  // Stopping puts the question back into the field, ready to be sent again.
  await expect(field(page)).toHaveValue('写一篇长文')
  await page.getByRole('button', { name: '返回' }).last().tap() // the question is lost nowhere
  await expect(button(page, /AI 助手/)).toBeVisible()
  await page.goto(CHAT)
  await expect(shown(page).locator('article').last()).toContainText('已停止')
  // The stopped question is in the stored conversation, and stands there once.
  await expect(shown(page).getByText('写一篇长文', { exact: true })).toHaveCount(1)
})

/**
 * Anchored at both ends and counted, so that a lost piece fails as much as one that is shown twice
 * after the recovery.
 */
const WHOLE = /^(这是一段会遇到意外的回答。无论中途发生什么，它最终都会完整地出现在自己的问题下面。){6}\s*$/
test('an answer whose stream breaks is whole in the end, once, under its question', async ({ open }) => {
  const page = await open(CHAT)
  const answer = await ask(page, '断流会怎样')
  await told(page, '流式连接中断，正在恢复回答')
  // The network goes only after the stream has broken, so the recovery itself is interrupted and
  // has to wait.
  await page.context().setOffline(true)
  await field(page).fill('接着写下一个问题')
  await expect(shown(page).getByText('网络中断，恢复后继续显示回答')).toBeVisible()
  await page.context().setOffline(false)
  await isDone(page)
  await expect(answer.locator('.assistant')).toHaveText(WHOLE)
  // What was typed in the meantime must outlast the arrival of the answer.
  await expect(field(page)).toHaveValue('接着写下一个问题')
})

test('an event log that has expired for good is asked for no more, and the answer comes all the same', async ({
  open,
}) => {
  const page = await open(CHAT)
  let asked = 0
  // Takes over each pull of the event log and counts it, while the other requests go through as
  // usual.
  await page.route('**/chatAI/realtimePull', (route) => {
    asked++
    return route.fulfill({ json: { statusCode: 244 } })
  })
  const answer = await ask(page, '断流之后')
  await isDone(page)
  await expect(answer.locator('.assistant')).toHaveText(WHOLE)
  await isDone(page)
  // Two pulls in all up to here, where going on to retry would give more.
  expect(asked).toBe(2)
  // The results of a proposal have to arrive as well while the log gives nothing.
  const proposal = await ask(page, '派一个任务：日志之外')
  await proposal.getByRole('button', { name: '确认执行' }).tap()
  await expect(proposal).toContainText('全部成功')
})

test('an answer goes on while the app is closed, and the phone remembers it without network', async ({ open }) => {
  const page = await open(CHAT)
  await ask(page, '断流之前就离开')
  // The first words must be there before the page is left, so that the answer is interrupted in
  // its middle.
  await expect(shown(page).getByText(/^这是一段/)).toBeVisible()
  await page.getByRole('button', { name: '返回' }).last().tap()
  await expect(button(page, /AI 助手/)).toBeVisible()
  await page.goto(CHAT)
  const answer = shown(page).locator('article').filter({ hasText: '断流之前就离开' })
  await expect(answer.locator('.assistant')).toHaveText(WHOLE, { timeout: 15000 })
  await isDone(page)
  await expect(answer).toHaveCount(1)
  // From here each request of the chat fails, so after the reload the answer can only come from
  // what the device has kept.
  await page.route('**/api/chatAI/**', (route) => route.abort())
  await page.reload()
  await expect(answer.locator('.assistant')).toHaveText(WHOLE)
})

test('an answer that the service has lost ends so, and one that never ended hides nothing', async ({ open, page }) => {
  // A record whose answer has only begun. The route below puts it in front of the real records of
  // the conversation.
  const lost = { requestId: 'lost', message: { question: '还没有写完', answer: '第一点', messageStatus: 1 } }
  let asked = 0
  let forget = () => {}
  // Holds back the reply about the result, so that the page can first be looked at while the fate
  // of the answer is open.
  const forgotten = new Promise<void>((done) => {
    forget = done
  })
  await page.route('**/chatAI/session/detail', async (route) => {
    const answer = await (await route.fetch()).json()
    answer.data.records.unshift(lost)
    await route.fulfill({ json: answer })
  })
  await page.route('**/chatAI/result', async (route) => {
    await forgotten
    await route.fulfill({ json: { statusCode: 404 } })
  })
  await page.route('**/chatAI/replay', (route) => {
    asked++
    return route.fulfill({ json: { statusCode: 100, msg: '成功', data: lost } })
  })
  // Installed before the page opens, so that the page's timers run on the clock that the test
  // moves forward.
  await page.clock.install()
  await open(CHAT)
  const answer = shown(page).locator('article').filter({ hasText: '还没有写完' })
  await expect(answer).toContainText('第一点')
  // While the old answer is still being asked after, the button for the model is there to use.
  await expect(button(page, /模型/)).toBeVisible()
  forget()
  await expect(answer).toContainText('回答未能取回，请稍后重新打开会话')
  // The lost question isn't put back into the field.
  await expect(field(page)).toHaveValue('')
  // Ten seconds of timers are run through at once, and there must still be no second replay.
  await page.clock.runFor(10000)
  expect(asked).toBe(1)
})

test('what goes wrong is said where the answer would stand', async ({ open }) => {
  const page = await open(CHAT)
  // What has become of the first question is only answered once its conversation is lost.
  let answer = () => {}
  const isLost = new Promise<void>((done) => {
    answer = done
  })
  // Only the first replay is held back, and later ones pass untouched.
  await page.route('**/chatAI/replay', (route) => isLost.then(() => route.continue()), { times: 1 })
  await expect(await ask(page, '让它出错')).toContainText('模型服务繁忙，本次回答没有完成')
  // After a failure the question returns to the field.
  await expect(field(page)).toHaveValue('让它出错')
  await isDone(page)
  await ask(page, '会话丢失了')
  await told(page, '原会话已失效，已在新对话中重新发送')
  // The wait is set up before the held request is let go, or the response could pass unnoticed.
  const answered = page.waitForResponse('**/chatAI/replay')
  answer()
  await (await answered).finished()
  // Gives the page a frame in which to show an alert, since the next check would otherwise pass
  // too early.
  await page.evaluate(() => new Promise(requestAnimationFrame))
  // The late reply concerns the first question, whose conversation is gone by now, so it must not
  // be announced in the new one.
  expect(await page.getByRole('alert').allInnerTexts()).not.toContain('该回答不存在或已被删除')
  // The new conversation holds only the question that was sent again.
  await expect(shown(page).locator('article')).toHaveCount(1)
  await expect(shown(page).locator('article')).toContainText('只会按脚本回答')
  await isDone(page)
  // The address that was opened named the lost conversation, yet a reload has to show the new one.
  await page.reload()
  await expect(shown(page).locator('article')).toContainText('会话丢失了')
  const proposal = await ask(page, '派一个任务：新对话里的事')
  await proposal.getByRole('button', { name: '确认执行' }).tap()
  await expect(proposal).toContainText('全部成功')
  const msg = '今日提问次数已用完'
  // The refusal comes as plain JSON where a stream is expected, and its message has to show in
  // place of the answer.
  await page.route('**/chatAI/stream', (route) => route.fulfill({ json: { statusCode: 101, msg } }))
  await expect(await ask(page, '再问一次')).toContainText(msg)
  await expect(field(page)).toHaveValue('再问一次')
})

test('a conversation that didn’t come can be asked for again', async ({ open, page }) => {
  const refusal = { json: { statusCode: 101, msg: '系统繁忙' } }
  // Refuses the first request alone, so the tap on the button gets the real conversation.
  await page.route('**/chatAI/session/detail', (route) => route.fulfill(refusal), { times: 1 })
  await open(CHAT)
  await button(page, '系统繁忙，点击重试').tap()
  await expect(shown(page).getByText('帮我写一句给新同事的欢迎语')).toBeVisible()
})

test('who scrolls up while an answer is written stays there', async ({ open }) => {
  const page = await open(CHAT)
  await ask(page, '写一篇长文')
  const list = shown(page).getByRole('main')
  const height = () => list.evaluate((box) => box.scrollHeight)
  // The list must be long enough to scroll, and the answer still growing, before the finger moves.
  await expect.poll(height, { timeout: 15000 }).toBeGreaterThan(3000)
  const finger = await page.context().newCDPSession(page)
  // A real touch gesture and not a set scrollTop, so that the page notices a user who scrolls. The
  // positive distance moves towards the top.
  await finger.send('Input.synthesizeScrollGesture', { x: 200, y: 300, yDistance: 150, speed: 600 })
  const top = () => list.evaluate((box) => box.scrollTop)
  const [place, before] = [await top(), await height()]
  // At least 1000 pixels of further text must arrive below before the position is compared.
  await expect.poll(height, { timeout: 15000 }).toBeGreaterThan(before + 1000)
  expect(await top()).toBe(place)
})

for (const count of [1, 0])
  test(`an answer of whose stream ${count} event comes stands there as soon as it is asked for`, async ({ open }) => {
    const page = await open(CHAT)
    await page.route('**/chatAI/stream', async (route) => {
      // Events are parted by blank lines, and only the first `count` of them are kept.
      const events = (await (await route.fetch()).text()).split('\n\n').slice(0, count)
      // `slice(6)` cuts off the `data: ` before the event, which leaves its JSON. With a count of
      // 0 the body is empty.
      await route.fulfill({ contentType: 'application/json', body: events.join().slice(6) })
    })
    const answer = await ask(page, '你会什么')
    await expect(answer).toContainText('只会按脚本回答', { timeout: 10000 })
    await expect(field(page)).toHaveValue('')
  })

test('an answer whose stream breaks while another page is open goes on when the chat is seen again', async ({
  open,
}) => {
  const page = await open(CHAT)
  const answer = await ask(page, '断流时去看设置')
  // The settings cover the chat before the stream breaks, so the break is announced over another
  // page.
  await button(page, '聊天设置').tap()
  await told(page, '流式连接中断，正在恢复回答')
  await page.getByRole('button', { name: '返回' }).last().tap()
  // Nothing is tapped to resume. Coming back to the chat has to be enough.
  await expect(answer.locator('.assistant')).toHaveText(WHOLE)
})

test('a back asks before it drops a half-typed question, of which nothing is kept', async ({ open }) => {
  const page = await open(CHAT)
  await field(page).fill('还没写完')
  await page.getByRole('button', { name: '返回' }).last().tap()
  await expect(page.getByRole('dialog')).toContainText('放弃已输入的内容？')
  await agree(page)
  await expect(button(page, /AI 助手/)).toBeVisible()
  await page.goto(CHAT)
  // After the user has agreed to drop it, the typed text must not come back with the conversation.
  await expect(field(page)).toHaveValue('')
})

test('who reads along still stands at the end when the thoughts above have folded', async ({ open }) => {
  const page = await open(CHAT)
  await ask(page, '写一篇长文')
  await isDone(page)
  // The copy button of the last answer being in view shows that the list stands at its end.
  await expect(button(page, '复制').last()).toBeInViewport()
  const thoughts = button(page, /深度思考/).first()
  // Opens the thoughts of the earlier answer, which makes the text above taller. The next question
  // has to fold them again.
  await thoughts.tap()
  await expect(thoughts).toContainText('收起')
  await ask(page, '你会什么')
  await expect(thoughts).toContainText('展开')
})

test('older questions come in above, and what is read stays where it is', async ({ open }) => {
  const page = await open('/pagesA/chatAI/index?sessionId=talk-long')
  await expect(shown(page).getByText('第 45 问：怎么拆分一个两周的任务？')).toBeVisible()
  // Scrolling up to this question is what makes the older ones load.
  const read = shown(page).getByText('第 26 问：帮我把“推进一下”说得更具体')
  await read.scrollIntoViewIfNeeded()
  await expect(shown(page).getByText(/^第 6 问/)).toBeAttached()
  await expect(read).toBeInViewport()
  // Questions 6 to 45 make 40, so none stands there twice and nothing older has been loaded.
  await expect(shown(page).locator('article')).toHaveCount(40)
})

test('raw markup in a question or an answer does nothing', async ({ open }) => {
  const page = await open(CHAT)
  // `shape="default"` covers the whole picture, so a tap anywhere on it would follow the link if
  // the map were kept.
  const map = '<map name="m"><area shape="default" href="https://far.invalid/"></map>'
  const picture = '<img src="/res/app/logo.png" width="60" height="60" usemap="#m" alt="图">'
  await ask(page, `看看\n<img src=x onerror="document.title=1">**粗**${picture}${map}`)
  // Markdown in a question still works beside the markup that is dropped.
  await expect(shown(page).locator('.user strong')).toHaveText('粗')
  expect(await shown(page).locator('[onerror]').count()).toBe(0)
  // Listens before the tap. When no request comes within two seconds the wait fails, and the catch
  // turns that into the expected `stays`.
  const left = page.waitForRequest('https://far.invalid/', { timeout: 2000 }).catch(() => 'stays')
  await shown(page).locator('.user img[usemap]').tap()
  expect(await left).toBe('stays')
})

test('a finger that rests on the question speaks it, and no keyboard opens', async ({ open, page }) => {
  await page.addInitScript(() => {
    // Stands in for the browser's speech recognition: it delivers one final result as soon as it
    // starts, and then ends.
    class Recogniser {
      onresult = (_: object) => {}
      onend = () => {}
      start() {
        this.onresult({ resultIndex: 0, results: [Object.assign([{ transcript: '写一篇长文。' }], { isFinal: true })] })
        this.onend()
      }
    }
    Object.assign(window, { SpeechRecognition: Recogniser })
    // As on an iPhone, which sends none for a finger.
    addEventListener('contextmenu', (event) => event.stopImmediatePropagation(), true)
  })
  await open(CHAT)
  const finger = await page.context().newCDPSession(page)
  const { x, y } = await placeOf(field(page))
  // The finger goes down and stays, as the end of the touch is sent only after the words have
  // arrived.
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x: x + 20, y: y + 10 }] })
  // The full stop at the end of the spoken words isn't taken over.
  await expect(field(page)).toHaveValue('写一篇长文')
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  // Focus would open the keyboard on a phone, so the field must not have it after the finger is
  // lifted.
  await expect(field(page)).not.toBeFocused()
})

test('a text fetches nothing from strangers, except a picture that is tapped', async ({ open }) => {
  const page = await open(CHAT)
  const fetched: string[] = []
  // Answers each request to the foreign host and notes its path, so the list tells which of the
  // forms below was fetched.
  await page.route('https://far.invalid/**', (route) => {
    fetched.push(new URL(route.request().url()).pathname)
    return route.fulfill({ contentType: 'image/svg+xml', body: '<svg xmlns="http://www.w3.org/2000/svg"/>' })
  })
  const far = 'https://far.invalid'
  // Each form makes a browser fetch in another way, through an element, an attribute or a style.
  // The last one writes `url` with an escape, which a plain search for that word would miss.
  const forms = [
    `![季度图表](${far}/markdown)`,
    `<img src="${far}/img"><img src="data:image/gif;base64,R0lGODlhAQABAAAAACw=" srcset="${far}/srcset 2x">`,
    `<picture><source srcset="${far}/source"><img src="/res/app/logo.png"></picture>`,
    `<video crossorigin poster="${far}/poster" src="${far}/video"><track default src="${far}/track"></video>`,
    `<audio><source src="${far}/audio"></audio>`,
    `<table background="${far}/table"><tr><td background="${far}/cell">格</td></tr></table>`,
    `<b style="background:url(${far}/style)">粗</b><b style="background:image-set('${far}/set' 1x)">粗</b>`,
    `<ul style="list-style-image:u\\72l(${far}/list)"><li>项</li></ul>`,
  ]
  // First all in one line, then parted by blank lines, because Markdown treats markup within a
  // paragraph differently from markup that begins a block.
  await ask(page, forms.join(' '))
  await isDone(page)
  await ask(page, `看看这些\n\n${forms.join('\n\n')}`)
  await isDone(page)
  const answer = shown(page).locator('article').last()
  const stored = answer.locator('img[src*="/res/app/logo.png"]')
  // Waiting for the app's own picture gives the foreign ones time to be asked for before the list
  // is read.
  await expect(stored).toHaveJSProperty('complete', true)
  expect(fetched).toEqual([])
  const copied = await copiedFrom(answer.locator('.chat-markdown').filter({ has: page.locator('img') }))
  expect(copied).toMatch(/<img [^>]*src="[^"]*logo\.png"/)
  // The copied picture keeps its path but must not carry a token out of the app.
  expect(copied).not.toContain('token=')
  // Until it is tapped, a foreign picture stands as a button that names its host and its
  // description.
  await answer.getByRole('button', { name: '图片（far.invalid）：季度图表' }).tap()
  await expect(answer.getByRole('img', { name: '季度图表' })).toBeAttached()
  // The tap fetches this one picture, and the other forms stay unfetched.
  await expect.poll(() => fetched).toEqual(['/markdown'])
})
