/*
 * Turns the text of a scanned code into a page to open or a toast that says why not. The parser
 * tries the assurance prefix first, then the sign-in code, then the table of links; the first
 * match decides. Sign-in codes and standards are checked with the service before their page opens,
 * while inspection plans and payments open theirs directly.
 */
import { checkStandardItemQrCode, checkStandardQrCode } from '@/api/standard'
import { getSafeInfo } from '@/api/workbench'
import { routeAssuranceTaskQrCode } from '@/common/assuranceQrCode'
import { cover, toast } from '@/platform/dialogs'
import { openPage } from '@/platform/pages/stack'
import { scanCode } from '@/platform/scanner'
import { answerOf, type Envelope } from '@/service/request'

/**
 * An empty text is told to the user; null or undefined ends without a word.
 */
export async function tapScan() {
  const text = await scanCode()
  if (text) parsingQrCode(text)
  else if (text === '') toast('请扫描正确的二维码')
}

async function handleAssuranceTaskQrCode(text: string) {
  const { success, response, errorType } = await cover(routeAssuranceTaskQrCode(text), '解析中...')
  if (success) return
  toast(errorType === 'unsupported' ? '当前二维码暂不支持处理' : response?.msg || '保障任务二维码解析失败')
}

const REFUSALS: Record<number, string> = {
  101: '未找到指定的二维码信息，请重新获取二维码！',
  102: '二维码已过期，请重新获取二维码！',
  103: '您已在其他设备扫码！',
  104: '二维码已使用，请重新获取二维码！！',
}

/** A sign-in to the web console, which the user confirms on the phone. */
async function getQrInform(codeId: string) {
  const { statusCode, data } = await answerOf(getSafeInfo({ codeId }))
  if (REFUSALS[statusCode]) toast(REFUSALS[statusCode])
  if (statusCode !== 100) return
  openPage('/pagesTeam/common/scanLogin', { cid: codeId }, data)
}

/**
 * The check is already under way when it comes in here. The page opens with the id under the name
 * the caller chose, so that it can tell a code's id from a standard's.
 */
async function applyFor(checked: Promise<Envelope>, standard: { id: string } | { qrCodeId: string }) {
  const { statusCode, msg } = await answerOf(checked)
  if (statusCode === 100) openPage('/pagesScore/apply/apply', standard)
  else toast(msg)
}

/**
 * Cuts the first four characters unread, so the query has to begin with "?id=": "?id=s1" gives
 * "s1".
 */
const idIn = (query: string) => query.slice('?id='.length)

/** The service's links on printed codes, and what each does with the query behind it. */
const LINKS: Record<string, (query: string) => unknown> = {
  '/qrcode/standard/link'(query) {
    const qrCodeId = idIn(query)
    applyFor(checkStandardQrCode({ id: qrCodeId }, '加载中...'), { qrCodeId })
  },
  '/standardItem/qrcode/link'(query) {
    const id = idIn(query)
    applyFor(checkStandardItemQrCode({ id }, '加载中...'), { id })
  },
  '/qrcode/equipmentInspection/plan'(query) {
    openPage('/pagesEquipmentInspection/operate/submit', { scanId: idIn(query) })
  },
  '/qrcode/vr/pay'(query) {
    // Takes the value of the first parameter, whatever its name, up to the next "&":
    // "?traceNo=T1&from=office" gives "T1". Without a value no page opens.
    const traceNo = /\?[^=]*=([^&]+)/.exec(query)?.[1]
    if (traceNo) openPage('/pages/vornel/easypaywx', { traceNo })
  },
}

/** Does what a scanned code stands for. */
export function parsingQrCode(text: string) {
  if (text.startsWith('assuranceTask|object|')) return handleAssuranceTaskQrCode(text)
  if (text.includes('quor://safeLogin')) return getQrInform(text.slice(text.lastIndexOf('/') + 1))
  for (const [link, open] of Object.entries(LINKS)) {
    const at = text.indexOf(link)
    if (at > 0) return open(text.slice(at + link.length))
  }
  toast('请扫描正确的二维码！')
}
