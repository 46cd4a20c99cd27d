// The rules that every answer of the service passes, whichever way it came.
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
  /** The token that the question carried. */
  token: string
  authFailureRedirect?: boolean
}

/** Takes over what an answer renews and tells the user what concerns the whole app. False: the caller must reject. */
export function acceptAnswer(body: unknown, { path, token, authFailureRedirect }: Sent): boolean {
  if (typeof body !== 'object' || body === null) return true
  const answer = body as Envelope
  const { statusCode } = answer

  // What the assistant says is read by the phone's clock, which these texts don't tell.
  if (!path.startsWith('/chatAI/')) readValues(answer)
  const feature = featureCode(path, statusCode)
  if (feature && (!answer.msg?.trim() || feature.unclear?.test(answer.msg))) answer.msg = feature.text
  const concernsUser = syncTokenRefreshResult(answer, token)

  if (typeof statusCode === 'number' && statusCode < 100) {
    // A refused renewal signs out without a word; the reason is told here.
    if (answer.msg && (concernsUser || !useSession().token)) toast(answer.msg)
    if (concernsUser && isSignInFailure(statusCode)) {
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
