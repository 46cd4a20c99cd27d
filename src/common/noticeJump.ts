import { setRead } from '@/api/message'
import type { PagePath } from '@/platform/pages/options'
import { openPage } from '@/platform/pages/stack'

/** The fields of a notification that tell what it is about. */
export interface Notice {
  type?: string
  /** The subject's id. In a salary notice, it follows what has happened and a colon, such as "Paid:12". */
  businessId?: string
  /** What happened to the subject. */
  operator?: number | string
  /** The id of the message in the user's list of messages. */
  noticeId?: string
}

const SAFE_ORDER = '/pagesPlugin/vornelDigital'

/** For each type, or type and `operator`: the page, and the name of the id in its query. */
const PAGES: Record<string, [path: PagePath, key?: string]> = {
  task: ['/pagesTask/detail/detail', 'id'],
  autoTask: ['/pagesTask/detail/autoDetail', 'id'],
  workReport: ['/pagesReport/detail/detail', 'id'],
  'workReport 7': ['/pagesReport/kaohe/kaohe', 'id'],
  scoreApply: ['/pagesScore/apply/detail', 'id'],
  basicIdentity: ['/pagesScore/basicIdentity/apply/detail', 'applyId'],
  honourMsgNotice: ['/pagesMedal/noticeDetail', 'id'],
  achievementMsgNotice: ['/pagesAchievement/noticeDetail', 'id'],
  msgNotice: ['/pagesTeam/notice/textDetail', 'id'],
  openPlatform: ['/pagesTeam/notice/textDetail', 'id'],
  'salary Paid': ['/pagesSalary/detail/index', 'id'],
  'salary AppealHandled': ['/pagesSalary/appeal/detail'],
  plan: ['/pagesProject/detail', 'projectId'],
  planTask: ['/pagesProject/taskDetail', 'taskId'],
  target: ['/pagesTarget/detail', 'targetId'],
  welfareNotice: ['/pagesWelfare/apply/detail', 'applyId'],
  nonWorking: ['/pagesTeam/holiday/detail', 'id'],
  equipmentInspectionPlanNotice: ['/pagesEquipmentInspection/planDetail', 'planId'],
  equipmentInspectionTaskNotice: ['/pagesEquipmentInspection/taskDetail', 'taskId'],
  transportNotice: ['/pagesTransport/CarOrder/detail', 'id'],
  'VornelDigitalSafeOrderNotice 1': [`${SAFE_ORDER}/alarmSystemInstallation/detail`, 'orderId'],
  'VornelDigitalSafeOrderNotice 2': [`${SAFE_ORDER}/detectorCalibration/detail`, 'orderId'],
  'VornelDigitalSafeOrderNotice 3': [`${SAFE_ORDER}/flameoutProtectionInstallation/detail`, 'orderId'],
  'VornelDigitalSafeOrderNotice 5': [`${SAFE_ORDER}/gasCombustionApplianceInstallation/detail`, 'orderId'],
  'VornelDigitalSafeOrderNotice 6': [`${SAFE_ORDER}/safeOrder/detail`, 'orderId'],
  'VornelDigitalSafeOrderNotice 9': [`${SAFE_ORDER}/exProofAxialFanInstallation/detail`, 'orderId'],
}

const pageFor = (key: string) => (Object.hasOwn(PAGES, key) ? PAGES[key] : undefined)

/** Opens what a notification is about and marks its message as read. A type without a page opens nothing. */
export function noticeJump({ type = '', businessId = '', operator, noticeId }: Notice) {
  if (noticeId) setTimeout(() => setRead({ id: noticeId }).catch((error) => console.debug('noticeJump', error)), 500)
  const [, happened, id] = (type === 'salary' && /^(.*?):(.*)$/.exec(businessId)) || ['', operator, businessId]
  const [path, key] = pageFor(`${type} ${happened}`) ?? pageFor(type) ?? []
  if (!path) return
  if (!key) openPage(path)
  else if (id) openPage(path, { [key]: id })
}
