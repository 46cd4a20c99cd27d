import { showFullScreen } from './fullScreen'
import { explainPermission } from './permission'

/**
 * Reads a QR code with the camera. Resolves to its text, to an empty text if the camera has only seen another kind of
 * code, or to undefined if the user has left or there is no camera.
 */
export async function scanCode(): Promise<string | undefined> {
  await explainPermission('camera')
  const { default: Scanner } = await import('./Scanner.vue')
  return showFullScreen<string>(Scanner)
}
