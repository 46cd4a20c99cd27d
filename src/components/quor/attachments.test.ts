/*
 * Checks where a file name is split and which picture a tap shows. A dot at the very start doesn't
 * begin an ending.
 */
import { expect, test } from 'vitest'
import { previewOf, splitName } from './attachments'

test.each([
  ['report.pdf', ['report', '.pdf']],
  ['a.pdf.pdf', ['a.pdf', '.pdf']],
  ['合同.doc.docx', ['合同.doc', '.docx']],
  ['.profile', ['.profile', '']],
  ['交接说明', ['交接说明', '']],
])('%s', (name, parts) => {
  expect(splitName(name)).toEqual(parts)
})

// The service's word outweighs the ending; without it, a name with no ending counts as a picture.
test.each([
  ['现场.JPEG', undefined, 'whole'],
  ['合同.pdf', undefined, 'small'],
  ['附件1', undefined, 'whole'],
  ['现场.heic', true, 'whole'],
  ['图标.png', false, 'small'],
])('a tap on %s, of which the service says %s, shows the %s picture', (fileName, isImage, shown) => {
  const file = { id: '', fileName, isImage, url: 'whole', thumbnail: 'small', fileSizeStr: '', mySelf: true }
  expect(previewOf(file)).toBe(shown)
})
