/*
 * Checks verdict and message of validateDiskFile together; the second column decides both, an
 * empty string meaning that the file is taken.
 */
import { expect, test } from 'vitest'
import { type PickedFile, validateDiskFile } from './fileRule'

// Names are tried cut at ? or # and also whole: 'a#2.exe' gives no ending when cut, but exe when
// whole.
test.each<[PickedFile | undefined, refused: string]>([
  [undefined, ''],
  [{ name: 'report.PDF?download=1' }, ''],
  [{ name: 'Makefile' }, ''],
  [{ name: '方案.v2.docx', type: 'application/msword' }, ''],
  [{ name: 'archive.tar.EXE' }, '.exe'],
  [{ path: 'C:\\tools.d\\run.BAT' }, '.bat'],
  [{ name: '', url: 'https://a.b/x/setup.js?v=1.2' }, '.js'],
  [{ name: 'a#2.exe' }, '.exe'],
  [{ name: 'Makefile', type: 'text/html; charset=utf-8' }, 'text/html'],
  [{ name: 'notes.txt', mime: ' Image/SVG+xml' }, '.txt'],
])('%o: refused as "%s"', (file, refused) => {
  const message = refused && `不支持直接上传「${refused}」类型文件，请打包为 zip 等压缩格式后再上传`
  expect(validateDiskFile(file)).toEqual({ valid: !refused, message })
})
