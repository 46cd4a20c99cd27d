// The companies that every browser's demo begins with. A world's own people and departments change: ask it, not this.
export interface Company {
  id: string
  name: string
  shortName: string
  /** The number by which people know it. */
  eId: string
}

/** The first one is the company itself, above all others. */
export interface Department {
  id: number
  name: string
  /** 0 above the first. */
  parentId: number
  managerId: string
}

/** Who signs in. One account may work in several companies. */
export interface Account {
  id: string
  phone: string
  password: string
  /** Where it has worked last: its next sign-in begins there. */
  companyId: string
}

/** An account in one of its companies, under the same id. */
export interface Person {
  id: string
  account: Account
  name: string
  headImg?: string
  description: string
  email: string
  position: string
  departmentIds: number[]
  roleIds: string[]
  isExternal: boolean
  /** 0 waits to be let in, 1 at work, 2 frozen, -1 departed. */
  status: -1 | 0 | 1 | 2
  /** When somebody who isn't at work left, or was frozen. */
  leftAt?: number
  education: string
  /** YYYY-MM-DD */
  joinedDate: string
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
const EXTERNAL = '任我行'
/** Who also works elsewhere. */
const SECOND: Record<string, string> = { 周启明: '财务部', 谢雨欣: '市场部' }
const ADMINISTRATORS = ['陈志远', '王建国', '潘悦']

const id = (kind: number, number: number) =>
  `${String(kind).padStart(8, '0')}-0000-4000-8000-${String(number).padStart(12, '0')}`

export const company: Company = { id: id(1, 1), name: '沃辰智能科技有限公司', shortName: '沃辰智能', eId: '100001' }
/** The management has founded it as well. */
export const association: Company = {
  id: id(1, 2),
  name: '沃辰公益志愿者协会',
  shortName: '沃辰公益',
  eId: '100002',
}

const staff = [
  ...DEPARTMENTS.flatMap(([department, , names]) => names.split(' ').map((name) => ({ name, department }))),
  { name: AI_EMPLOYEE, department: '客户服务部' },
]
/** For samples, which name people and departments. No name stands for the company itself. */
export const departmentIdOf = (name: string) => DEPARTMENTS.findIndex(([one]) => one === name) + 2
export const idOf = (name: string) => {
  const at = staff.findIndex((one) => one.name === name)
  return at < 0 ? '' : id(3, at + 1)
}

export const departments: Department[] = [
  { id: 1, name: company.name, parentId: 0, managerId: idOf('陈志远') },
  ...DEPARTMENTS.map(([name, parent, names]) => ({
    id: departmentIdOf(name),
    name,
    parentId: departmentIdOf(parent),
    managerId: idOf(names.split(' ')[0]!),
  })),
]

export const newPerson = (account: Account, name: string): Person => ({
  id: account.id,
  account,
  name,
  description: '',
  email: '',
  position: '',
  departmentIds: [],
  roleIds: ['role-member'],
  isExternal: false,
  status: 1,
  education: '',
  joinedDate: '',
})

/** Who asks before signing in, and who decides where nobody does. */
export const nobody = newPerson({ id: '', phone: '', password: '', companyId: '' }, '')

const EDUCATIONS = ['本科', '大专', '硕士', '本科', '博士', '高中']
export const people: Person[] = staff.map(({ name, department }, index) => {
  const account = {
    id: id(3, index + 1),
    phone: `138${String(index + 1).padStart(8, '0')}`,
    password: '123456',
    companyId: company.id,
  }
  const leads = departments.some(({ managerId }) => managerId === account.id)
  const role = leads ? `${department}负责人` : `${department.replace(/[部组]$/, '')}专员`
  return {
    ...newPerson(account, name),
    email: `user${index + 1}@demo.localhost`,
    position: name === AI_EMPLOYEE ? 'AI 员工' : role,
    departmentIds: [department, SECOND[name]].flatMap((one) => (one ? departmentIdOf(one) : [])),
    roleIds: [
      name === EXTERNAL ? 'role-external' : 'role-member',
      ...(ADMINISTRATORS.includes(name) ? ['role-admin'] : []),
    ],
    isExternal: name === EXTERNAL,
    education: EDUCATIONS[index % EDUCATIONS.length]!,
    joinedDate: `20${15 + (index % 10)}-${String(1 + (index % 12)).padStart(2, '0')}-15`,
  }
})

export const aiEmployeeIds = [idOf(AI_EMPLOYEE)]
