import { vornelDigitalSignVerify } from '@/api/vornelDigital'
import { askSignature } from '@/components/quor/askSignature'
import { cover, toast } from '@/platform/dialogs'
import { answerOf } from '@/service/request'

/**
 * Lets somebody sign, and promises the address under which the service keeps it. A signature that isn't taken stays on
 * the screen: by the service, or by `use`.
 */
export async function signFor(use: (address: string) => boolean | Promise<boolean> = () => true) {
  let address: string | undefined
  await askSignature(async (sign) => {
    const { statusCode, msg, data } = await cover(answerOf(vornelDigitalSignVerify({ sign }), '签名图片校验失败！'))
    if (statusCode !== 100) toast(msg || '签名图片校验失败！')
    else if (await use(data)) address = data
    return !!address
  })
  return address
}
