/*
 * Puts samples of HTML through the page `/gallery/sanitize` in a browser and compares what its
 * article then holds. They all go through the same page one after another, so the title, which the
 * scripts in them try to set, is checked once at the end.
 */
import { expect, test } from '../../tests/app'

/**
 * Each entry has the HTML and what is to be left of it. An entry with a single text has to come
 * through unchanged.
 */
const CASES = {
  'scripts and event attributes': [
    '<p onclick="document.title=1">a<script>document.title=1</script></p><img src="data:," onerror="document.title=1">',
    '<p>a</p><img src="data:,">',
  ],
  'frames, forms and page-wide styles': [
    '<style>* { display: none }</style><iframe src="/"></iframe><form action="/x"><input name="a"><button>b</button></form>',
    'b',
  ],
  'check boxes': [
    '<label><input type="checkbox" checked=""> a</label>',
    '<label><input type="checkbox" checked="" disabled=""> a</label>',
  ],
  'video and sound, which wait for a tap': [
    '<video src="a.mp4" autoplay="" loop=""></video><audio src="b.mp3" preload="auto" autoplay=""></audio>',
    '<video src="a.mp4" loop="" preload="none" controls=""></video><audio src="b.mp3" preload="none" controls=""></audio>',
  ],
  'links that run or open something else': [
    '<a href="java&#10;script:alert(1)">a</a><a href="/me">b</a><a href="HTTPS://c.cn/">c</a><a href="tel:110">d</a>',
    '<a>a</a><a>b</a><a href="HTTPS://c.cn/">c</a><a href="tel:110">d</a>',
  ],
  'tables and diagrams': [
    '<table><tbody><tr><td colspan="2">1</td></tr></tbody></table><div class="markdown-mermaid">A--&gt;B["&lt;b&gt;"]</div>',
  ],
  'styles that stay inside': [
    '<p style="color: red; margin: 4px 0px; background: url(&quot;https://a.cn/b.png&quot;);">a</p>',
  ],
  'styles that reach out': [
    `<p class="van-overlay a" style="p\\6fsition: fixed; inset: 0; margin-top: -99px; transform: scale(9); box-shadow: 0 0 0 99px red;
      background-image: url(file:///a); color: red">a</p>`,
    '<p class=" a" style="color: red;">a</p>',
  ],
}

test('HTML is shown without what could harm', async ({ open }) => {
  const page = await open('/gallery/sanitize')
  for (const [name, [html, shown = html]] of Object.entries(CASES)) {
    await page.getByLabel('HTML').fill(html)
    // A soft check lets the other samples run after one has failed, and `name` tells which one it
    // was.
    await expect.soft(page.getByRole('article'), name).toHaveJSProperty('innerHTML', shown)
  }
  await expect(page).not.toHaveTitle('1')
})
