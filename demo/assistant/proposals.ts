// What the assistant can do for its user, by the rules of each area.
import type { CallResult } from '../../src/api/chatParts'
import type { Call } from '../answer'
import { leads, nameOf } from '../people'
import { standards, standardTypes } from '../standards'
import { createTarget } from '../targets/form'
import { cycles, periodAt, rangeOf } from '../targets/periods'
import { create } from '../tasks/create'
import { judgeOf, needsJudge } from '../tasks/judge'
import { newTask } from '../tasks/task'
import { inDays } from '../time'
import { colleaguesIn, executorIn, headOf, subjectIn } from './asked'
import type { Proposal, Script } from './script'
import { termsIn, unclearIn } from './terms'

/**
 * The part of an area's answer that is read here. Only 100 counts as success.
 */
interface Result {
  statusCode: number
  msg: string
}
/** `done` is told once it has been carried out. */
const operation = (key: string, args: object, done: string, run: (call: Call) => unknown): Proposal => ({
  card: {
    type: 'approval_card',
    title: `mcp_${key}`,
    items: [
      { key: 'operation_1', value: key },
      { key: 'arguments_1', value: JSON.stringify(args) },
    ],
  },
  // Runs after the user has agreed, with the call that confirmed. A refusal by the area becomes a
  // failed result with the area's own message, so its rules hold here as well.
  run(call) {
    const { statusCode, msg } = run(call) as Result
    const isDone = statusCode === 100
    return [{ title: key, callIndex: 0, status: isDone ? 'success' : 'failed_final', detail: isDone ? done : msg }]
  },
})

/**
 * Creates nothing: it returns either a text that says what is missing or a card to confirm. Each
 * check ends the proposal with its own answer, so a wish that is half understood doesn't reach the
 * card.
 */
export function proposeTask(asker: Call, question: string): Script {
  const { world, me } = asker
  // Terms that the question leaves open get defaults: due in three days, 5 points.
  const { rest, dueAt = inDays(3), score = 5, executor: doer, checker: named, fault } = termsIn(asker, question)
  // An executor found among the terms goes first. Otherwise executorIn gives the asker if nobody
  // is named, and nothing for an unknown name.
  const executor = doer ?? executorIn(asker, rest)
  // The name is cut out first so that it can't end up in the title: 给张伟派一个核对合同的任务 becomes
  // 给派一个核对合同的任务, which leaves 核对合同.
  const name = subjectIn(rest.replace(executor?.name ?? '', ''), '任务')
  if (colleaguesIn(asker, headOf(rest)).length > 1)
    return { text: '一个任务只能由一位同事负责，请把他们的任务分别告诉我。' }
  if (!executor) return { text: '公司里没有您说的这位在职同事，任务没有拟定。请核对姓名后再试。' }
  if (!name) return { text: '请同时说明任务的内容，例如：给张伟派一个任务：核对合同' }
  // Words that fit neither the terms nor the title stop the proposal instead of being dropped
  // silently.
  const unclear = unclearIn(rest, name)
  if (fault || unclear) return { text: `${fault ?? `我没有看懂「${unclear}」`}，任务没有拟定。请换一种说法再试。` }

  // Serves to find out who would judge such a task, so that the card can name them. What is
  // created later comes from the form below.
  const draft = newTask({ title: name, creatorId: me.id, executorId: executor.id, checkerId: (named ?? me).id, score })
  const checker = needsJudge(world, draft) ? nameOf(world, judgeOf(world, draft)) : executor.name
  const people = { assigneeVirtualIds: ['employee_1'], remark: `由${executor.name}负责，审核人：${checker}` }
  // Fixed now and kept for the confirmation, so the deadline doesn't move if the user agrees
  // later. The values are texts, as in a submitted form.
  const form = {
    title: name,
    priority: '3',
    score: String(score),
    exeIds: [executor.id],
    checkerId: draft.checkerId,
    closingTime: dueAt,
  }
  return {
    reasoning: '用户要新建任务。没有说明的截止时间、贡献点和审核人按常用的拟定，执行前需要本人确认。',
    text: `我拟好了任务「${name}」，由 **${executor.name}** 负责，**${checker}** 审核。请核对后确认：`,
    proposal: operation(
      'task_create',
      { name, dueAt, score, ...people },
      `「${name}」已派发给${executor.name}`,
      (call) => create(form, call),
    ),
  }
}

/**
 * Uses the same create as a task does. The isDraft in the form is what makes it a note.
 */
export function proposeNote(_: Call, question: string): Script {
  const content = subjectIn(question, '便签')
  if (!content) return { text: '请同时说明便签的内容，例如：记一个便签：预订下周的会议室' }
  const form = { title: content, priority: '3', isDraft: 'true' }
  return {
    text: '我准备记下这个便签，只有您能看到。请核对后确认：',
    proposal: operation('note_create', { content }, `「${content}」已存入便签`, (call) => create(form, call)),
  }
}

const MONTHLY = 2
export function proposeTarget({ world, me }: Call, question: string): Script {
  const title = subjectIn(question, '目标')
  // Counts on the world having a monthly cycle. Without one, rangeOf would get undefined.
  const cycle = cycles(world).find(({ type }) => type === MONTHLY)!
  if (!title) return { text: '请同时说明目标的名称，例如：创建一个目标：签下三家新客户' }
  const date = periodAt(MONTHLY)
  const [startAt, endAt] = rangeOf(cycle, date)
  // The date and the list of people go in as JSON text. Name, score and owner repeat what the card
  // shows.
  const form = {
    name: title,
    level: '3',
    score: '10',
    visibleRange: '0',
    cycleId: cycle.id,
    date: JSON.stringify(date),
    responsibleIds: JSON.stringify([me.id]),
  }
  const args = { action: '创建目标', title, startAt, endAt, score: 10, remark: `由${me.name}负责，全公司可见` }
  return {
    text: `我拟好了本月的个人目标「${title}」。请核对后确认：`,
    proposal: operation('objective_action', args, `目标「${title}」已创建`, (call) => createTarget(form, call)),
  }
}

/**
 * Each type has to match the name of a type's child, or the standard is stored with an empty
 * typeId.
 */
const PLAN = [
  { name: '跨部门会议后当天发出纪要', points: 3, type: '知识分享' },
  { name: '主动为新同事安排带教', points: 5, type: '跨部门支持' },
]
export function proposeStandards({ world }: Call): Script {
  const known = standards(world).map(({ active }) => active)
  // Only for display on the card. The names are compared again when the plan is carried out, as
  // one may have been added meanwhile.
  const clashes = PLAN.filter(({ name }) => known.includes(name))
  return {
    text: `我拟定了 ${PLAN.length} 条协作方面的行为标准，确认后即可在贡献标准中使用：`,
    proposal: {
      card: {
        type: 'plan_card',
        title: '协作行为标准',
        entityType: 'standard',
        entityLabel: '行为标准',
        precheck: { conflictCount: clashes.length, invalidCount: 0 },
        items: PLAN.map((one, at) => ({
          itemKey: `standard_${at + 1}`,
          name: one.name,
          status: clashes.includes(one) ? 'conflict' : 'ok',
          message: clashes.includes(one) ? '已有同名标准' : '',
          fields: [
            { key: 'points', label: '贡献点', value: String(one.points) },
            { key: 'type', label: '分类', value: one.type },
          ],
        })),
      },
      // Each standard succeeds or fails by itself, and the results keep the order of the plan. One
      // success is enough for accept to mark the card as created.
      run: (call) => PLAN.flatMap((one, at) => createStandard(call, one, at)),
    },
  }
}
/**
 * Checks the right and the name at the moment of consent. A name that exists is skipped, so
 * agreeing to a similar plan later adds no second one.
 */
function createStandard({ world, me }: Call, { name, points, type }: (typeof PLAN)[0], callIndex: number): CallResult {
  const all = standards(world)
  const result = (status: string, detail = '') => ({ title: name, callIndex, status, detail })
  if (!leads(world, me)) return result('failed_final', '您没有新增行为标准的权限')
  if (all.some(({ active }) => active === name)) return result('skipped_invalid', '已有同名标准')
  const parts = standardTypes(world).flatMap(({ children }) => children ?? [])
  // Goes straight into the stored list. The code follows its length: with 12 standards there, the
  // next is XW0013. Least and highest equal the score because it is fixed.
  all.push({
    id: crypto.randomUUID(),
    code: `XW${String(all.length + 1).padStart(4, '0')}`,
    remark: '由 AI 助手拟定',
    typeId: parts.find((one) => one.name === type)?.id ?? '',
    typeNameStr: type,
    active: name,
    isFixed: true,
    score: points,
    minScore: points,
    maxScore: points,
    isTop: false,
  })
  return result('success')
}
