import { addBuryingPoint } from '@/api/comm'
import { store } from '@/store'

/**
 * Counts, for the service's statistics, that the user has opened a feature or finished something in it. Never fails.
 */
export async function upOperation(moduleType: number, operateType: number, data?: unknown): Promise<void> {
  const { userInfo } = store
  const text = typeof data === 'string' ? data : JSON.stringify(data)
  try {
    await addBuryingPoint({
      platformType: 3,
      moduleType,
      operateType,
      userId: userInfo?.userId ?? '',
      enterpriseId: userInfo?.enterpriseId ?? '',
      dataParam: data ? encodeURIComponent(text) : undefined,
    })
  } catch (error) {
    console.debug('upOperation', moduleType, operateType, error)
  }
}
