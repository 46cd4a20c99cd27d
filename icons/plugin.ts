import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import svg2ttf from 'svg2ttf'
import svgpath from 'svgpath'
import type { Plugin } from 'vite'
import { compress } from 'wawoff2'
import { GLYPHS } from './glyphs.ts'

type IconSet = { icons: Record<string, { body: string }> }

const FIRST = 0xe900
const SCALE = 40 // units of the font for one of a drawing

const sets = createRequire(import.meta.url)

function outline(drawing: string) {
  const [set, icon] = drawing.split(':')
  if (!icon) return drawing
  const body = (sets(`@iconify-json/${set}/icons.json`) as IconSet).icons[icon]?.body ?? ''
  const path = /^<path fill="currentColor" d="([^"]+)"\/>$/.exec(body)?.[1]
  if (!path) throw new Error(`${drawing} is no icon, or not made of one outline`)
  return path
}

async function font() {
  const glyphs = Object.values(GLYPHS).map((drawing, index) => {
    const path = svgpath(outline(drawing))
      .scale(SCALE, -SCALE)
      .translate(0, 21 * SCALE)
      .round(0)
    return `<glyph unicode="&#${FIRST + index};" d="${path}"/>`
  })
  const size = 24 * SCALE
  const face = `<font-face font-family="quor-icons" units-per-em="${size}" ascent="${21 * SCALE}" descent="${-3 * SCALE}"/>`
  const svg = `<svg><defs><font horiz-adv-x="${size}">${face}<missing-glyph/>${glyphs.join('')}</font></defs></svg>`
  return compress(svg2ttf(svg, { ts: 0 }).buffer)
}

async function stylesheet() {
  const names = Object.keys(GLYPHS)
  const codes = names.map((name, index) => `.qvi-${name}{--glyph:"\\${(FIRST + index).toString(16)}"}`)
  // The second content keeps the glyph out of what is read aloud; older phones know only the first.
  return `
@font-face {
  font-family: quor-icons;
  src: url(data:font/woff2;base64,${Buffer.from(await font()).toString('base64')});
}
.qvi {
  --glyph: none;
  display: inline-block;
  font: 16px/1 quor-icons;
  -webkit-font-smoothing: antialiased;
}
.qvi::before { content: var(--glyph); }
@supports (content: "" / "") {
  .qvi::before { content: var(--glyph) / ""; }
}
${codes.join('\n')}`
}

/** Another font, by whose classes services name icons of their own. Of its five formats the app's phones need one. */
function foreignStylesheet() {
  const read = (file: string, as: BufferEncoding) => readFileSync(sets.resolve(`font-awesome/${file}`), as)
  const font = read('fonts/fontawesome-webfont.woff2', 'base64')
  return read('css/font-awesome.min.css', 'utf8').replace(
    /src:.*?(?=font-weight)/,
    `src:url(data:font/woff2;base64,${font});`,
  )
}

const STYLESHEETS: Record<string, () => string | Promise<string>> = {
  'virtual:icons.css': stylesheet,
  'virtual:foreignIcons.css': foreignStylesheet,
}

/** Makes the app's icon fonts and their classes, at the first request for them. */
export const iconFont = (): Plugin => ({
  name: 'icon-font',
  resolveId: (id) => (id in STYLESHEETS ? `\0${id}` : undefined),
  load: (id) => STYLESHEETS[id.slice(1)]?.(),
})
