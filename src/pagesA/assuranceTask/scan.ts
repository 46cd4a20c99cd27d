import { resolveQrCode } from '@/api/assuranceTask'
import { routeAssuranceTaskQrCode } from '@/common/assuranceQrCode'
import { cover, toast } from '@/platform/dialogs'
import { scanCode } from '@/platform/scanner'
import { answerOf } from '@/service/request'
import { text } from './texts'

/** Scans a code and opens what it stands for, in the place of the present page if `replace` is set. */
export async function scanAndOpen(replace = false) {
  const code = await scanCode()
  if (code === undefined) return
  if (!code) return toast(text('dashboardScanInvalid'))
  const routed = await cover(routeAssuranceTaskQrCode(code, replace), text('dashboardScanResolving'))
  const { success, response, errorType } = routed
  if (success) return
  const unknown = errorType === 'unsupported' && text('dashboardScanUnsupported')
  toast(unknown || response?.msg || text('dashboardScanResolveError'))
}

/** Scans the code of this very object. Promises what the code says, and nothing when it was another one. */
export async function scanObject(objectId = ''): Promise<string | undefined> {
  const code = await scanCode()
  if (code === undefined) return
  if (!code) return void toast(text('taskScanInvalid'))
  const asked = answerOf(resolveQrCode({ content: code }), text('dashboardScanResolveError'))
  const { statusCode, msg, data } = await cover(asked, text('dashboardScanResolving'))
  if (statusCode !== 100) toast(msg || text('dashboardScanResolveError'))
  else if (String(data?.objectId ?? '') !== String(objectId)) toast(text('taskScanInvalid'))
  else return code
}
