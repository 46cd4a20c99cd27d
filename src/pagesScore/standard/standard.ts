import { shallowRef } from 'vue'
import * as standardApi from '@/api/standard'
import { GONE, useDetail } from '@/common/detail'
import { useSubmit } from '@/common/submit'
import { toast } from '@/platform/dialogs'
import { emit } from '@/platform/events'
import { usePage } from '@/platform/pages/page'
import { answerOf, type Envelope } from '@/service/request'
import '../events'

/** A standard of either kind on its own page, with what people think of it. Opening it counts as a look. */
export function useStandard<T extends { id: string }>(ask: (data: { id: string }) => Promise<Envelope<T>>) {
  const { id = '' } = usePage().query
  const praise = shallowRef<standardApi.Praise>()
  async function loadPraise() {
    const { statusCode, msg, data } = await answerOf(standardApi.getPraise({ id }))
    if (statusCode === 100) praise.value = data
    else toast(msg)
  }
  const detail = useDetail<T>({ load: () => ask({ id }), closesOn: [GONE], onLoad: loadPraise })
  answerOf(standardApi.addBrowse({ id })).then(({ statusCode, msg }) => {
    if (statusCode > 100) toast(msg)
  })

  const { submit } = useSubmit()
  /** 1 likes it, 2 dislikes it; the service knows what a second tap means. */
  const judge = (type: 1 | 2) =>
    submit(
      () => standardApi.setScorePraise({ id, type }),
      ({ msg, para }) => {
        toast(msg)
        if (!para) return
        const data: standardApi.PraiseChange = JSON.parse(para)
        const { isGood: good, isBad: bad, ...counts } = data
        if (praise.value) praise.value = { ...praise.value, good, bad, ...counts }
        else loadPraise()
        emit('refreshStandard', { id, data })
      },
    )
  return { ...detail, id, praise, judge }
}
