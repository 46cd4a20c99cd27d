import { reactive, ref } from 'vue'
import { getInfo, submit as sendForm, type VerificationForm } from '@/api/authentication'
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
  let kept = JSON.stringify(form)

  async function load() {
    state.value = 'loading'
    const { statusCode, msg, data } = await answerOf(getInfo())
    state.value = statusCode === 100 ? 'ready' : 'failed'
    if (!statusCode) return
    if (statusCode !== 100) {
      $app.toast(msg)
      await wait(500)
      return page.close()
    }
    if (!data) return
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
    kept = JSON.stringify(form)
    step.value = [1, 2][data.status] ?? 0
    if (data.status !== -1) return
    const content = `失败原因：${data.noPassReasons}`
    if (!(await showModal({ title: '提示', content, confirmText: '重新认证' }))) await page.close()
  }
  load()

  const { submit } = useSubmit()
  const send = () =>
    submit(
      () => sendForm(form),
      ({ msg }) => {
        $app.toast(msg)
        step.value = 1
        kept = JSON.stringify(form)
      },
    )

  askBeforeLeaving(() => JSON.stringify(form) !== kept)

  return { form, step, state, load, send }
}
