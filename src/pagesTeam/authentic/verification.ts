import { reactive, ref } from 'vue'
import { getInfo, submit as sendForm, type Verification, type VerificationForm } from '@/api/authentication'
import { useFormDraft } from '@/common/formDraft'
import { askBeforeLeaving } from '@/common/leaving'
import { $app } from '@/common/mapp'
import { useSubmit, wait } from '@/common/submit'
import { showModal } from '@/platform/dialogs'
import { usePage } from '@/platform/pages/page'
import { answerOf } from '@/service/request'

/** The company's verification: what it is proved with, and how far it has come. */
export function useVerification() {
  const page = usePage()
  const form = reactive<VerificationForm>({
    id: '',
    name: '',
    enterpriseType: 1,
    authName: '',
    authIdNum: '',
    phone: '',
    licence: '',
    img: '',
    idCardZImgId: '',
    idCardFImgId: '',
  })
  /** 0 to be filled in, 1 under review, 2 verified. */
  const step = ref(0)
  const state = ref<'loading' | 'failed' | 'ready'>('loading')
  const { submit } = useSubmit({
    async refused(why, { statusCode, isUnheard }) {
      $app.toast(why)
      if (statusCode || isUnheard) await catchUp()
    },
  })
  const kept = useFormDraft(form, { unkept: ['idCardZImgId', 'idCardFImgId'] })

  async function load() {
    state.value = 'loading'
    const { statusCode, msg, data } = await answerOf(getInfo())
    if (statusCode !== 100) state.value = 'failed'
    if (!statusCode) return
    if (statusCode !== 100) {
      $app.toast(msg)
      await wait(500)
      return page.close()
    }
    if (data) await take(data)
    if (!step.value && !page.isClosed()) {
      kept.begin()
      await kept.restore()
    }
    state.value = 'ready'
  }
  async function take(data: Verification) {
    Object.assign(form, {
      id: data.id,
      name: data.enterpriseName,
      enterpriseType: data.enterpriseType,
      authName: data.trueName,
      authIdNum: data.identityNum,
      phone: data.phone,
      licence: data.enterpriseLicense,
      img: data.licenseImg,
      idCardZImgId: data.idCardImgZ,
      idCardFImgId: data.idCardImgF,
    })
    step.value = [1, 2][data.status] ?? 0
    if (data.status !== -1) return
    const content = `失败原因：${data.noPassReasons}`
    if (!(await showModal({ title: '提示', content, confirmText: '重新认证' }))) await page.close()
  }
  load()
  /** Another administrator may have sent one meanwhile, or this one has arrived without an answer. */
  async function catchUp() {
    const { statusCode, data } = await answerOf(getInfo())
    if (statusCode !== 100 || !data || data.status < 0) return
    await take(data)
    kept.finish()
  }

  const send = () =>
    submit(
      () => kept.send(() => sendForm(form)),
      ({ msg }) => {
        $app.toast(msg)
        step.value = 1
        kept.finish()
      },
    )

  askBeforeLeaving(kept.loses)

  return { form, step, state, load, send }
}
