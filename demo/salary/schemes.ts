// The rules by which people are paid, and whom each covers.
import type { SalaryItem } from '../../src/api/salary'
import { aiEmployeeIds, departmentIdOf, idOf } from '../company'
import { atWork, departmentOf, personOf, staffOf } from '../people'
import { lately } from '../time'
import { records, type World } from '../world'

export interface StoredScheme {
  id: string
  name: string
  /** 1 everybody, 2 departments, 3 members. */
  scopeType: number
  /**
   * Ids of departments or of members, depending on `scopeType`; empty for everybody.
   */
  scopeIds: string[]
  isDefault: boolean
  /** 1 enabled, 2 disabled. */
  status: number
  /**
   * Batches note this number when they are filled, which tells by which state of the scheme they
   * were made.
   */
  version: number
  remark: string
  items: SalaryItem[]
  createdAt: number
}

type Sample = [code: string, name: string, group: 1 | 2 | 3, how: number | string | null, more?: Partial<SalaryItem>]
/** `how`: an amount, a formula, or null for what is typed. */
const itemsOf = (...list: Sample[]) =>
  list.map(([code, name, groupType, how, more], at): SalaryItem => {
    // An empty string is still a string and gives type 2. The item for the extra hours relies on
    // `more`, spread last, to make it type 4.
    const itemType = how === null ? 3 : typeof how === 'number' ? 1 : 2
    return {
      id: `item-${code}`,
      code,
      name,
      groupType,
      itemType,
      defaultAmount: itemType === 1 ? Number(how) : null,
      formula: itemType === 2 ? String(how) : '',
      attendanceField: '',
      isDeduction: groupType === 2,
      sort: at + 1,
      visibleToEmployee: true,
      includeInTotal: true,
      ...more,
    }
  })
/**
 * For an item that only shows a figure from the attendance: hours aren't money, so they stay out
 * of the totals.
 */
const EXTRA_HOURS = {
  itemType: 4,
  formula: '',
  attendanceField: 'extraHours',
  visibleToEmployee: false,
  includeInTotal: false,
}
/**
 * `Basic` has no amount of its own and must be typed for each employee. `Meal` follows the days at
 * work: 19.5 days give 390.
 */
const BASE: Sample[] = [
  ['Basic', '基本工资', 1, null],
  ['Meal', '餐费补贴', 1, '20 * {attendance.actualDays}'],
]
/**
 * Both are written as positive amounts and taken off by `totalsOf`. With a `Basic` of 8700 and 8
 * hours of leave, `Leave` is 8700 / 21.75 / 8 * 8 = 400, and `Social` is 1522.5.
 */
const DEDUCTIONS: Sample[] = [
  ['Leave', '请假扣款', 2, '{Basic} / 21.75 / 8 * {attendance.leaveHours}'],
  ['Social', '社保公积金', 2, '({Basic}) * 0.175'],
]

/**
 * The samples cover each kind of scope. Scheme-4 is disabled, so it doesn't draw its member away
 * from scheme-1. In scheme-3 `Sales` stays out of the totals and counts only through `Commission`:
 * 120000 gives 3600.
 */
export const schemes = records<StoredScheme>('salarySchemes', () =>
  [
    {
      id: 'scheme-1',
      name: '全员标准薪酬',
      scopeType: 1,
      scopeIds: [],
      isDefault: true,
      status: 1,
      version: 3,
      remark: '适用于没有专属方案的员工',
      items: itemsOf(
        ...BASE,
        ['Post', '岗位津贴', 1, 800],
        ['Overtime', '加班费', 1, '{Basic} / 21.75 / 8 * 1.5 * {attendance.extraHours}'],
        ...DEDUCTIONS,
        ['ExtraHours', '加班小时数', 3, '', EXTRA_HOURS],
      ),
    },
    {
      id: 'scheme-2',
      name: '研发绩效薪酬',
      scopeType: 2,
      scopeIds: [String(departmentIdOf('研发中心'))],
      isDefault: false,
      status: 1,
      version: 1,
      remark: '',
      items: itemsOf(...BASE, ['Bonus', '项目绩效', 1, '{Basic} * 0.2'], ...DEDUCTIONS),
    },
    {
      id: 'scheme-3',
      name: '销售提成方案',
      scopeType: 3,
      scopeIds: ['邓超', '许晴', '沈悦'].map(idOf),
      isDefault: false,
      status: 1,
      version: 2,
      remark: '每月 5 日前录入销售额',
      items: itemsOf(
        ...BASE,
        ['Sales', '销售额', 3, null, { includeInTotal: false }],
        ['Commission', '销售提成', 1, '{Sales} * 0.03'],
      ),
    },
    {
      id: 'scheme-4',
      name: '2024 年旧版薪酬',
      scopeType: 3,
      scopeIds: [idOf('潘悦')],
      isDefault: false,
      status: 2,
      version: 5,
      remark: '已由新方案代替',
      items: itemsOf(...BASE),
    },
  ].map((scheme, at) => ({ ...scheme, createdAt: lately(200 + at) })),
)

export function scopeText(world: World, { scopeType, scopeIds }: StoredScheme) {
  if (scopeType === 1) return '全员'
  const nameOf = (id: string) => (scopeType === 2 ? departmentOf(world, id) : personOf(world, id))?.name
  // Ids that no longer lead to a name are left out of the text.
  return scopeIds.flatMap((id) => nameOf(id) ?? []).join('、')
}

/**
 * Leaves out external people and the AI employees, even where a scheme covers everybody or names
 * them.
 */
const paid = (world: World) => atWork(world).filter(({ id, isExternal }) => !isExternal && !aiEmployeeIds.includes(id))
const within = (world: World, { scopeType, scopeIds }: StoredScheme, id: string) =>
  scopeType === 1 ||
  (scopeType === 3 ? scopeIds.includes(id) : scopeIds.some((one) => staffOf(world, one).some((man) => man.id === id)))

/** Whom the scheme pays, and who is in its scope but isn't paid by it. */
export function matched(world: World, scheme: StoredScheme) {
  // A higher `scopeType` is a narrower scope and goes first: members before departments before
  // everybody. Schemes of the same kind don't displace each other; for those `fill` sees to it
  // that nobody is paid twice in a month.
  const closer = schemes(world).filter(({ status, scopeType }) => status === 1 && scopeType > scheme.scopeType)
  const all = paid(world).filter(({ id }) => within(world, scheme, id))
  const others = all.flatMap(({ id }) => {
    // If several closer schemes cover the employee, the reason names the first one in the list.
    const other = closer.find((one) => within(world, one, id))
    return other ? [{ userId: id, reason: `已适用方案“${other.name}”` }] : []
  })
  // Only a scheme for members names people one by one, so only there can a name be missing from
  // those who are paid.
  const gone = scheme.scopeType === 3 ? scheme.scopeIds.filter((id) => !all.some((one) => one.id === id)) : []
  // Both lists are new on each call, which `fill` relies on when it adds its own reasons to
  // `unmatched`.
  return {
    people: all.filter(({ id }) => !others.some(({ userId }) => userId === id)),
    unmatched: [...others, ...gone.map((userId) => ({ userId, reason: '员工已离职或停用' }))],
  }
}
