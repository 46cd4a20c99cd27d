import { showModal, toast } from '@/platform/dialogs'
import { openPage } from '@/platform/pages/stack'
import type { Envelope } from '@/service/request'

/** The fitter has bills to sign before anything is stored. */
const UNSIGNED = 147

/** Tells why the service refuses, and leads to what must be done first. The page stays as it is. */
export async function tellRefusal(why: string, { statusCode }: Pick<Envelope, 'statusCode'>) {
  if (statusCode !== UNSIGNED) return toast(why)
  if (await showModal({ title: '提示', content: why }))
    openPage('/pagesPlugin/vornelDigital/myBackPack', { tab: 'bills' })
}
