// The key results of targets: what they are, how much each counts, and in which order.
import { area, type Call, ok, refuse, remove } from '../answer'
import { edited, plain } from '../changes'
import { known, read, type Sent, showKeyResult } from '../targets/keyResults'
import { mustHave } from '../targets/rights'
import { saved } from '../targets/save'
import { servedBy } from '../targets/served'
import { findTarget, targets } from '../targets/store'
import { type KeyResult, newKeyResult } from '../targets/target'

type Id = { id: string }

/**
 * The right is checked once for the target; each item sent is then read, appended and logged as a
 * change of its own.
 */
function add({ targetId, list }: { targetId: string; list: Sent[] }, call: Call) {
  const target = findTarget(call.world, targetId)
  mustHave(call, target, 'keyResult')
  for (const sent of list) {
    const given = read(sent, target)
    // Progress begins where the key result starts: a start of 20 also gives a completeNum of 20,
    // and a missing start counts as 0 for both.
    const startingValue = given.startingValue ?? 0
    target.keyResults.push(newKeyResult({ name: '', ...given, startingValue, completeNum: startingValue }))
    saved(call, target, { action: '新增', title: `新增了关键结果「${plain(given.name ?? '')}」` })
  }
  return ok(null, '新增成功')
}

/**
 * Serves twice: its keys are the fields that edit compares, and its values name them in the change
 * record. A field not listed here can still be changed but leaves no line in the record.
 */
const NAMES = {
  name: '名称',
  weight: '权重',
  targetNum: '目标值',
  startingValue: '起始值',
  unit: '单位',
  explain: '定义',
}
function edit({ id, ...sent }: Id & Sent, call: Call) {
  const { target, keyResult } = known(call, id, true)
  const given = read(sent, target, keyResult)
  // The test with "in" tells a field that was left out from one that was sent, so an omitted field
  // does not count as changed.
  const changed = (Object.keys(NAMES) as (keyof typeof NAMES)[]).filter(
    (key) => key in given && given[key] !== keyResult[key],
  )
  const content = changed.flatMap((key) => edited(NAMES[key], keyResult[key], given[key]).content)
  // Must come after content is built, which needs the old values. The title below then shows the
  // new name.
  Object.assign(keyResult, given)
  saved(call, target, { action: '修改', title: `修改了关键结果「${plain(keyResult.name)}」`, type: 2, content })
  return ok(null, '修改成功')
}

/**
 * Other targets refer to a key result by id, both in what they align to and in what pushes theirs,
 * so each target is gone through to drop these references.
 */
function deleteOne({ id }: Id, call: Call) {
  const { target, keyResult } = known(call, id, true)
  remove(target.keyResults, keyResult)
  for (const other of targets(call.world)) {
    other.alignKeyResultIds = other.alignKeyResultIds.filter((one) => one !== id)
    for (const one of other.keyResults) one.pushes = one.pushes.filter(({ keyResultId }) => keyResultId !== id)
  }
  saved(call, target, { action: '删除', title: `删除了关键结果「${plain(keyResult.name)}」` })
  return ok(null, '删除成功')
}

function move({ id, ids }: Id & { ids: string }, call: Call) {
  const target = findTarget(call.world, id)
  mustHave(call, target, 'keyResult')
  const order: string[] = JSON.parse(ids)
  // Ids missing from the list share the place after the last one and, as sort is stable, keep
  // their order among themselves. With a, b, c stored and ["c","a"] sent, the places are 1, 2 and
  // 0, giving c, a, b.
  const placeOf = (one: KeyResult) => (order.includes(one.id) ? order.indexOf(one.id) : order.length)
  target.keyResults.sort((one, other) => placeOf(one) - placeOf(other))
  saved(call, target, { action: '修改', title: '调整了关键结果的顺序' })
  return ok(null, '调整成功')
}

/**
 * The first id sent decides which target is meant; ids that belong to another target have no
 * effect.
 */
function weigh({ jsonStr }: { jsonStr: string }, call: Call) {
  const wanted: { id: string; weight: number }[] = JSON.parse(jsonStr)
  if (!wanted.length) return ok(null, '保存成功')
  const { target } = known(call, wanted[0]!.id, true)
  // Weights arrive as percentages and are kept as fractions: 35 becomes 0.35.
  const weights = new Map(wanted.map(({ id, weight }) => [id, Number(weight) / 100]))
  // Key results that were not sent keep their weight and still count towards the sum.
  const now = target.keyResults.map((one) => weights.get(one.id) ?? one.weight)
  // Written as a negation so that NaN, which fails every comparison, is refused along with
  // negative numbers.
  if (now.some((weight) => !(weight >= 0))) return refuse('权重应在0到100之间')
  // The small margin allows for rounding in sums of fractions; a total of 100.01 percent, or
  // 1.0001, is still refused.
  if (now.reduce((sum, one) => sum + one, 0) > 1.00005) return refuse('权重总和不能大于100')
  // Written only after both checks, so a refusal leaves all weights untouched.
  target.keyResults.forEach((one, at) => {
    one.weight = now[at]!
  })
  saved(call, target, { action: '修改', title: '调整了关键结果的权重' })
  return ok(null, '保存成功')
}

export default area({
  '/objective/keyResult/list': ({ id }: Id, { world }) =>
    ok(findTarget(world, id).keyResults.map((one) => showKeyResult(world, one))),
  '/objective/keyResult/add': add,
  '/objective/keyResult/edit': edit,
  '/objective/keyResult/delete': deleteOne,
  '/objective/keyResult/move': move,
  '/objective/keyResult/weightAdjust': weigh,
  '/objective/keyResult/relationList': ({ id }: Id, call) => ok(servedBy(call, id)),
})
