import { showModal } from '@/platform/dialogs'
import type { Ticks } from './ticks'

/** How the plan that ends a report is called, by the kind of report, and what is said where it is missing. */
export const PLANS: Record<number, { title: string; warning: string; question: string }> = {
  1: { title: '明日计划', warning: '请勾选您的明日计划!', question: '您确定不勾选明日计划吗?' },
  2: { title: '下周计划', warning: '请勾选您的下周工作计划!', question: '您确定不勾选下周工作计划吗?' },
  3: { title: '下月计划', warning: '请勾选您的下月工作计划!', question: '您确定不勾选下月工作计划吗?' },
}

export const warn = (content: string) => showModal({ title: '警告', content, showCancel: false })

/** Whether the report may go out with this plan. Without one the user decides, unless one is demanded. */
export async function isPlanned(reportType: number, plan: Ticks, isMust?: boolean) {
  const wording = PLANS[reportType]
  if (plan.ids.length || !wording) return true
  // Where there is nothing to tick, the service decides.
  if (!isMust || !plan.list?.length) return showModal({ title: '提示', content: wording.question })
  await warn(wording.warning)
  return false
}
