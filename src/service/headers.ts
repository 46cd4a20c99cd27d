import { getDevice, unnamedDevice } from '@/platform/device'
import type { Headers } from '@/platform/http'
import { useSession } from './session'

/**
 * Resolves to the headers of every call and upload. They name the sign-in. The phone is only named once the user has
 * accepted the privacy policy.
 */
export async function commonHeaders(): Promise<Headers & { token: string }> {
  const session = useSession()
  await session.getDeviceId()
  const device = session.mayNamePhone ? await getDevice() : unnamedDevice()
  const { token, userKey, version, deviceId, appId, appDomain } = session
  return {
    token,
    userKey,
    ver: version,
    deviceId: session.mayNamePhone ? deviceId : '',
    appId,
    ...device,
    timestamp: String(Date.now()),
    domain: appDomain,
  }
}
