import type { HttpAnswer } from '@/platform/http'
import { type Envelope, isSignInFailure } from './envelope'
import { commonHeaders } from './headers'
import { isRenewed } from './signIn'

type SignIn = Awaited<ReturnType<typeof commonHeaders>>

/**
 * Sends a question with the sign-in. One that is refused only because the token was renewed meanwhile is sent once more,
 * as nothing was done yet. `token` is the one that the answer is about.
 */
export async function sendSigned<Answer extends HttpAnswer | undefined>(send: (signIn: SignIn) => Promise<Answer>) {
  const attempt = async () => {
    const signIn = await commonHeaders()
    return { answer: await send(signIn), token: signIn.token }
  }
  const first = await attempt()
  const isRefused = isSignInFailure((first.answer?.body as Envelope | null | undefined)?.statusCode)
  return isRefused && (await isRenewed(first.token)) ? attempt() : first
}
