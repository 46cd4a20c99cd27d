/*
 * Builds the user's menu from the entries that the service sends and from the rights beside them,
 * and maps each entry's name to the page it opens. Some entries are passed on as sent, some get
 * another title or icon, and others are made here when an entry, an application or a role calls
 * for them. The name is what ties an entry to PAGES, so a new entry needs its name in both places.
 */
import type { MenuEntry } from '@/api/user'
import type { PagePath } from '@/platform/pages/options'

/**
 * The children are gone from the type alone: an entry copied by given still carries them at run
 * time.
 */
type Entry = Omit<MenuEntry, 'children'>
export interface MenuGroup {
  title: string
  entries: Entry[]
}

const own = (name: string, title: string, glyph: string): Entry => ({ name, title, icon: `qvi qvi-${glyph}` })

/**
 * This is also the list of the children of Work_Score that are let through: one without a glyph
 * here is left out of the menu.
 */
const SCORE_GLYPHS: Record<string, string> = {
  Work_Score_MyScore: 'user',
  Work_Score_Base: 'contribute-base',
  Work_Score_Apply: 'history',
  Work_Score_Standard: 'check-item',
}

/** What decides on the menu beside the entries that the service sends. */
export interface MenuRights {
  has: (application: string) => boolean
  /** 1 manager, 2 driver, 3 both. */
  transportRole: number
  /**
   * Decides on 数据中台 by itself, whatever entries are sent.
   */
  seesScreens: boolean
  isManager: boolean
}

export function buildMenu(sent: MenuEntry[], { has, transportRole, seesScreens, isManager }: MenuRights): MenuGroup[] {
  // With several names, the first match in the order of the service wins, not the first of the
  // names.
  const find = (...names: string[]) => sent.find(({ name }) => names.includes(name))
  // Answers undefined for an entry that wasn't sent, which the filter at the end removes. The
  // changes come last and win, so Work_Console keeps its name, and with it its page, while its
  // title becomes 管理后台.
  const given = (name: string, changes: Partial<Entry> = {}) => {
    const entry = find(name)
    return entry && { ...entry, ...changes }
  }
  // Work_Score gets no entry of its own. It brings in its known children and is the condition for
  // 成长路线 and 贡献统计.
  const score = find('Work_Score')
  // Any of the three spellings will do. The entry keeps the one that was sent, which is why PAGES
  // lists them all.
  const interview = find('Work_EmployeeInterview', 'WorkEmployeeInterview', 'EmployeeInterview')

  // The order here is the order in the menu. A condition that fails leaves false or undefined in
  // its place. Role 3 gets both transport entries, but 运输管理 also needs Work_Transport to be sent,
  // while 货运 depends on the role alone.
  const groups: Record<string, (Entry | false | undefined)[]> = {
    任务: [
      given('Work_Task'),
      has('App_Reward') && own('reward', '悬赏', 'points'),
      find('Work_Task') && own('autoTask', '自动化任务', 'automation'),
      find('Work_Task') && own('historyTask', '历史任务', 'task-history'),
      given('Work_Plan'),
      given('Work_Target'),
      given('Work_Note'),
      given('Work_Board'),
      given('Work_Report'),
      given('Work_EquipmentInspection'),
      [1, 3].includes(transportRole) && given('Work_Transport', { title: '运输管理' }),
      [2, 3].includes(transportRole) && own('transportDriver', '货运', 'transport'),
      has('App_AssuranceTask') && own('assuranceTask', '保障任务', 'security'),
    ],
    激励: [
      ...(score?.children ?? []).map(({ name, title }) => {
        const glyph = SCORE_GLYPHS[name]
        return glyph ? own(name, title, glyph) : undefined
      }),
      given('Work_Achievement'),
      given('Work_Honour'),
      score && own('appellaction', '成长路线', 'level'),
      interview && own(interview.name, interview.title, 'interview'),
      given('Work_Performance'),
      given('Work_Salary', { icon: 'qvi qvi-salary' }),
      given('Work_Rank'),
      given('Work_Welfare'),
    ],
    统计: [
      find('Work_Task') && own('taskstatistics', '任务统计', 'task-statistics'),
      find('Work_Report') && own('reportstatistics', '汇报统计', 'report-statistics'),
      score && own('scorestatistics', '贡献统计', 'statistics'),
      seesScreens && own('DataCenter', '数据中台', 'data-center'),
    ],
    其他: [
      own('holiday', '请假调休', 'leave'),
      find('Work_Console') && own('teamManage', '团队管理', 'team'),
      given('Work_Disk'),
      isManager && own('authorization', '身份授权', 'verified'),
      given('Work_Console', { title: '管理后台' }),
      has('App_ChatAI') && own('chatAIPolicy', 'AI 助手偏好', 'chat'),
    ],
  }
  // The gaps go first, then the groups left without entries. 其他 remains even when nothing is sent,
  // as 请假调休 has no condition.
  return Object.entries(groups)
    .map(([title, entries]) => ({ title, entries: entries.filter((entry) => !!entry) }))
    .filter(({ entries }) => entries.length)
}

/** The page behind each entry. */
export const PAGES: Record<string, PagePath> = {
  Work_Task: '/pages/task/index',
  reward: '/pagesTask/reward/reward',
  autoTask: '/pagesTask/timing/index',
  historyTask: '/pagesTask/history/index',
  Work_Plan: '/pagesProject/index',
  Work_Target: '/pagesTarget/index',
  Work_Note: '/pagesNote/index',
  Work_Board: '/pagesTeam/board/board',
  Work_Report: '/pagesReport/report',
  Work_EquipmentInspection: '/pagesEquipmentInspection/index',
  Work_Transport: '/pagesTransport/manage',
  transportDriver: '/pagesTransport/driver',
  assuranceTask: '/pagesA/assuranceTask/index',

  Work_Score_MyScore: '/pagesScore/index',
  Work_Score_Base: '/pagesScore/base',
  Work_Score_Apply: '/pagesScore/apply/index',
  Work_Score_Standard: '/pagesScore/standard/index',
  Work_Achievement: '/pagesAchievement/index',
  Work_Honour: '/pagesMedal/index',
  appellaction: '/pagesScore/appellaction',
  Work_EmployeeInterview: '/pagesEmployeeInterview/index',
  WorkEmployeeInterview: '/pagesEmployeeInterview/index',
  EmployeeInterview: '/pagesEmployeeInterview/index',
  Work_Performance: '/pagesPerformance/index',
  Work_Salary: '/pagesSalary/manage/index',
  Work_Rank: '/pagesRank/rank',
  Work_Welfare: '/pagesWelfare/index',

  taskstatistics: '/pagesStatistics/task',
  reportstatistics: '/pagesStatistics/report',
  scorestatistics: '/pagesStatistics/score',
  DataCenter: '/pagesA/dataCenter/index',

  holiday: '/pagesTeam/holiday/index',
  teamManage: '/pagesA/team/index/index',
  Work_Disk: '/pagesDisk/index',
  authorization: '/pagesA/secretary/identityAuth/index',
  Work_Console: '/pagesTeam/console/index',
  chatAIPolicy: '/pages/user/chatAIPolicy',
}
