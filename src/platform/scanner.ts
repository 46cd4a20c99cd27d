import { showFullScreen } from './fullScreen'
import { explainPermission } from './permission'

/**
 * Reads a QR code with the camera. Promises its text; an empty one when the camera was held on a code of another kind,
 * and nothing when the user left or there is no camera.
 */
export async function scanCode(): Promise<string | undefined> {
  await explainPermission('camera')
  const { default: Scanner } = await import('./Scanner.vue')
  return showFullScreen<string>(Scanner)
}
