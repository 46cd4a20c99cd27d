// Signing in to the web console with the phone. On a computer, /console/user/account/scan shows the code to scan.
import { area, type Call, ok, refuse } from '../answer'
import { qrCode } from '../qrCode'
import { getWorld, kept } from '../world'

interface SignIn {
  state: 'open' | 'scanned' | 'in' | 'over'
  /** Whose phone has scanned the code. */
  by?: { id: string; name: string }
}
const codes = kept('console codes', () => new Map<string, SignIn>())
/** The computer's browser need not be in the phone's world. */
const signIns = () => codes(getWorld('common'))

const TEXTS: Record<SignIn['state'], string> = {
  open: '请使用手机 App 扫码登录管理后台',
  scanned: '已扫码，请在手机上确认登录',
  in: '已登录管理后台 <a href="scan">退出登录</a>',
  over: '登录已取消 <a href="scan">刷新二维码</a>',
}
async function show(id: string) {
  const signIn = signIns().get(id) ?? { state: 'open' }
  signIns().set(id, signIn)
  const code = signIn.state === 'open' ? (await qrCode(`quor://safeLogin/${id}`)).svg : ''
  const page = `<!doctype html><meta charset="utf-8"><meta http-equiv="refresh" content="2"><title>管理后台</title>
<body style="margin:80px;font:18px sans-serif;text-align:center">${code}<p>${signIn.by?.name ?? ''} ${TEXTS[signIn.state]}</p>`
  return new Response(page, { headers: { 'content-type': 'text/html; charset=utf-8' } })
}

/** The user's answer on the phone, which a code takes once. */
const decide =
  (state: SignIn['state'], msg: string) =>
  ({ codeId }: { codeId: string }, { me }: Call) => {
    const signIn = signIns().get(codeId)
    if (signIn?.state !== 'scanned' || signIn.by?.id !== me.id) return refuse('二维码已失效，请重新扫描')
    signIn.state = state
    return ok(null, msg)
  }

export default area({
  '/user/account/scan': ({ id }: { id?: string }) =>
    id ? show(id) : new Response(null, { status: 302, headers: { location: `scan?id=${crypto.randomUUID()}` } }),
  '/user/userManage/safeInfo': ({ codeId }: { codeId: string }, { me }) => {
    const signIn = signIns().get(codeId)
    if (!signIn) return refuse('二维码不存在')
    if (signIn.state === 'over') return refuse('二维码已过期', 102)
    if (signIn.state === 'in') return refuse('二维码已使用', 104)
    if (signIn.by && signIn.by.id !== me.id) return refuse('已在其他设备扫码', 103)
    Object.assign(signIn, { state: 'scanned', by: { id: me.id, name: me.name } })
    return ok({ browser: 'Chrome 131 · Windows 11', ip: '192.168.1.20' })
  },
  '/user/userManage/safeLogin': decide('in', '登录成功'),
  '/user/userManage/safeCancel': decide('over', '已取消登录'),
})
