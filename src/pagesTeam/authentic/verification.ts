/*
 * Keeps the verification form and its step together. Loading copies the service's record into the
 * draft under the form's own field names and derives the step from its status; sending passes the
 * same draft back and moves the step to 1 without another load.
 */
import { reactive, ref } from 'vue'
import { getInfo, submit as sendForm, type VerificationForm } from '@/api/authentication'
import { useFormPage } from '@/common/formPage'
import { showModal } from '@/platform/dialogs'
import { usePage } from '@/platform/pages/page'

/** The company's verification: what it is proved with, and how far it has come. */
export function useVerification() {
  const page = usePage()
  const draft = reactive<VerificationForm>({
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

  async function tellRefusal(reasons: string) {
    const content = `失败原因：${reasons}`
    if (!(await showModal({ title: '提示', content, confirmText: '重新认证' }))) await page.close()
  }
  const { state, load, save } = useFormPage(draft, {
    start: getInfo,
    take(data) {
      // Without a record the draft stays blank and the step 0.
      if (!data) return
      Object.assign(draft, {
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
      // Status 0 gives step 1 and status 1 gives step 2. Status -1 finds no entry and falls back
      // to 0, so a refused form can be filled in again.
      step.value = [1, 2][data.status] ?? 0
      if (data.status === -1) tellRefusal(data.noPassReasons ?? '')
    },
  })
  const send = () =>
    save(
      () => sendForm(draft),
      () => {
        step.value = 1
      },
    )

  return { draft, step, state, load, send }
}
