/*
 * Answers the app's general requests, above all those for codes by text message, with its
 * settings, legal texts and reports besides. A code is filed under phone and purpose. Once one
 * exists there, a further code for some purposes needs a pass: the app fetches a picture, sends
 * the places tapped, and gets a token that sendCode uses up. takeCode and wrongCode let other
 * areas check a code against the same store.
 */
import type { AppConfig, SmsCaptchaChallenge } from '../../src/api/comm'
import { area, ok, refuse } from '../answer'
import { keptByHost, type World } from '../world'

type Place = readonly [x: number, y: number]
const sms = keptByHost('sms', () => ({
  /** The code last sent, by phone and purpose. */
  codes: new Map<string, string>(),
  captchas: new Map<string, Place[]>(),
  passes: new Set<string>(),
}))

/** Whether this is the code that was sent; it then counts no more. */
export function takeCode(world: World, phone: string, type: string, code: string) {
  const key = `${phone}/${type}`
  // delete answers true for a key that was there, so a right code is checked and used up in one
  // expression. A wrong one stops at the comparison and leaves the code in place.
  return sms(world).codes.get(key) === code && sms(world).codes.delete(key)
}

/** The app shows no message when these codes are sent: whoever tries the demo learns the code from the refusal. */
export const wrongCode = (world: World, phone: string, type: string) => {
  const code = sms(world).codes.get(`${phone}/${type}`)
  return refuse(code ? `验证码错误，短信中的验证码是${code}` : '验证码错误或已失效')
}

const SIGNS = ['★', '♥', '☂', '♫', '✈', '☎']
const NAMES = ['星星', '爱心', '雨伞', '音符', '飞机', '电话']
/**
 * Six places for the six signs, column by column: [54, 42], [54, 118], [160, 42] and so on. They
 * are frozen because all captchas share them.
 */
const ANCHORS = [54, 160, 266].flatMap((x) => [42, 118].map((y): Place => Object.freeze([x, y] as const)))

/** Each picture differs from all others, if only in its colours. */
function drawCaptcha(): { picture: string; wanted: number[]; at: Place[] } {
  // order[i] is the sign drawn at ANCHORS[i]. With an order that begins 2, 0, the sign 0 stands at
  // [54, 118].
  const order = SIGNS.map((_, index) => index).sort(() => Math.random() - 0.5)
  const shade = Math.random() * 360
  const signs = order.map((sign, index) => {
    const [x, y] = ANCHORS[index]!
    // The y of SVG text is its baseline, so 14 more moves the sign down to sit around its anchor.
    return `<text x="${x}" y="${y + 14}" text-anchor="middle" font-size="40" fill="hsl(${shade + sign * 60} 60% 40%)">${SIGNS[sign]}</text>`
  })
  // Shuffles a copy, since sort works in place and order is still needed to find where each wanted
  // sign stands.
  const wanted = [...order].sort(() => Math.random() - 0.5).slice(0, 3)
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="320" height="160"><rect width="320" height="160" fill="#eaf3fd"/>${signs.join('')}</svg>`
  return {
    picture: `data:image/svg+xml;base64,${Buffer.from(svg).toString('base64')}`,
    wanted,
    at: wanted.map((sign) => ANCHORS[order.indexOf(sign)]!),
  }
}

export default area({
  '/comm/comm/AppConfig': () =>
    ok({
      appName: 'Quorvel',
      enableApp: true,
      enableQQShare: false,
      enableWechatShare: false,
      enableWeChatLogin: true,
      isMainSite: true,
      serviceProtocol: `/res/comm/comm/protocol?kind=service`,
      secretProtocol: `/res/comm/comm/protocol?kind=privacy`,
      oaDomain: 'https://oa.demo.localhost',
    } satisfies AppConfig),
  '/comm/comm/protocol': ({ kind }: { kind: string }) => {
    const title = kind === 'privacy' ? '隐私政策' : '服务协议'
    return new Response(`<!doctype html><meta charset="utf-8"><h1>${title}</h1><p>这是演示服务的${title}。</p>`, {
      headers: { 'content-type': 'text/html; charset=utf-8' },
    })
  },

  // The first code for a number needs no captcha, each later one does.
  '/comm/comm/checkSmsCaptchaRequired': ({ phone, type }: { phone: string; type: string }, { world }) =>
    ok({ needCaptcha: sms(world).codes.has(`${phone}/${type}`) }),
  '/comm/comm/createSmsCaptcha': (_, { world }) => {
    const { picture, wanted, at } = drawCaptcha()
    const captchaId = crypto.randomUUID()
    // Just the places are stored, in the order in which the instruction names the signs.
    sms(world).captchas.set(captchaId, at)
    const instruction = `请依次点击：${wanted.map((sign) => NAMES[sign]).join('、')}`
    return ok({ captchaId, instruction, imageBase64: picture, width: 320, height: 160 } satisfies SmsCaptchaChallenge)
  },
  '/comm/comm/verifySmsCaptcha': ({ captchaId, clicks }: { captchaId: string; clicks: string }, { world }) => {
    const at = sms(world).captchas.get(captchaId)
    // Removed before the taps are compared, so each picture allows one try, right or wrong.
    sms(world).captchas.delete(captchaId)
    const taps = clicks.split(';').map((tap) => tap.split(',').map(Number))
    // An unknown or used captcha leaves right undefined, which is refused like a miss.
    const right = at?.every(([x, y], index) => {
      // A missing tap counts as the corner 0, 0. The nearest anchor is about 68 away, so too few
      // taps fail.
      const [across = 0, down = 0] = taps[index] ?? []
      // Taps come as fractions of the picture: 0.5,0.25 becomes 160, 40, which is 2 away from the
      // anchor at 160, 42.
      return Math.hypot(across * 320 - x, down * 160 - y) < 30
    })
    if (!right) return refuse('点击位置不正确，请重试')
    const captchaPassToken = crypto.randomUUID()
    sms(world).passes.add(captchaPassToken)
    return ok({ captchaPassToken })
  },
  '/comm/comm/sendCode': ({ phone, type, captchaPassToken }: Record<string, string>, { world }) => {
    const { codes, passes } = sms(world)
    if (!/^1\d{10}$/.test(phone ?? '')) return refuse('手机号码格式不正确')
    const key = `${phone}/${type}`
    const guarded = ['0', '10', '11'].includes(type ?? '')
    // The pass is tested last, so that a request which needs none doesn't use one up. delete
    // answers false for an unknown token.
    if (guarded && codes.has(key) && !passes.delete(captchaPassToken ?? '')) return refuse('请先完成图形验证')
    // Runs from 1000 to 9999, so there are four digits and no leading zero.
    const code = String(Math.floor(1000 + Math.random() * 9000))
    // Overwrites the earlier code for this phone and purpose, which then no longer counts.
    codes.set(key, code)
    return ok(null, `验证码已发送：${code}`)
  },
  '/comm/comm/exception': (report: object) => {
    console.warn('exception report', report)
    return ok()
  },
  '/Comm/Statistics/AddBuryingPoint': () => ok(),
})
