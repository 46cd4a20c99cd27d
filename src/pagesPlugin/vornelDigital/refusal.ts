import { showModal, toast } from '@/platform/dialogs'
import { openPage } from '@/platform/pages/stack'
import { UNSIGNED_BILLS } from '@/service/featureCodes'
import type { Envelope } from '@/service/request'

/** Tells why the service refuses, and leads to what must be done first. The page stays as it is. */
export async function tellRefusal(why: string, { statusCode }: Pick<Envelope, 'statusCode'>) {
  if (statusCode !== UNSIGNED_BILLS) return toast(why)
  if (await showModal({ title: '提示', content: why }))
    openPage('/pagesPlugin/vornelDigital/myBackPack', { tab: 'bills' })
}
