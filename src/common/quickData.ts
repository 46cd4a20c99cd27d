/*
 * Completes the tiles that the service sends for the workbench. A tile's `value` is looked up in
 * `TILES`, which holds the page and, where the app has its own opinion, the icon and the kind of
 * page. What the table leaves open is taken from the tile itself. The result is written into the
 * given tile, which is also returned, so the caller's object changes.
 */
import type { QuickTile } from '@/api/workbench'
import { menuIconClass } from '@/common/iconClass'
import type { PagePath } from '@/platform/pages/options'

/**
 * The icon is the bare name of a glyph, so 'cloud' becomes 'qvi qvi-cloud'. To set `tabbar`
 * without an icon, put `undefined` in the middle, as for `ZXGZ`. A `tabbar` of `false` differs
 * from none: it overrules the service, whereas a missing one accepts what the service says.
 */
type Tile = [url: PagePath | `${PagePath}?${string}`, icon?: string, tabbar?: boolean]

/**
 * These three are shared because each page is known under several values. A change here reaches
 * all of them.
 */
const employeeInterview: Tile = ['/pagesEmployeeInterview/index', 'interview']
const performance: Tile = ['/pagesPerformance/index', 'performance']
const salary: Tile = ['/pagesSalary/manage/index', 'salary']

// A tile without an icon here shows the one that the service names.
export const TILES: Record<string, Tile> = {
  DQR: ['/pagesTeam/work/work?tab=0'],
  DSH: ['/pagesTeam/work/work?tab=0'],
  ZXGZ: ['/pages/task/index?class=2', undefined, true],
  CSGW: ['/pagesTeam/work/work?tab=0', 'edit'],
  ChatAI: ['/pagesA/chatAI/group', 'ai-chat'],
  GXSQ: ['/pagesScore/standard/index?mode=selectStandard&redirectTo=apply', 'plus-circle', false],
  BQ: ['/pagesNote/index', 'note', false],
  KB: ['/pagesTeam/board/board', 'board'],
  HB: ['/pagesReport/report', 'report'],
  WDGX: ['/pagesScore/index', 'contribute'],
  JCGX: ['/pagesScore/base', 'contribute-base'],
  GXBZ: ['/pagesScore/standard/index', 'check-item'],
  RYQ: ['/pagesMedal/index', 'medal'],
  XSRW: ['/pagesTask/reward/reward', 'points'],
  QJTX: ['/pagesTeam/holiday/index', 'leave'],
  PHB: ['/pagesRank/rank', 'podium'],
  RW: ['/pages/task/index?tab=3', 'task-history', true],
  RWTJ: ['/pagesStatistics/task', 'task-statistics'],
  HBTJ: ['/pagesStatistics/report', 'report-statistics'],
  GXTJ: ['/pagesStatistics/score', 'statistics'],
  Disk: ['/pagesDisk/index', 'cloud'],
  Welfare: ['/pagesWelfare/index', 'welfare'],
  Project: ['/pagesProject/index', 'project'],
  Target: ['/pagesTarget/index', 'target'],
  EmployeeInterview: employeeInterview,
  WorkEmployeeInterview: employeeInterview,
  Work_EmployeeInterview: employeeInterview,
  Performance: performance,
  WorkPerformance: performance,
  Work_Performance: performance,
  Salary: salary,
  WorkSalary: salary,
  Work_Salary: salary,
  XJRW: ['/pagesTask/add/add', 'task'],
  XJHB: ['/pagesReport/send/send', 'report'],
  WJGL: ['/pagesA/file/index', 'file'],
  WFSD: ['/pages/task/index?tab=3', 'send', true],
  WZXD: ['/pages/task/index?tab=3', 'task-execute', true],
  LSRW: ['/pages/task/index?tab=3', 'task-history', true],
  DSRW: ['/pages/task/index?tab=3', 'timer', true],
  XJXM: ['/pagesProject/create', 'project-plan'],
  XJMB: ['/pagesTarget/create', 'target'],
  EquipmentInspection: ['/pagesEquipmentInspection/index', 'inspect'],
  EquipmentInspectionWork: ['/pagesEquipmentInspection/index'],
  TransportManage: ['/pagesTransport/manage', 'transport'],
  TransportDriver: ['/pagesTransport/driver', 'customer-pending'],
  SafetyDeviceInstallation: ['/pagesPlugin/vornelDigital/safeOrder/index', 'security'],
  AlarmSystemInstallation: ['/pagesPlugin/vornelDigital/alarmSystemInstallation/index', 'fire-alarm'],
  FlameoutProtectionInstallation: [
    '/pagesPlugin/vornelDigital/flameoutProtectionInstallation/index',
    'social-security',
  ],
  DetectorCalibration: ['/pagesPlugin/vornelDigital/detectorCalibration/index', 'heat-detector'],
  ResidentialMeterReplacement: ['/pagesPlugin/vornelDigital/residentialMeterReplacement', 'meter'],
  GasCombustionApplianceInstallation: [
    '/pagesPlugin/vornelDigital/gasCombustionApplianceInstallation/index',
    'maintenance',
  ],
  InsuranceSale: ['/pagesPlugin/vornelDigital/insuranceSale', 'stamp'],
  ExProofAxialFanInstallation: ['/pagesPlugin/vornelDigital/exProofAxialFanInstallation/index', 'work-dynamic'],
  VornelDigital_Backpack: ['/pagesPlugin/vornelDigital/myBackPack', 'bag'],
  DataCenter: ['/pagesA/dataCenter/index', 'data-center'],
  AssuranceTask: ['/pagesA/assuranceTask/index', 'task-manage'],
}

/**
 * Used in turn: position 5 gives 5 % 4 = 1, the second colour, and position 4 begins again with
 * the first.
 */
const COLOURS = ['#4892e1', '#2eb381', '#ff7043', '#a78bfa']

/** Gives a tile its page, its icon and, by its place in the list, its colour. */
export function handleQuickData(tile: QuickTile, position: number) {
  // Defaults replace only `undefined`, so a `false` from the table stands. For a value that isn't
  // in the table, the empty array leaves `url` undefined and keeps the service's icon.
  const [url, icon = tile.icon, tabbar = tile.tabbar] = TILES[tile.value] ?? []
  // Without a page in the table, the tile keeps the `url`, `tabbar` and `color` it came with, if
  // any.
  if (url) {
    tile.url = url
    tile.tabbar = tabbar
    tile.color = COLOURS[position % COLOURS.length]
  }
  // This runs for unlisted tiles too. An icon name that yields no class gets the general glyph, so
  // that no tile is left without a picture.
  tile.icon = menuIconClass(icon) || 'qvi qvi-app-manage'
  return tile
}
