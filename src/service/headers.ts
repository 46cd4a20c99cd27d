import { getDevice } from '@/platform/device'
import type { Headers } from '@/platform/http'
import { useSession } from './session'

/** What every call, upload and download tells the service about the sign-in and the phone. */
export async function commonHeaders(): Promise<Headers & { token: string }> {
  const device = await getDevice()
  const { token, userKey, version, deviceId, appId, appDomain } = useSession()
  return {
    token,
    userKey,
    ver: version,
    deviceId,
    appId,
    ...device,
    timestamp: String(Date.now()),
    domain: appDomain,
  }
}
