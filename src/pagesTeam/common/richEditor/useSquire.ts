/*
 * Sets up a Squire editor in an element and gives the toolbar what it needs: the formats at the
 * caret, whether the text is blank, and the commands. Editor events refresh that state and keep
 * the caret in view. HTML passes through `toEditor` on the way in and `fromEditor` on the way out.
 * The editor exists only from mounting to unmounting, so the returned functions can't be called
 * before.
 */
import { useEventListener, useResizeObserver } from '@vueuse/core'
import Squire from 'squire-rte'
import { onMounted, onUnmounted, type Ref, ref } from 'vue'
import { $app } from '@/common/mapp'
import { forClipboard } from '@/common/richText/copying'
import { fromEditor, isBlank, toEditor, toFragment } from './editable'
import { elementOf, isInCell, keepCells, pasteIntoCell } from './tables'

const placeOf = (squire: Squire) => elementOf(squire.getSelection().startContainer)

interface Format {
  isOn: (squire: Squire) => boolean
  set: (squire: Squire, on: boolean) => unknown
}
const mark = (tag: string): Format => ({
  isOn: (squire) => squire.hasFormat(tag),
  set: (squire, on) => (on ? squire.changeFormat({ tag }) : squire.changeFormat(null, { tag })),
})
const align = (side: string): Format => ({
  // The nearest ancestor with an alignment of its own decides, as the caret may stand deeper, in a
  // bold word for example. Text without one has none of the four alignments on.
  isOn: (squire) => placeOf(squire)?.closest<HTMLElement>('[style*="text-align"]')?.style.textAlign === side,
  set: (squire, on) => squire.setTextAlignment(on ? side : ''),
})
const list = (tag: 'OL' | 'UL'): Format => ({
  isOn: (squire) => placeOf(squire)?.closest('ol, ul')?.tagName === tag,
  set: (squire, on) => {
    if (isInCell(squire)) return // the list would stand between the cells
    if (!on) squire.removeList()
    else if (tag === 'OL') squire.makeOrderedList()
    else squire.makeUnorderedList()
  },
})
const FORMATS = {
  bold: mark('B'),
  italic: mark('I'),
  underline: mark('U'),
  strike: mark('S'),
  left: align('left'),
  center: align('center'),
  right: align('right'),
  justify: align('justify'),
  ordered: list('OL'),
  bullet: list('UL'),
}
export type FormatName = keyof typeof FORMATS
export type Colour = 'color' | 'backgroundColor'

/** The editor in `box`, which scrolls in `area`. */
export function useSquire(box: Ref<HTMLElement | null>, area: Ref<HTMLElement | null>, content: string) {
  const active = ref<string[]>([])
  const blank = ref(false)
  let squire: Squire
  let given = ''
  let untouched = ''

  function showCaret() {
    if (!area.value || document.activeElement !== box.value) return
    const range = squire.getSelection()
    // A collapsed range may have no rectangle, as on an empty line; the element around it then
    // stands in.
    const caret = range.getClientRects()[0] ?? placeOf(squire)?.getBoundingClientRect()
    const { top, bottom } = area.value.getBoundingClientRect()
    // Keeps 8 pixels free on both sides. With an area from 100 to 500, a caret ending at 520
    // scrolls down by 28, and one starting at 90 scrolls up by 18.
    if (caret) area.value.scrollTop += Math.max(0, caret.bottom + 8 - bottom) - Math.max(0, top + 8 - caret.top)
  }
  useResizeObserver(area, showCaret) // the keyboard has opened
  // Capturing on the area comes before the handlers of the box inside it, so a key can be stopped
  // before the editor acts on it.
  useEventListener(area, 'keydown', keepCells, { capture: true })

  function readFormats() {
    const colours = squire.getFontInfo()
    const formats = Object.entries(FORMATS).filter(([, format]) => format.isOn(squire))
    // Mixes the names from FORMATS with the font properties that have a value, as in ['bold',
    // 'color'].
    active.value = [...formats.map(([name]) => name), ...Object.keys(colours).filter((name) => colours[name])]
    showCaret()
  }

  const lookIfBlank = () => {
    blank.value = [...box.value!.children].every(isBlank)
  }
  function load(html: string) {
    given = html
    squire.setHTML(toEditor(html)).moveCursorToEnd()
    // The editor may write the same content differently, so what it gives back right after loading
    // is the measure for a change, not `html` itself.
    untouched = fromEditor(squire.getHTML())
    lookIfBlank()
  }

  onMounted(() => {
    const said = { role: 'textbox', 'aria-multiline': 'true', 'aria-label': '内容' }
    for (const [name, value] of Object.entries(said)) box.value!.setAttribute(name, value)
    squire = new Squire(box.value!, { sanitizeToDOMFragment: toFragment, willCutCopy: forClipboard, addLinks: false })
    for (const event of ['pathChange', 'cursor', 'select']) squire.addEventListener(event, readFormats)
    squire.addEventListener('input', () => {
      lookIfBlank()
      showCaret()
    })
    squire.addEventListener('willPaste', (event) => pasteIntoCell(squire, event as CustomEvent))
    load(content)
  })
  onUnmounted(() => squire.destroy())

  return {
    active,
    blank,
    load,
    /** What was loaded, to the letter, as long as nothing has been changed. */
    read: () => {
      const html = fromEditor(squire.getHTML())
      // Undoing every change also leads back to the given text.
      return html === untouched ? given : html
    },
    toggle: (name: FormatName) => FORMATS[name].set(squire, !FORMATS[name].isOn(squire)),
    setColour: (kind: Colour, colour: string | null) =>
      kind === 'color' ? squire.setTextColor(colour) : squire.setHighlightColor(colour),
    // The picture shows the formatted address, while `data-address` keeps the one passed in.
    insertPicture: (address: string) =>
      squire.insertImage($app.imgFormat(address), { alt: '图像', 'data-address': address }),
    removePicture: (picture: HTMLImageElement) => {
      // Saved before the removal, so that undo can bring the picture back.
      squire.saveUndoState()
      const line = picture.parentElement
      picture.remove()
      if (!line?.hasChildNodes()) line?.append(document.createElement('br')) // or the caret couldn't go there
    },
    clear: () => {
      squire.saveUndoState()
      box.value?.replaceChildren(squire.createDefaultBlock())
      squire.moveCursorToStart()
    },
  }
}
