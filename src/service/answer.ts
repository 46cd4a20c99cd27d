// The rules that every answer of the service passes, whichever way it came.
import { toast } from '@/platform/dialogs'
import { emit } from '@/platform/events'
import { type Envelope, isSignInFailure } from './envelope'
import { useSession } from './session'
import { navigateLogin, signOut, syncTokenRefreshResult } from './signIn'

declare module '@/platform/events' {
  interface AppEvents {
    chatAI_v2_cursor_expired: unknown
  }
}

const AI_PATHS = /\/chatai\/(send|stream|result|realtimepull|stop|approval\/confirm|approval\/cancel)/i
const AI_TEXTS: Record<number, string> = {
  105: '服务维护中，请稍后重试',
  244: '会话事件已过期，请重新加载会话',
  410: '该功能已下线',
  404: '该功能暂不可用，请稍后重试',
}
const CONFIRM_FIRST = '您有待确认的派发/收回单，请先到“我的背包-派发收回单”完成确认后再提交。'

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

  if (statusCode === 147 && path.startsWith('/plugin/vornelDigital/')) {
    const msg = (answer.msg ?? '').trim()
    if (!msg || msg.includes('待确认')) answer.msg = CONFIRM_FIRST
  }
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
  const aiText = AI_PATHS.test(path) && AI_TEXTS[statusCode]
  if (aiText) {
    if (statusCode === 244) emit('chatAI_v2_cursor_expired', answer.data ?? {})
    toast((statusCode !== 404 && answer.msg) || aiText)
    return false
  }
  if (statusCode === 2002) toast(answer.msg)
  return statusCode !== 3004
}
