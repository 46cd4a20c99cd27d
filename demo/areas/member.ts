/*
 * Finds people at work by name and answers in one of three shapes: a short list of frequent
 * contacts, groups by initial, or a tree of departments. Each route starts from search and then
 * narrows or arranges what it found. The tree is built from the first entry of world.departments,
 * which therefore has to be the root.
 */
import type { FrequentContacts, LetterGroup, MemberDepartment } from '../../src/api/member'
import { area, ok } from '../answer'
import type { Department, Person } from '../company'
import { atWork, portrait } from '../people'
import { isMember } from '../projects/store'
import type { World } from '../world'

/** The surnames of the company under their initials. */
const SURNAMES =
  'C陈程曹蔡 D董邓丁杜戴 F冯傅范 G郭高 H黄胡何韩 J蒋贾姜 L林李刘罗梁吕卢 M马 P彭潘 R任 S孙宋沈苏 T唐田 W王吴魏汪 X徐谢萧许薛夏小 Y袁叶阎余用 Z周赵张朱郑曾钟'.split(
    ' ',
  )
/**
 * Finds the row that holds the first character of the name and takes the letter in front of it: 陈
 * gives C. A character in no row gives '#'.
 */
const initialOf = ({ name }: Person) => SURNAMES.find((one) => one.includes(name.charAt(0)))?.charAt(0) ?? '#'

/**
 * Compared with whole names. The order here has no effect, since the answer keeps the order of
 * search.
 */
const FREQUENT = ['张伟', '赵敏', '谢雨欣', '王建国', '李思涵', '许晴', '潘悦', '小沃']

const memberOf = (person: Person) => ({
  id: person.id,
  name: person.name,
  trueName: person.name,
  isExternal: person.isExternal,
})
const withPicture = (person: Person) => ({ ...memberOf(person), img: portrait(person) })

/**
 * An empty key matches everybody, because every string includes the empty one.
 */
const search = (world: World, key: string) =>
  atWork(world).filter(({ name }) => name.toLowerCase().includes(key.trim().toLowerCase()))

/**
 * Groups follow the order of SURNAMES with '#' last, and letters without people are dropped.
 * filter makes a new array for each letter, so sorting leaves found as it is.
 */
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

/** A department with those below it in which somebody was found. */
function filled(departments: Department[], { id, name }: Department, found: Person[]): MemberDepartment {
  // The departments below are built first, because their counts decide whether they stay and add
  // to the count here.
  const inner = departments
    .filter(({ parentId }) => parentId === id)
    .map((one) => filled(departments, one, found))
    .filter(({ count }) => count)
  const own = found.filter(({ departmentIds }) => departmentIds.includes(id))
  // Somebody in several departments counts in each: 2 people here and inner counts of 3 and 1 give
  // 6, even if one person is among both.
  const count = own.length + inner.reduce((sum, one) => sum + (one.count ?? 0), 0)
  const members = own.map((one) => ({ ...withPicture(one), type: 1 as const }))
  return { id, name, type: 0, count, children: [...inner, ...members] }
}

export default area({
  '/enterprise/member/frequentList': ({ key = '' }: { key?: string }, { world }) => {
    const found = search(world, key).filter((one) => FREQUENT.includes(one.name))
    const answer: FrequentContacts[] = found.length ? [{ children: found.map(withPicture) }] : []
    return ok(answer)
  },
  '/enterprise/member/list': ({ key = '', groupBy, bizType, bizId = '' }: Record<string, string>, { world }) => {
    // Only bizType '4' narrows the search, to members of bizId; for other values everybody found
    // stays.
    const found = search(world, key).filter(({ id }) => bizType !== '4' || isMember(world, bizId, id))
    if (groupBy === '1') return ok(byInitial(found))
    const [root] = world.departments
    // The root carries the company's short name in place of its own. It stays even when nobody was
    // found, with a count of 0 and no children.
    return ok(root && { ...filled(world.departments, root, found), name: world.company.shortName })
  },
})
