// Applies the same rules to every answer of the service: to a request, an upload or a stream.
import { toast } from '@/platform/dialogs'
import { emit } from '@/platform/events'
import { type Envelope, isSignInFailure } from './envelope'
import { featureCode } from './featureCodes'
import { useSession } from './session'
import { navigateLogin, signOut, syncTokenRefreshResult } from './signIn'
import { readValues } from './values'

declare module '@/platform/events' {
  interface AppEvents {
    chatAI_v2_cursor_expired: unknown
  }
}

export interface Sent {
  path: string
  /** The token that the request was sent with. */
  token: string
  authFailureRedirect?: boolean
  keepsFigures?: boolean
}

/**
 * Converts the answer's values, takes over a renewed token, and shows messages that concern the whole app. Returns
 * false if the caller must reject with this answer.
 */
export function acceptAnswer(body: unknown, { path, token, authFailureRedirect, keepsFigures }: Sent): boolean {
  if (typeof body !== 'object' || body === null) return true
  const answer = body as Envelope
  const { statusCode } = answer

  // The assistant's pages show moments in the phone's time. `readValues` would write them in the company's.
  if (!path.startsWith('/chatAI/')) readValues(answer, keepsFigures)
  const feature = featureCode(path, statusCode)
  if (feature && (!answer.msg?.trim() || feature.unclear?.test(answer.msg))) answer.msg = feature.text
  const concernsUser = syncTokenRefreshResult(answer, token)

  if (typeof statusCode === 'number' && statusCode < 100) {
    const ends = isSignInFailure(statusCode)
    // When a renewal of the token is refused, the user is signed out without a message. The reason is shown here.
    if (answer.msg && (concernsUser || !ends || !useSession().token)) toast(answer.msg)
    if (concernsUser && ends) {
      signOut()
      if (authFailureRedirect !== false) navigateLogin()
    }
    return false
  }
  if (feature?.event) emit(feature.event, answer.data ?? {})
  if (feature?.rejects) {
    toast(answer.msg)
    return false
  }
  if (statusCode === 2002) toast(answer.msg)
  return statusCode !== 3004
}
