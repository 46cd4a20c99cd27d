/*
 * Serves the standards of the company and those of the system, with what people think of them. The
 * standards themselves are only read here; likes, dislikes, pins, views and comments all live in
 * the opinion that opinionOf gives for an id. The paths for these, apart from pinning, take both
 * kinds of standard and look the id up with known before they touch the opinion. Pinning and the
 * main list know the company's standards only. Likes and pins are switches, so the same call made
 * twice leaves things as they were.
 */
import { area, type Call, find, ok, type PageAsked, page } from '../answer'
import { plain } from '../changes'
import { attachmentsOf } from '../files'
import { personOf } from '../people'
import { opinionOf } from '../praise'
import { type Standard, standards, standardTypes, systemStandards, systemTypes } from '../standards'
import { lately, textOf } from '../time'

interface Asked extends PageAsked {
  key?: string
  typeIds?: string[]
}
const GONE = '标准不存在或已停用'

/**
 * Compares by the beginning of the id, so choosing a type also takes in the types whose ids start
 * with its own. No chosen type means all of them.
 */
const inTypes = (typeIds: string[]) => (one: { typeId: string }) =>
  !typeIds.length || typeIds.some((id) => one.typeId.startsWith(id))

/** A standard of either kind. */
const known = ({ id }: { id: string }, { world }: Call) =>
  find<{ id: string }>([...standards(world), ...systemStandards(world)], id, GONE)

/**
 * The counts and the person's own side, in the shape that the list and the answers to a click
 * share.
 */
function praise(id: string, { world, me }: Call) {
  const { fans, foes } = opinionOf(world, id)
  return {
    isGood: fans.includes(me.id),
    goodCount: fans.length,
    isBad: foes.includes(me.id),
    badCount: foes.length,
  }
}

/**
 * The standard has a default, and turned lists the people who have departed from it. Pinned by
 * default and turned gives false, not pinned and turned gives true. If the default changes, it
 * changes the other way round for those people.
 */
const isTop = ({ id, isTop = false }: Standard, { world, me }: Call) =>
  isTop !== opinionOf(world, id).turned.includes(me.id)
const filesOf = (id: string, { world, me }: Call) => attachmentsOf(world, id, me)

export default area(
  {
    '/score/standardSort/GetTypeTreeList': (_, { world }) =>
      ok([{ id: 'standard-type-all', name: '全部' }, ...standardTypes(world)]),
    '/score/standard/getSysStandardTypeList': (_, { world }) => page(systemTypes(world), { limit: '1000' }),
    '/score/standard/searchCount': (_, { world }) =>
      ok({ standardCount: standards(world).length, systemCount: systemStandards(world).length }),

    '/score/standard/list': ({ key = '', typeIds = [], ...wanted }: Asked, call) => {
      // Each standard is copied before its pin is set, so one person's view does not end up in the
      // shared data. The sort is stable: pinned ones come first, and within both halves the old
      // order stays. The key may match the type or the text.
      const found = standards(call.world)
        .filter(({ active, typeNameStr }) => (typeNameStr + active).includes(key))
        .filter(inTypes(typeIds))
        .map((one) => ({ ...one, isTop: isTop(one, call) }))
        .sort((a, b) => Number(b.isTop) - Number(a.isTop))
      return page(found, wanted, (one) => ({ ...one, ...praise(one.id, call) }))
    },
    '/score/standard/detail': ({ id }: { id: string }, call) => {
      const standard = find(standards(call.world), id, GONE)
      // The person's own pin has to come after the spread, as it replaces the default of the same
      // name.
      return ok({ ...standard, isTop: isTop(standard, call), attaList: filesOf(id, call) })
    },
    '/score/standard/SetTopStatus': (asked: { id: string }, call) => {
      const { id } = find(standards(call.world), asked.id, GONE)
      const opinion = opinionOf(call.world, id)
      const others = opinion.turned.filter((one) => one !== call.me.id)
      // A shorter list means that the person was in it, so the call takes them out. An equal
      // length means they were not, and they are added.
      opinion.turned = others.length < opinion.turned.length ? others : [...others, call.me.id]
      return ok()
    },
    '/score/systemStandard/list': ({ key = '', typeIds = [], ...wanted }: Asked, { world }) => {
      const fits = systemStandards(world).filter(({ name, typeName }) => (typeName + name).includes(key))
      return page(fits.filter(inTypes(typeIds)), wanted)
    },
    '/score/systemStandard/detail': ({ id }: { id: string }, call) =>
      ok({ ...find(systemStandards(call.world), id, GONE), attaList: filesOf(id, call) }),

    '/score/score/add': (asked: { id: string; type: string }, call) => {
      // Throughout these paths the id is taken from what was found, not from the request.
      const { id } = known(asked, call)
      const { me } = call
      const opinion = opinionOf(call.world, id)
      // Type '2' is a dislike and anything else a like. The rest works on side and other, without
      // caring which is which.
      const [side, other] = asked.type === '2' ? (['foes', 'fans'] as const) : (['fans', 'foes'] as const)
      const others = opinion[side].filter((one) => one !== me.id)
      const takesBack = others.length < opinion[side].length
      // A second click on the same side takes the first one back. Somebody among the fans who
      // sends '2' joins the foes, and the next line removes them from the fans.
      opinion[side] = takesBack ? others : [...others, me.id]
      // Keeps the rule that nobody is on both sides.
      opinion[other] = opinion[other].filter((one) => one !== me.id)
      // praise is called after both lists are set, so the counts sent back already hold this
      // click. They travel as JSON text inside para.
      return ok(null, takesBack ? '已取消' : '操作成功', { para: JSON.stringify(praise(id, call)) })
    },
    '/score/score/detail': (asked: { id: string }, call) => {
      const { id } = known(asked, call)
      // The same figures as in the list, only with two of them under shorter names.
      const { isGood: good, isBad: bad, ...numbers } = praise(id, call)
      return ok({ good, bad, ...numbers, browseCount: opinionOf(call.world, id).views })
    },
    '/score/score/addBrowse': (asked: { id: string }, call) => {
      // known is worked out first, as an argument, so an id that is not found does not count a
      // view.
      opinionOf(call.world, known(asked, call).id).views++
      return ok()
    },
    '/score/comment/detail': (asked: { id: string }, call) => {
      const { comments } = opinionOf(call.world, known(asked, call).id)
      return ok(
        comments.map(({ userId, text, time }) => {
          // A comment outlives its author: if the person is not found, it is still shown, with an
          // empty name and picture.
          const { name = '', headImg = '' } = personOf(call.world, userId) ?? {}
          return { trueName: name, headImg, addTime: textOf(time), contents: text }
        }),
      )
    },
    '/score/score/addComment': (asked: { id: string; content: string }, call) => {
      const { world, me } = call
      opinionOf(world, known(asked, call).id).comments.push({ userId: me.id, text: asked.content, time: Date.now() })
      return ok(null, '评论成功')
    },
  },
  {
    // Only the first standard gets a message. Without standards the list is simply empty.
    messages: (world) =>
      standards(world)
        .slice(0, 1)
        .map(({ id, active }) => ({
          about: 'standard',
          id,
          time: lately(2.2),
          text: `贡献标准「${plain(active)}」已更新，请查看新的分值`,
        })),
  },
)
