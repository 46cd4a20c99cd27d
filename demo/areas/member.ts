import type { FrequentContacts, LetterGroup, MemberDepartment } from '../../src/api/member'
import { area, ok } from '../answer'
import { company, departments, type Person, portrait } from '../company'
import { isMember } from '../tasks/links'
import type { World } from '../world'

/** The surnames of the company under their initials. */
const SURNAMES =
  'C陈程曹蔡 D董邓丁杜戴 F冯傅范 G郭高 H黄胡何韩 J蒋贾姜 L林李刘罗梁吕卢 M马 P彭潘 R任 S孙宋沈苏 T唐田 W王吴魏汪 X徐谢萧许薛夏小 Y袁叶阎余用 Z周赵张朱郑曾钟'.split(
    ' ',
  )
const initialOf = ({ name }: Person) => SURNAMES.find((one) => one.includes(name.charAt(0)))?.charAt(0) ?? '#'

const EXTERNAL = '任我行'
const FREQUENT = ['张伟', '赵敏', '谢雨欣', '王建国', '李思涵', '许晴', '潘悦', '小沃']

const memberOf = (person: Person) => ({
  id: person.id,
  name: person.name,
  trueName: person.name,
  isExternal: person.name === EXTERNAL,
})
const withPicture = (person: Person) => ({ ...memberOf(person), img: portrait(person) })

const search = (world: World, key: string) =>
  world.people.filter((one) => one.standing === 100 && one.name.toLowerCase().includes(key.trim().toLowerCase()))

const byInitial = (found: Person[]): LetterGroup[] =>
  [...SURNAMES.map((one) => one.charAt(0)), '#']
    .map((letter) => ({
      letter,
      userList: found
        .filter((one) => initialOf(one) === letter)
        .sort((one, other) => one.name.localeCompare(other.name, 'zh-CN'))
        .map((one) => ({ ...memberOf(one), headImg: portrait(one) })),
    }))
    .filter((group) => group.userList.length)

/** The departments in which somebody was found. */
const departmentsUnder = (parentId: string, found: Person[]): MemberDepartment[] =>
  departments
    .filter((one) => one.parentId === parentId)
    .map(({ id, name }) => {
      const inner = departmentsUnder(id, found)
      const own = found.filter((one) => one.depId === id)
      const count = own.length + inner.reduce((sum, one) => sum + (one.count ?? 0), 0)
      const members = own.map((one) => ({ ...withPicture(one), type: 1 as const }))
      return { id, name, type: 0 as const, count, children: [...inner, ...members] }
    })
    .filter((one) => one.count)

export default area({
  '/enterprise/member/frequentList': ({ key = '' }: { key?: string }, { world }) => {
    const found = search(world, key).filter((one) => FREQUENT.includes(one.name))
    const answer: FrequentContacts[] = found.length ? [{ children: found.map(withPicture) }] : []
    return ok(answer)
  },
  '/enterprise/member/list': ({ key = '', groupBy, bizType, bizId = '' }: Record<string, string>, { world }) => {
    const found = search(world, key).filter(({ id }) => bizType !== '4' || isMember(bizId, id))
    if (groupBy === '1') return ok(byInitial(found))
    const root: MemberDepartment = { id: company.id, name: company.shortName, children: departmentsUnder('', found) }
    return ok(root)
  },
})
