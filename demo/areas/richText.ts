/*
 * Answers two requests of the text editor from canned material: pictures for the flow charts in a
 * text, and writing or judging by a fixed pattern. For pictures, the chart sources are cut out of
 * the HTML, decoded, drawn as SVG and stored under the asking person's id, and the answer gives
 * the addresses to fetch them. The other request picks one of two templates by its action and
 * fills in the data sent along.
 */
import type { BusinessAnswer } from '../../src/api/richText'
import { area, ok } from '../answer'
import { storeFile } from '../files'

const ENTITIES: Record<string, string> = { lt: '<', gt: '>', quot: '"', '#39': "'", amp: '&' }
/**
 * One pass decodes each entity once: '&amp;lt;' becomes '&lt;' and not '<'.
 */
const plain = (html: string) => html.replace(/&(lt|gt|quot|#39|amp);/g, (_, name) => ENTITIES[name] ?? '')

/** Draws the boxes of a flow chart one below the other. */
function drawDiagram(source: string) {
  const names = [...source.matchAll(/(\w+)[[({]+([^\])}]+)[\])}]+/g)].map(([, id, text]) => [id, text] as const)
  // Sources of arrows come first, then targets, and the Set drops repeats. 'A[x]-->B[y]' gives A
  // and B, drawn as x and y; an id without a label shows itself.
  const ids = [...source.matchAll(/(\w+)(?:[[({][^\])}]*[\])}]+)?\s*--+>/g), ...source.matchAll(/>\s*(\w+)/g)]
  const boxes = [...new Set(ids.map(([, id]) => id))].map((id) => new Map(names).get(id) ?? id)
  const drawn = boxes.map(
    (text, index) => `<g transform="translate(0 ${index * 76})">
${index ? '<path d="M120 -36v28m-5 -6l5 8l5 -8" fill="none" stroke="#909399" stroke-width="1.500"/>' : ''}
<rect x="30" width="180" height="40" rx="6" fill="#eaf3fd" stroke="#4892e1"/>
<text x="120" y="25" text-anchor="middle" font-family="sans-serif" font-size="14" fill="#303133">${text}</text></g>`,
  )
  // A box is 40 high and the gap with its arrow 36, so two boxes need 152.
  const height = boxes.length * 76
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="-10 -10 260 ${height}" width="260" height="${height}">${drawn.join('')}</svg>`
}

const written = (title: string, items: string[]) => `<p>为按时完成<b>${title || items[0]}</b>，请按以下步骤推进：</p>
<ol>${(items.length ? items : ['明确目标与验收标准', '分工执行并每日同步进展', '复核结果并归档资料']).map((item) => `<li>${item}</li>`).join('')}</ol>
<p>如遇阻碍，请当天在评论中说明。</p>`

/** Of a report, by its points and the grade that goes with them. */
const judged = (score: string, grade: string) =>
  `**${grade || '已阅'}**：汇报内容完整，重点清楚，给予 ${score || 0} 点贡献。\n\n- 按计划推进了重点任务\n- 下次请补充数据与风险说明`

export default area({
  '/comm/res/mermaidImages': ({ content }: { content: string }, { world, me }) => {
    const sources = [...content.matchAll(/<div[^>]*markdown-mermaid[^>]*>(.*?)<\/div>/gs)]
      .map(([, source = '']) => source.trim().split('\n').map(plain).join('\n'))
      .filter(Boolean)
    return ok(
      sources.map((source) => {
        // The empty text keeps the answers in step with the sources, one for each.
        if (!source.includes('--')) return ''
        const bytes = new TextEncoder().encode(drawDiagram(source))
        const id = crypto.randomUUID()
        storeFile(world, { id, name: 'mermaid.svg', type: 'image/svg+xml', bytes, ownerId: me.id })
        return `/api/comm/res/show?id=${id}`
      }),
    )
  },
  '/chatAI/bizQuerySubmit': async ({ bizAction, bizData }: { bizAction?: string; bizData: string }) => {
    const { title = '', checkItems = [], score, judge } = JSON.parse(bizData)
    await new Promise((done) => setTimeout(done, 800)) // it thinks
    const answer = bizAction === 'judge' ? judged(score, judge) : written(title, checkItems)
    return ok({ answer } satisfies BusinessAnswer)
  },
})
