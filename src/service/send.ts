import type { HttpAnswer } from '@/platform/http'
import { type Envelope, isSignInFailure } from './envelope'
import { commonHeaders } from './headers'
import { isRenewed } from './signIn'

type SignIn = Awaited<ReturnType<typeof commonHeaders>>

/**
 * Sends a request with the headers of the sign-in. If it is refused because the token was renewed meanwhile, it is sent
 * once more, with the new token. Resolves to the answer and the token that it belongs to.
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
