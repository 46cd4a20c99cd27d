import { expect, test } from 'vitest'
import { splitName } from './attachments'

test.each([
  ['report.pdf', ['report', '.pdf']],
  ['a.pdf.pdf', ['a.pdf', '.pdf']],
  ['合同.doc.docx', ['合同.doc', '.docx']],
  ['.profile', ['.profile', '']],
  ['交接说明', ['交接说明', '']],
])('%s', (name, parts) => {
  expect(splitName(name)).toEqual(parts)
})
