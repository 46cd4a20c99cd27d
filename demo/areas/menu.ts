/*
 * Answers with the menu and with the number of tasks the caller has finished. The menu is one
 * fixed list for everybody, apart from a console entry that depends on a right.
 */
import type { MenuEntry } from '../../src/api/user'
import { area, ok } from '../answer'
import { rightOf } from '../people'
import { isDone } from '../tasks/states'
import { tasks } from '../tasks/store'

/**
 * Without children the field stays undefined, so an entry with a submenu can be told from a plain
 * one.
 */
const entry = (name: string, title: string, icon: string, children?: MenuEntry[]): MenuEntry => ({
  name,
  title,
  icon,
  children,
})

/**
 * Answered in this order, so moving a line moves the entry in the answer.
 */
const MENUS = [
  entry('Work_Task', '任务', 'task'),
  entry('Work_Plan', '项目', 'project'),
  entry('Work_Target', '目标', 'target'),
  entry('Work_Note', '便签', 'note'),
  entry('Work_Board', '看板', 'board'),
  entry('Work_Report', '工作汇报', 'report'),
  entry('Work_EquipmentInspection', '设备巡检', 'inspect'),
  entry('Work_Transport', '运输', 'transport'),
  entry('Work_Score', '贡献', 'contribute', [
    entry('Work_Score_MyScore', '我的贡献', ''),
    entry('Work_Score_Base', '基础贡献', ''),
    entry('Work_Score_Apply', '贡献记录', ''),
    entry('Work_Score_Standard', '贡献标准', ''),
  ]),
  entry('Work_Achievement', '成就', 'trophy'),
  entry('Work_Honour', '奖章', 'medal'),
  entry('Work_EmployeeInterview', '员工面谈', 'interview'),
  entry('Work_Performance', '绩效考核', 'performance'),
  entry('Work_Salary', '工资条', 'salary'),
  entry('Work_Rank', '排行榜', 'podium'),
  entry('Work_Welfare', '福利商城', 'welfare'),
  entry('Work_Disk', '网盘', 'cloud'),
]
/**
 * Kept apart from MENUS and joined to it in a new array for each request, so the shared list does
 * not gain it for people without the right.
 */
const CONSOLE = entry('Work_Console', '控制台', 'setting')

export default area({
  '/user/userManage/menus': (_, { world, me }) =>
    ok(rightOf(world, me, 'Console_View_EnterAdmin') ? [...MENUS, CONSOLE] : MENUS),
  '/user/userManage/GetUserTaskScoreInfo': (_, { world, me }) => {
    // Counts the tasks that the caller carries out as executor; finished ones carried out by
    // others are left out.
    const completed = tasks(world).filter((task) => isDone(task) && task.executorId === me.id)
    return ok({ completeTaskNum: completed.length })
  },
})
