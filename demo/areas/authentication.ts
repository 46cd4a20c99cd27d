// Whether a team is a real company. The service reviews an application once somebody has seen it waiting.
import type { Verification, VerificationForm } from '../../src/api/authentication'
import { area, type Call, ok, refuse } from '../answer'
import { need } from '../people'
import { kept } from '../world'

/**
 * The record sits inside an object, so that a first application can be put in and a rejected one
 * replaced. `seen` notes that somebody has looked at it while it waited.
 */
const verification = kept('verification', () => ({}) as { record?: Verification & { seen?: boolean } })
const administer = (call: Call) => need(call, 'Console_Operate_Admin', '只有企业管理员可以进行企业认证')

/**
 * Checked in this order, and only the first gap is named. Blanks alone count as missing.
 */
const NEEDED: [keyof VerificationForm, string][] = [
  ['name', '企业全称'],
  ['authName', '认证人员姓名'],
  ['authIdNum', '认证人员身份证号'],
  ['phone', '认证人员手机号码'],
  ['licence', '营业执照注册号'],
  ['img', '营业执照'],
  ['idCardZImgId', '身份证国徽面照片'],
  ['idCardFImgId', '身份证人像面照片'],
]

function review({ enterpriseLicense, identityNum }: Verification) {
  const reasons = [
    /^(\w{15}|\w{18})$/.test(enterpriseLicense) ? '' : '营业执照注册号应为15位或18位',
    /^\d{17}[\dX]$/i.test(identityNum) ? '' : '认证人员身份证号有误',
  ]
  // Any reason means rejection: a registration number of 14 characters gives status -1 with that
  // one reason, even if the identity number fits. Without reasons the status is 1.
  const noPassReasons = reasons.filter(Boolean).join('；')
  return { status: noPassReasons ? -1 : 1, noPassReasons }
}

export default area({
  '/enterprise/authentication/info': (_, call) => {
    administer(call)
    const { record } = verification(call.world)
    // Must come before `seen` is set. The first look thus still shows status 0, and the next one
    // brings the result.
    if (record?.status === 0 && record.seen) Object.assign(record, review(record))
    if (record) record.seen = true
    return ok(record)
  },
  '/enterprise/authentication/Add': (form: Record<keyof VerificationForm, string>, call) => {
    administer(call)
    const missing = NEEDED.find(([field]) => !form[field]?.trim())
    if (missing) return refuse(`请填写${missing[1]}`)
    const known = verification(call.world).record
    // An application that waits (0) or has passed (1) blocks another; only a rejected one (-1) may
    // be sent in again.
    if (known && known.status >= 0) return refuse('已提交认证，请勿重复提交')
    if (form.id !== (known?.id ?? '')) return refuse('认证记录不存在')
    // Keeps the id of the rejected record but leaves out `seen`, so the new application has to be
    // looked at once before it is reviewed.
    verification(call.world).record = {
      id: known?.id ?? crypto.randomUUID(),
      enterpriseName: form.name,
      enterpriseType: Number(form.enterpriseType),
      trueName: form.authName,
      identityNum: form.authIdNum,
      phone: form.phone,
      enterpriseLicense: form.licence,
      licenseImg: form.img,
      idCardImgZ: form.idCardZImgId,
      idCardImgF: form.idCardFImgId,
      status: 0,
      noPassReasons: '',
    }
    return ok(null, '提交成功，请等待审核')
  },
})
