// What people upload, and the records that it is attached to.
import type { Attachment } from '../src/api/res'
import type { Person } from './company'
import { keptByHost, type World } from './world'

export interface StoredFile {
  id: string
  name: string
  type: string
  bytes: Uint8Array<ArrayBuffer>
  ownerId: string
  /** The record that it is attached to. */
  recordId?: string
}
/** The record of files that lie on the network disk. */
export const ON_DISK = 'disk'
/** They go along with people from one company to another. */
export const files = keptByHost('files', () => new Map<string, StoredFile>())

/** Keeps a file under an id of its own. */
export function storeFile(world: World, file: StoredFile) {
  files(world).set(file.id, file)
  return file
}

const sizeText = (bytes: number) =>
  bytes < 1e6 ? `${(bytes / 1024).toFixed(1)}KB` : `${(bytes / 1048576).toFixed(2)}MB`

/** What this person is told about a stored file. */
export function attachment({ id, name, type, bytes, ownerId }: StoredFile, me: Person): Attachment {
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

/** Uploaded files, which forms name by id or by address. */
export const filesNamed = (world: World, wanted: string[]) =>
  [...files(world).values()].filter(({ id }) => wanted.some((one) => one === id || one.includes(`id=${id}`)))

/** Attaches uploaded files to a record. */
export function attach(world: World, recordId: string, wanted: string[]) {
  for (const file of filesNamed(world, wanted)) {
    // What lies on the network disk stays there.
    if (file.recordId === ON_DISK) storeFile(world, { ...file, id: crypto.randomUUID(), recordId })
    else file.recordId = recordId
  }
}
export const attachmentsOf = (world: World, recordId: string, me: Person) =>
  [...files(world).values()].filter((file) => file.recordId === recordId).map((file) => attachment(file, me))

/** Exactly these files belong to the record from now on. */
export function setFiles(world: World, recordId: string, urls: string[], me: Person) {
  const before = attachmentsOf(world, recordId, me).map(({ id }) => id)
  attach(world, '', before)
  attach(world, recordId, urls)
}
