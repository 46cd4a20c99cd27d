import { useSubmit, wait } from '@/common/submit'
import { cover, toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages/page'
import type { Envelope } from '@/service/request'
import { OFFLINE, tellTarget } from './keyResult/operations'

/** A page that adds something to a target: it sends its choice once, and closes. */
export function useLink(targetId: string) {
  const { close } = usePage()
  const { submitting, submit } = useSubmit({ offline: OFFLINE })
  const link = (send: () => Promise<Envelope>, text: string) =>
    submit(
      () => cover(send(), text),
      async ({ msg }) => {
        toast(msg)
        tellTarget(targetId)
        await wait(500)
        await close()
      },
    )
  return { submitting, link }
}
