// Whom the orders of companies are for.
const COMPANIES: [name: string, person: string, address: string, usage: string][] = [
  ['百味餐厅', '孙福来', '杭州市上城区解放路 118 号', '后厨'],
  ['云栖大酒店', '许静怡', '杭州市西湖区云栖路 6 号', '三楼宴会厅厨房'],
  ['育英实验学校', '蒋志刚', '杭州市拱墅区育英路 25 号', '学生食堂'],
  ['老城火锅（东风店）', '唐小军', '杭州市上城区东风路 77 号', '操作间'],
  ['江南食品加工厂', '韩雪梅', '杭州市萧山区工业大道 301 号', '二号车间'],
  ['康宁医院', '邵伟民', '杭州市滨江区康宁街 12 号', '营养食堂'],
  ['晨光烘焙工坊', '陆佳宁', '杭州市拱墅区信义坊 9 号', '烘焙间'],
  ['翠湖会议中心', '曹建国', '杭州市余杭区翠湖路 1 号', '中央厨房'],
  ['小满面馆', '范丽娟', '杭州市上城区中河路 203 号', '厨房'],
]

/**
 * Leaves the name out, because the two lists below store it under different keys. The phone number
 * follows from the position: 0 ends in 31208, 1 in 33225.
 */
const customer = ([, responsiblePerson, detailedAddress]: (typeof COMPANIES)[number], at: number) => ({
  responsiblePerson,
  detailedAddress,
  contactPhoneNumber: `138570${String(31208 + 2017 * at).padStart(5, '0')}`,
})
/** Each kind of order keeps something else of them. */
export const companies = (more: (usage: string) => object = () => ({})) =>
  COMPANIES.map((one, at) => ({
    ...customer(one, at),
    companyName: one[0],
    accountNumber: `3302${String(50117 + 83 * at)}`,
    ...more(one[3]),
  }))
/**
 * Calibration orders name the customer in `certificationCompanyName` and have no account number,
 * unlike those from `companies`. `summary` falls back to this name when there is no `companyName`.
 */
export const certified = () =>
  COMPANIES.map((one, at) => ({
    ...customer(one, at),
    certificationCompanyName: one[0],
    userCategory: '1',
    industryCategory: '餐饮服务',
  }))
