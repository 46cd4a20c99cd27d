import type { Attachment } from '../../src/api/res'
import { area, ok, refuse } from '../answer'
import type { Person } from '../company'
import { drawPortrait } from '../portrait'
import { records, type World } from '../world'

interface StoredFile {
  id: string
  name: string
  type: string
  bytes: Uint8Array<ArrayBuffer>
  ownerId: string
  /** The record that it is attached to. */
  recordId?: string
}
const files = records('files', () => new Map<string, StoredFile>())

/** Keeps a file under an id of its own. */
export function storeFile(world: World, file: StoredFile) {
  files(world).set(file.id, file)
  return file
}

const sizeText = (bytes: number) =>
  bytes < 1e6 ? `${(bytes / 1024).toFixed(1)}KB` : `${(bytes / 1048576).toFixed(2)}MB`

/** What this person is told about a stored file. */
function attachment({ id, name, type, bytes, ownerId }: StoredFile, me: Person): Attachment {
  const url = `/api/comm/res/show?id=${id}`
  return {
    id,
    fileName: name,
    isImage: type.startsWith('image/'),
    thumbnail: `${url}&min=1`,
    url,
    fileSize: bytes.length / 1048576,
    fileSizeStr: sizeText(bytes.length),
    mySelf: ownerId === me.id,
  }
}

/** Attaches uploaded files to a record. Forms name them by id or by address. */
export function attach(world: World, recordId: string, wanted: string[]) {
  for (const file of files(world).values())
    if (wanted.some((one) => one === file.id || one.includes(`id=${file.id}`))) file.recordId = recordId
}
export const attachmentsOf = (world: World, recordId: string, me: Person) =>
  [...files(world).values()].filter((file) => file.recordId === recordId).map((file) => attachment(file, me))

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
  const person = world.people.find((one) => one.id === id)
  if (person) return picture(drawPortrait(person))
  const file = files(world).get(id)
  if (!file) return refuse('文件不存在')
  if (redirect) return ok(`/api/comm/res/show?id=${id}`)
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
    const [first] = await Promise.all(stored)
    return first ? ok(attachment(first, me)) : refuse('没有收到文件')
  },
  '/comm/res/show': (wanted: Wanted, { world }) => show(wanted, world),
  '/comm/res/download': (wanted: Wanted, { world }) => show(wanted, world),
  '/comm/res/attachs': ({ bId }: { bId: string }, { world, me }) => ok(attachmentsOf(world, bId, me)),
  '/comm/res/delete': ({ operateId, attId }: { operateId: string; attId: string }, { world, me }) => {
    const file = files(world).get(attId)
    if (file?.recordId !== operateId) return refuse('附件不存在')
    if (file.ownerId !== me.id) return refuse('只能删除自己上传的附件')
    files(world).delete(attId)
    return ok()
  },
})
