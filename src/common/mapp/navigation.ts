/*
 * Keeps the page paths in one place, so that callers pass only an id or an address. The functions
 * hand a path and its parameters to openPage, which adds a page, or in one case to replacePage.
 * Sign-in has its own way and is only passed on.
 */
import { openPage, replacePage } from '@/platform/pages/stack'

export { navigateLogin } from '@/service/signIn'

export const navigateView = (url: string) => openPage('/pagesA/webView', { url })
/**
 * Any `kind` other than 0 gets the title of the privacy policy.
 */
export const toProtocol = (kind: number, url: string) =>
  openPage('/pagesA/webView', { url, title: kind === 0 ? '服务协议' : '隐私政策' })
/**
 * Without a `type`, the parameter is handed over as undefined.
 */
export const toTaskDetail = (id: string, type?: string | number) => openPage('/pagesTask/detail/detail', { id, type })
export const toAutoTaskDetail = (id: string) => openPage('/pagesTask/detail/autoDetail', { id })
export const toReportDetail = (id: string) => openPage('/pagesReport/detail/detail', { id })
export const toReportKaohe = (id: string) => openPage('/pagesReport/kaohe/kaohe', { id })
/** Opens the form for a new report, or for the report `id`. With mode 1, the form replaces the present page. */
export const toReportSend = (id?: string, mode?: number) =>
  (mode === 1 ? replacePage : openPage)('/pagesReport/send/send', { id: id || undefined })
export const toScoreApplyDetail = (id: string) => openPage('/pagesScore/apply/detail', { id })
export const toHonorDetail = (id: string) => openPage('/pagesMedal/noticeDetail', { id })
export const toMsgDetail = (id: string) => openPage('/pagesTeam/notice/textDetail', { id })
