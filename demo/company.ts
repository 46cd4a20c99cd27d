// The demo company: 12 departments, 60 people, one of them an AI employee.
export interface Department {
  id: string
  name: string
  parentId: string
}

export interface Person {
  id: string
  name: string
  phone: string
  password: string
  depId: string
  position: string
  isManager: boolean
  /** 100 a member, 106 without a team, 107 waiting to be let in. */
  standing: 100 | 106 | 107
  email: string
  description: string
  headImg?: string
  /** The team that the person works in now, the company by default. */
  teamId?: string
  /** Those that the person has founded or joined since. */
  teams?: Team[]
}

export interface Team {
  id: string
  name: string
  shortName: string
  /** The number by which people know it. */
  eId: string
}

const DEPARTMENTS: [name: string, parent: string, staff: string][] = [
  ['总经办', '', '陈志远 林晓雯 周启明'],
  ['研发中心', '', '王建国 赵敏'],
  ['前端组', '研发中心', '李思涵 张伟 刘洋 黄子轩 吴佳怡 徐浩然'],
  ['后端组', '研发中心', '孙立军 马超群 朱婷婷 胡文博 郭子豪 何雨桐'],
  ['测试组', '研发中心', '高翔 罗丹 郑凯 梁静'],
  ['产品设计部', '', '谢雨欣 宋佳 唐诗韵 韩梅 冯程'],
  ['市场部', '', '董明哲 萧然 程诺 曹颖 袁野'],
  ['销售部', '', '邓超 许晴 傅国强 沈悦 曾志伟 彭湃 吕梁 苏晴'],
  ['客户服务部', '', '卢俊 蒋欣妍 蔡明 贾静 丁一 魏来'],
  ['财务部', '', '薛宝珍 叶青 阎肃清 余欢水'],
  ['人力行政部', '', '潘悦 杜鹃 戴维 夏天 钟灵毓'],
  ['仓储物流部', '', '汪洋 田野 任我行 姜大卫 范思哲'],
]
const AI_EMPLOYEE = '小沃'

const id = (kind: number, number: number) =>
  `${String(kind).padStart(8, '0')}-0000-4000-8000-${String(number).padStart(12, '0')}`

export const company: Team = { id: id(1, 1), name: '沃辰智能科技有限公司', shortName: '沃辰智能', eId: '100001' }
export const teams = [company, { id: id(1, 2), name: '沃辰公益志愿者协会', shortName: '沃辰公益', eId: '100002' }]

export const departments: Department[] = DEPARTMENTS.map(([name, parent], index) => {
  const parentAt = DEPARTMENTS.findIndex(([one]) => one === parent)
  return { id: id(2, index + 1), name, parentId: parentAt < 0 ? '' : id(2, parentAt + 1) }
})

export const people: Person[] = DEPARTMENTS.flatMap(([department, , staff], at) =>
  staff.split(' ').map((name, index) => ({ name, department, at, leads: index === 0 })),
)
  .concat({ name: AI_EMPLOYEE, department: '客户服务部', at: 8, leads: false })
  .map(({ name, department, at, leads }, index) => ({
    id: id(3, index + 1),
    name,
    phone: `138${String(index + 1).padStart(8, '0')}`,
    password: '123456',
    depId: id(2, at + 1),
    position:
      name === AI_EMPLOYEE ? 'AI 员工' : leads ? `${department}负责人` : `${department.replace(/[部组]$/, '')}专员`,
    isManager: leads,
    standing: 100,
    email: `user${index + 1}@demo.localhost`,
    description: '',
  }))

export const aiEmployeeIds = people.filter((one) => one.name === AI_EMPLOYEE).map((one) => one.id)

export const nobody: Person = {
  id: '',
  name: '',
  phone: '',
  password: '',
  depId: '',
  position: '',
  isManager: false,
  standing: 106,
  email: '',
  description: '',
}
export const newPerson = (phone: string, number: number): Person => ({
  ...nobody,
  id: id(4, number),
  phone,
  name: `用户${phone.slice(-4)}`,
})

/** The person's own picture, or one drawn by the service. */
export const portrait = ({ id, headImg }: { id: string; headImg?: string }) => headImg ?? `/api/comm/res/show?id=${id}`
