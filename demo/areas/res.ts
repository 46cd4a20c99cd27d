/*
 * Takes in uploaded files, hands them out again, and lists or deletes the attachments of a record.
 * Uploads go into the file store of the caller's world under a new id, and the other handlers find
 * them there. Showing and downloading share one function, which also draws portraits when the id
 * belongs to a person.
 */
import { area, ok, refuse } from '../answer'
import { attachment, attachmentsOf, files, storeFile } from '../files'
import { drawPortrait } from '../portrait'
import type { World } from '../world'

/**
 * Up to four letters or digits after the last dot become the label: 'plan.docx' gives DOCX, while
 * 'notes' gives a question mark. The pattern admits only word characters, so nothing needs
 * escaping in the drawing.
 */
const drawKind = (name: string) => {
  const kind = /\.(\w{1,4})$/.exec(name)?.[1]?.toUpperCase() ?? '?'
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64" width="128" height="128">
<path d="M14 4h26l12 12v44H14z" fill="#eaf3fd" stroke="#4892e1" stroke-width="2"/><path d="M40 4v12h12" fill="none" stroke="#4892e1" stroke-width="2"/>
<text x="33" y="42" text-anchor="middle" font-family="sans-serif" font-size="14" fill="#4892e1">${kind}</text></svg>`
}
const picture = (svg: string) => new Response(svg, { headers: { 'content-type': 'image/svg+xml' } })

interface Wanted {
  id: string
  min?: string
  redirect?: string
}
function show({ id, min, redirect }: Wanted, world: World) {
  // People are searched in all worlds of the host, files only in the caller's own. People come
  // first, so an id that matched both would show the portrait.
  const person = world.host.worlds.flatMap(({ people }) => people).find((one) => one.id === id)
  if (person) return picture(drawPortrait(person))
  const file = files(world).get(id)
  if (!file) return refuse('文件不存在')
  // Answers with the address of the file instead of its content.
  if (redirect) return ok(`/api/comm/res/show?id=${id}`)
  // A small preview of something that is not an image is a drawn sheet with its extension; images
  // go out in full.
  if (min === '1' && !file.type.startsWith('image/')) return picture(drawKind(file.name))
  // What people upload never runs as a page of this address.
  return new Response(file.bytes, {
    headers: { 'content-type': file.type, 'content-security-policy': "script-src 'none'" },
  })
}

export default area({
  '/comm/res/upload': async (_, { world, me, files: sent }) => {
    const stored = sent.map(async (file) => {
      const bytes = new Uint8Array(await file.arrayBuffer())
      return storeFile(world, { id: crypto.randomUUID(), name: file.name, type: file.type, bytes, ownerId: me.id })
    })
    // The results keep the order of sending whichever file finishes first. All files are stored,
    // but only the first is reported back.
    const [first] = await Promise.all(stored)
    return first ? ok(attachment(first, me)) : refuse('没有收到文件')
  },
  '/comm/res/show': (wanted: Wanted, { world }) => show(wanted, world),
  '/comm/res/download': (wanted: Wanted, { world }) => show(wanted, world),
  '/comm/res/attachs': ({ bId, group }: Record<'bId' | 'group', string>, { world, me }) => {
    const list = attachmentsOf(world, bId, me)
    // Group '2' wants the list wrapped in a group, except that an empty list stays a plain one.
    return ok(group === '2' && list.length ? [{ group: '1', groupName: '', list }] : list)
  },
  '/comm/res/delete': ({ operateId, attId }: { operateId: string; attId: string }, { world, me }) => {
    const file = files(world).get(attId)
    // Covers a missing file too, whose recordId is undefined. The file must belong to the named
    // record, and the next check asks that the caller uploaded it.
    if (file?.recordId !== operateId) return refuse('附件不存在')
    if (file.ownerId !== me.id) return refuse('只能删除自己上传的附件')
    files(world).delete(attId)
    return ok()
  },
})
