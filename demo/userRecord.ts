import type { TitleLevel, UserRecord } from '../src/api/user'
import { company, departments, type Person, portrait, teams } from './company'

const APPLICATIONS = [
  'App_Task',
  'App_WorkingHours',
  'App_Reward',
  'App_Report',
  'App_Score',
  'App_ChatAI',
  'App_Note',
  'App_Disk',
  'App_Project',
  'App_Target',
  'App_Medal',
  'App_Honor',
  'App_Achievement',
  'App_Rank',
  'App_Welfare',
  'App_Salary',
  'App_Performance',
  'App_Holiday',
  'App_EmployeeInterview',
  'App_EquipmentInspection',
  'App_Transport',
  'App_DataCenter',
  'App_AssuranceTask',
]
const PERMISSIONS = [
  'Screen_View',
  'Message_Publish',
  'Statistics_View',
  'TaskBoard_View',
  'Disk_Personal',
  'Disk_EnterView',
  'Work_Disk',
]

const NEXT_TITLE: TitleLevel = {
  id: 'title-4',
  level: 4,
  name: '中流砥柱',
  minValue: 1500,
  requireAchievementList: [{ id: 'achievement-1', name: '全勤标兵', complete: 1, level: 1 }],
  requireMedalList: [{ id: 'medal-1', name: '协作之星', complete: 0, count: 3 }],
  requireBaseIdentifyList: [{ id: 'identity-1', name: '中级专员', complete: 0, typeName: '岗位认证' }],
  rightsScore: 100,
  rightsGoldCoin: 200,
  rightsWelfareList: [{ name: '带薪休假一天' }],
}

/** What the service tells a user about him- or herself. */
export function userRecord(person: Person): UserRecord {
  const department = departments.find((one) => one.id === person.depId)
  const member = person.standing === 100
  const team = [...teams, ...(person.teams ?? [])].find(({ id }) => id === person.teamId) ?? company
  const permissions = person.isManager ? [...PERMISSIONS, 'Console_View_EnterAdmin'] : PERMISSIONS
  return {
    userId: person.id,
    enterpriseId: member ? team.id : '00000000-0000-0000-0000-000000000000',
    enterprise: member ? team.name : '',
    shortName: member ? team.shortName : '',
    status: member ? 1 : 0,
    trueName: person.name,
    headImg: portrait(person),
    phone: person.phone,
    email: person.email,
    description: person.description,
    depList: department ? [{ id: department.id, name: department.name }] : [],
    appList: member ? APPLICATIONS : [],
    dataPermission: permissions.map((name) => ({ name, value: person.isManager ? 2 : 1 })),
    isManager: person.isManager,
    isSetPassword: person.password !== '',
    showPreSalesService: false,
    designName: '进取之星',
    designLevel: 3,
    positionName: person.position,
    score: 1286,
    likeCount: 42,
    workStatusStr: member ? '在岗' : '',
    honourCount: 12,
    weekScore: 36,
    nowLevelScore: 1000,
    nextScore: 1500,
    nextTitle: NEXT_TITLE,
  }
}
