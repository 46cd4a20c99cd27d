import { getDevice, unnamedDevice } from '@/platform/device'
import type { Headers } from '@/platform/http'
import { useSession } from './session'

/** What every call and upload tells the service about the sign-in and, once the user has agreed to that, the phone. */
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
