// Exceptions at guarded objects, as people on duty report them.
import { area, find, ok, type PageAsked, page, refuse } from '../answer'
import { FEEDBACK_TYPES, LEVELS } from '../assurance/config'
import { DONE, feedbacks, PROGRESS } from '../assurance/feedbacks'
import { objectsOf } from '../assurance/objects'
import { LEADER, tasks } from '../assurance/tasks'
import { feedbackOf } from '../assurance/views'
import { plain } from '../changes'
import { idOf } from '../company'
import { setFiles } from '../files'
import { notify } from '../messages'
import { otherWork } from '../pending'
import { hasLeft, personOf, superiorOf } from '../people'
import { givePoints } from '../points'
import { publications } from '../publications'
import { sampleMessages } from '../samples'
import type { World } from '../world'

/**
 * What the form sends. The level comes as text and counts from 1. What is optional here gets an
 * empty default when the report is created.
 */
interface Given {
  objectId: string
  content: string
  feedbackTaskTypeCode?: string
  level: string
  attachments?: string[]
}

/** Who answers for the duty at an object: there is always somebody. */
function leaderOf(world: World, objectId: string) {
  // The first task found at the object decides, and LEADER stands in where there is none. If that
  // person has left, the superior takes over. The lookup can still come back empty, which is why
  // callers check the result before they use it.
  const id = tasks(world).find((one) => one.objectId === objectId)?.leaderId ?? idOf(LEADER)
  return personOf(world, hasLeft(world, id) ? superiorOf(world, id) : id)
}
/** After how long a report gets there, and what its reporter is told. */
const AHEAD = [
  { progress: 1, after: 60000, says: '正在处理' },
  { progress: 2, after: 5 * 60000, says: '已处理完成' },
]

export default area(
  {
    '/assuranceTask/feedback/objectSelectList': (_, { world }) =>
      ok(objectsOf(world).map(({ id, name, type }) => ({ id, name, objectTypeText: type }))),
    '/assuranceTask/object/detail': ({ id }: { id: string }, { world }) => {
      const { name, type, feedbackTypes } = find(objectsOf(world), id, '保障对象不存在或已停用')
      // Only the types that this object supports are offered, and creating a report checks against
      // the same list.
      const options = feedbackTypes.map((value) => ({ value, label: FEEDBACK_TYPES[value] }))
      return ok({ id, name, objectTypeText: type, feedbackTaskTypeOptions: options })
    },
    '/assuranceTask/exception/create': (given: Given, { world, me }) => {
      const { content = '', feedbackTaskTypeCode: type = '', attachments = [] } = given
      const object = find(objectsOf(world), given.objectId, '保障对象不存在或已停用')
      const level = Number(given.level)
      if (!content.trim()) return refuse('请填写异常描述')
      // Level 1 reads `LEVELS[0]`. Text that isn't a number, 0 or a level beyond the list finds
      // nothing there and is refused.
      if (!LEVELS[level - 1]) return refuse('请选择异常等级')
      if (type && !object.feedbackTypes.includes(type)) return refuse('该对象不支持此反馈类型')
      const about = { id: crypto.randomUUID(), objectId: object.id, reporterId: me.id, type, level, content }
      // Put in front, so that the newest report comes first. Progress 0 is also the index of the
      // first step in AHEAD, from which `tick` moves it on.
      feedbacks(world).unshift({ ...about, time: Date.now(), progress: 0, score: 0, isNews: false })
      const leader = leaderOf(world, object.id)
      const title = `上报了${object.name}的异常`
      // The report is published under an id derived from its own. The files and the leader's
      // message use that same id, so they all belong to one publication.
      const news = { id: `news-${about.id}`, about: 'platform' as const }
      const contents = [content, `异常等级：${LEVELS[level - 1]}`, type && `反馈类型：${FEEDBACK_TYPES[type]}`]
      // Without a type its line is an empty string, and the filter drops it so that no blank line
      // remains.
      const written = { title, contents: contents.filter(Boolean).join('\n'), author: me.name, time: Date.now() }
      publications(world).push({ ...news, ...written })
      setFiles(world, news.id, attachments, me)
      if (leader) notify(world, [leader.id], { ...news, text: title, from: me })
      return ok(null, '上报成功')
    },
    '/assuranceTask/exception/myList': (asked: PageAsked, { world, me }) => {
      const own = feedbacks(world).filter(({ reporterId }) => reporterId === me.id)
      // Clears the mark on all of the person's reports, not just on the page asked for, so none of
      // them stays in the pending work.
      for (const one of own) one.isNews = false
      return page(own, asked, (one) => feedbackOf(world, one))
    },
  },
  {
    // `tick` sets isNews when a report moves on, and opening the list of one's own reports clears
    // it. In between, the report waits here for its reporter.
    pending: (world, me) =>
      feedbacks(world)
        .filter(({ reporterId, isNews }) => isNews && reporterId === me.id)
        .map((one) =>
          otherWork(world, {
            type: 13,
            typeStr: '保障反馈',
            operateId: one.id,
            fromId: me.id,
            time: one.time,
            remark: `${PROGRESS[one.progress]}：${one.content}`,
            action: '查看',
            assuranceTaskTargetType: 'feedback',
          }),
        ),
    /** Its leader takes up what was reported lately, and has it put right. */
    tick(world) {
      for (const one of feedbacks(world)) {
        const leader = leaderOf(world, one.objectId)
        // Progress serves as the index, so a report past the last step finds no entry and is left
        // alone.
        const next = AHEAD[one.progress]
        // Both delays count from the time of the report: it is taken up after one minute and
        // finished after five, not six. Reports older than `host.since` don't move. Each call
        // takes a report one step at most, so one that is late for both steps needs two calls.
        if (!next || one.time < world.host.since || Date.now() - one.time < next.after || !leader) continue
        Object.assign(one, { progress: next.progress, isNews: true })
        const text = `您上报的「${plain(one.content)}」${next.says}`
        notify(world, [one.reporterId], { about: 'assuranceFeedback', id: one.id, text, from: leader })
        // Points are given only in the step that reaches DONE, and they equal the level: a report
        // of level 2 earns 2. The score is also kept on the report itself.
        if (next.progress !== DONE) continue
        one.score = one.level
        const reason = `上报异常「${one.content}」`
        givePoints(world, { userId: one.reporterId, score: one.score, kind: 'other', reason, recordId: one.id })
      }
    },
    messages: sampleMessages([
      1.2,
      'assuranceFeedback',
      'duty-report-1',
      '您上报的「三号机柜风扇有异响」正在处理',
      '汪洋',
    ]),
  },
)
