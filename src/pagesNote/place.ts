// A package of notes, or a folder in one, with what can be done with it.
import { getDetail, move, type PackageRecord, remove, singleEdit } from '@/api/notePackage'
import { GONE, useDetail } from '@/common/detail'
import { type Operations, operate } from '@/common/operations'
import { Shared } from './sharing'
import { ALL } from './tell'

export const usePlace = (id: string) =>
  useDetail<PackageRecord>({
    async load(loadingText) {
      const answer = await getDetail({ id }, loadingText)
      return answer.statusCode === GONE ? { ...answer, msg: '该便签包已不存在' } : answer
    },
    post: ({ type, content }) => singleEdit({ id, type, content }),
    updates: { ...ALL, module: 'package', businessId: id },
    mentions: () => true, // what becomes of the package around it concerns a folder as well
  })

type Ask = () => Promise<{ id: string } | undefined>

/** Whoever has deleted a package hears that it is gone, of a folder what the service says. */
const end = (id: string, isFolder?: boolean) => async () => {
  const answer = await remove({ id })
  return answer.statusCode === 100 && !isFolder ? { ...answer, msg: '该便签包已删除' } : answer
}

export const operationsOf = (askPlace: Ask, isFolder?: boolean): Operations<PackageRecord> => ({
  share: ({ id }) => ({ page: '/pagesNote/share', query: { id, type: Shared.package } }),
  star: { post: '/note/package/star' },
  delete: ({ id }) => ({ question: '您确定删除该便签夹？', post: end(id, isFolder), closes: true }),
  // A package lies in nothing.
  move: ({ id }) =>
    isFolder
      ? {
          async run(after) {
            const place = await askPlace()
            if (place) await operate(id, { post: () => move({ type: 0, sourceId: id, targetId: place.id }) }, after)
          },
        }
      : undefined,
})
