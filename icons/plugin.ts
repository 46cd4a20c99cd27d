import { createRequire } from 'node:module'
import svg2ttf from 'svg2ttf'
import svgpath from 'svgpath'
import type { Plugin } from 'vite'
import { compress } from 'wawoff2'
import { GLYPHS, OTHER_CLASSES } from './glyphs.ts'

type IconSet = { icons: Record<string, { body: string }> }

const STYLESHEET = 'virtual:icons.css'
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
  const codes = names.map((name, index) => {
    const others = Object.keys(OTHER_CLASSES).filter((other) => OTHER_CLASSES[other] === name)
    const classes = [`qvi-${name}`, ...others].map((one) => `.${one}`)
    return `${classes}{--glyph:"\\${(FIRST + index).toString(16)}"}`
  })
  // The second content keeps the glyph out of what is read aloud; older phones know only the first.
  return `
@font-face {
  font-family: quor-icons;
  src: url(data:font/woff2;base64,${Buffer.from(await font()).toString('base64')});
}
.qvi, .fa {
  --glyph: none;
  display: inline-block;
  font: 16px/1 quor-icons;
  -webkit-font-smoothing: antialiased;
}
.qvi::before, .fa::before { content: var(--glyph); }
@supports (content: "" / "") {
  .qvi::before, .fa::before { content: var(--glyph) / ""; }
}
${codes.join('\n')}`
}

/** Makes the app's icon font and its classes, at the first request for them. */
export const iconFont = (): Plugin => ({
  name: 'icon-font',
  resolveId: (id) => (id === STYLESHEET ? `\0${id}` : undefined),
  load: (id) => (id === `\0${STYLESHEET}` ? stylesheet() : undefined),
})
