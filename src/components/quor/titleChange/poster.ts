/*
 * Turns a level change into a poster picture. `privilegesOf` makes the rows to show, and
 * `drawPoster` takes them as an argument, since their number decides the height of the canvas. It
 * then paints from the background upwards with three helpers that share one context, and returns
 * the result as a blob.
 */
import type { TitleChange } from '@/api/title'

export interface Privilege {
  glyph: string
  label: string
  value: string
}

/** Returns the privileges of the new level, in the order in which they are shown. */
export const privilegesOf = ({ rightsScore, rightsGoldCoin, rightsWelfareList }: TitleChange): Privilege[] => [
  ...(rightsScore > 0 ? [{ glyph: '💎', label: '贡献值加成', value: `+${rightsScore}` }] : []),
  ...(rightsGoldCoin > 0 ? [{ glyph: '💰', label: '金币奖励', value: `+${rightsGoldCoin}` }] : []),
  ...(rightsWelfareList ?? []).map(({ name }) => ({ glyph: '🎁', label: '专属福利', value: name })),
]

const WORDS = [
  '继续努力，成就非凡！',
  '再接再厉，更进一步！',
  '坚持就是胜利！',
  '你比想象中更优秀！',
  '每一步都是成长！',
  '奋斗的青春最美丽！',
  '未来可期，继续加油！',
  '成就不止于此！',
  '超越自我，勇攀高峰！',
  '每一份努力都不会被辜负！',
]

/**
 * All positions are in units of a poster 400 wide, whatever the pixel ratio of the screen.
 */
const WIDTH = 400
const MIDDLE = WIDTH / 2
const TEXT = '"Microsoft YaHei", sans-serif'
const SIGNS = 'Arial, sans-serif'
const BLUE = '#4892e1'

interface Style {
  size: number
  colour: string
  bold?: boolean
  font?: string
  align?: CanvasTextAlign
  /** The maximum width. A wider text is written smaller, and cut if that isn't enough. */
  room?: number
}

/** Draws the poster as sharp as the screen, with a random word of encouragement. */
export async function drawPoster({ beforeLevel, titleLevel, title }: TitleChange, privileges: Privilege[]) {
  // Each privilege takes 75: a card of 60 and a gap of 15. Two of them put the footer at 365 + 150
  // = 515 and the height at 560.
  const footer = privileges.length ? 365 + 75 * privileges.length : 325
  const height = privileges.length ? footer + 45 : 380
  const canvas = new OffscreenCanvas(Math.ceil(WIDTH * devicePixelRatio), Math.ceil(height * devicePixelRatio))
  const context = canvas.getContext('2d')
  if (!context) throw new Error('the phone has no canvas')
  // Has to come before any drawing, as the canvas is larger than the poster by the pixel ratio.
  context.scale(devicePixelRatio, devicePixelRatio)
  context.textBaseline = 'middle'

  const write = (text: string, x: number, y: number, style: Style) => {
    const { size, colour, bold, font = TEXT, align, room = 360 } = style
    const fontOf = (px: number) => `${bold ? 'bold ' : ''}${px}px ${font}`
    context.fillStyle = colour
    context.textAlign = align ?? 'center'
    // The text is measured at its full size first, then the font is set again to fit. A size of 28
    // that measures 480 in a room of 360 becomes 21; nothing goes below 12.
    context.font = fontOf(size)
    context.font = fontOf(Math.max(12, size * Math.min(1, room / context.measureText(text).width)))
    let shown = text
    // Each pass takes off the previous ellipsis and one more character: 'abcdef' becomes 'abcd…',
    // then 'abc…'.
    while (context.measureText(shown).width > room) shown = `${shown.slice(0, -2)}…`
    context.fillText(shown, x, y)
  }
  // Only lays the path. The caller fills and strokes it, and must do so before another path
  // begins.
  const outline = (left: number, top: number, right: number, bottom: number, radius: number) => {
    context.beginPath()
    context.moveTo(left + radius, top)
    context.arcTo(right, top, right, bottom, radius)
    context.arcTo(right, bottom, left, bottom, radius)
    context.arcTo(left, bottom, left, top, radius)
    context.arcTo(left, top, right, top, radius)
    context.closePath()
  }
  // Leaves its gradient as the fill style, so whoever fills next has to set a colour first.
  const band = (top: number, bottom: number, from: string, to: string) => {
    const gradient = context.createLinearGradient(0, top, 0, bottom)
    gradient.addColorStop(0, from)
    gradient.addColorStop(1, to)
    context.fillStyle = gradient
    context.fillRect(0, top, WIDTH, bottom - top)
  }

  // Without this, the parts between the bands would stay transparent.
  context.fillStyle = '#ffffff'
  context.fillRect(0, 0, WIDTH, height)
  band(0, 170, BLUE, '#3a7bc8')
  write('🎉', MIDDLE, 60, { size: 96, bold: true, colour: '#ffffff', font: SIGNS })
  write('恭喜晋级成功！', MIDDLE, 120, { size: 28, bold: true, colour: '#ffffff' })
  write('您已达到新的里程碑', MIDDLE, 150, { size: 15, colour: 'rgb(255 255 255 / 0.95)' })
  // The old level ends at 170 and the new one starts at 230, so both keep clear of the arrow at
  // 200 however long they are.
  write(`Lv.${beforeLevel ?? ''}`, 170, 210, { size: 20, colour: '#999999', align: 'end' })
  write('→', MIDDLE, 210, { size: 24, bold: true, colour: BLUE, font: SIGNS })
  write(`Lv.${titleLevel ?? ''}`, 230, 210, { size: 26, bold: true, colour: BLUE, align: 'start' })
  write(title, MIDDLE, 250, { size: 22, bold: true, colour: '#333333' })

  if (privileges.length) {
    write('新等级特权已生效', MIDDLE, 280, { size: 14, colour: '#666666' })
    context.fillStyle = '#f0f0f0'
    context.fillRect(40, 305, 320, 1)
    write('新等级特权', MIDDLE, 335, { size: 18, bold: true, colour: '#333333' })
  }
  for (const [index, { glyph, label, value }] of privileges.entries()) {
    const top = 365 + 75 * index
    outline(40, top, 360, top + 60, 10)
    context.fillStyle = '#f8fbff'
    context.fill()
    context.strokeStyle = '#e8f1ff'
    context.stroke()
    write(glyph, 60, top + 30, { size: 18, colour: '#333333', font: SIGNS, align: 'start' })
    write(label, 110, top + 30, { size: 15, colour: '#333333', align: 'start' })
    // Ending at 340 with a room of 140, the value never reaches left of 200, where it could run
    // into the label.
    write(value, 340, top + 30, { size: 18, bold: true, colour: BLUE, align: 'end', room: 140 })
  }

  band(footer, height, '#f8fbff', '#f0f7ff')
  context.fillStyle = '#e8f1ff'
  context.fillRect(0, footer, WIDTH, 1)
  const word = WORDS[Math.floor(Math.random() * WORDS.length)]!
  write(word, MIDDLE, (footer + height) / 2, { size: 18, bold: true, colour: BLUE })
  return canvas.convertToBlob()
}
