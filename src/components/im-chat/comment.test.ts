/*
 * Checks the way of a comment's text to HTML and back, and how mentions are added to or taken out
 * of it. Expected texts are compared exactly, including the double spaces that edits leave behind.
 */
import { expect, test } from 'vitest'
import { commentHtml, withFaces } from './emoji'
import { withMentions } from './mentions'

test('faces travel as pictures, everything else as it was typed', () => {
  // The third face lacks the variation selector that its entry in `EMOJI` has, so it stays a
  // character and only two pictures are made.
  const typed = '甲😊\uFE0F乙😊\uFE0F丙 😊 R&D <img src=x onerror=alert(1)> 1<2'
  const html = commentHtml(typed)
  const picture = /<img style="width:20px;height:20px" src="[^"]+\/\/static\/img\/emoji\/1\.png\?&token=" alt \/>/g
  expect(html.match(picture)).toHaveLength(2)
  const shown = document.createElement('p')
  shown.innerHTML = withFaces(html)
  expect(shown.textContent).toBe(typed)
  expect(shown.children).toHaveLength(0)
})

test('only pictures of known faces turn back into characters', () => {
  // Number 99 lies beyond the end of `EMOJI`, so that picture stays; 12 is index 11.
  const other = '<img src="/res/show?id=1"><IMG SRC="//res/static/img/emoji/99.png">'
  expect(withFaces(`${other}<IMG class="a" SRC="//res/static/img/emoji/12.png?token=1" alt>`)).toBe(`${other}😃`)
})

/**
 * Ids 0 and 3 share a name, and that name also begins the name of id 1.
 */
const people = ['张伟', '张伟民', '李思涵', '张伟'].map((trueName, index) => ({ id: String(index), trueName }))
test.each([
  ['the typed @ makes room for the chosen', '请看@', ['0', '2'], '请看 @张伟  @李思涵 '],
  ['a mention is not repeated', '@张伟 请看', ['0'], '@张伟 请看'],
  ['a longer name is another person', '@张伟民 请看', ['0', '1'], '@张伟民 请看 @张伟 '],
  ['leaving one out spares the longer name', '@张伟民 @张伟 请看', ['1'], '@张伟民  请看'],
  ['who shares the name with somebody chosen stays', '@张伟 请看', ['3'], '@张伟 请看'],
  ['leaving out all', '@李思涵 和 @张伟 请看', [], '和  请看'],
])('%s', (_, text, chosen, written) => {
  expect(withMentions(text, people, chosen)).toBe(written)
})
