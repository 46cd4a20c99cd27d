// New applications: what the form begins with, and what comes of it.
import { area, type Call, find, ok, refuse } from '../answer'
import { newApplication } from '../applications/newApplication'
import type { Application } from '../applications/samples'
import { actionOf, speakerOf } from '../applications/store'
import { plain } from '../changes'
import { idOf, type Person } from '../company'
import { attach } from '../files'
import { notify } from '../messages'
import { findApprovers } from '../organisation/handOver'
import { chosenPerson, leads, peopleOf } from '../people'
import { standards } from '../standards'
import { records, type World } from '../world'

/** The points that need no standard. */
const limitsOf = (world: World, me: Person) => {
  // Zero is refused as a missing score in wantedBy, so a range of 0 to 0 leaves an external person
  // no application without a standard.
  if (me.isExternal) return { adjustMin: 0, adjustMax: 0 }
  // The upper bounds are inclusive. A leader may ask for -50 and so take points away, while
  // anybody else stays between 0 and 30.
  return leads(world, me) ? { adjustMin: -50, adjustMax: 100 } : { adjustMin: 0, adjustMax: 30 }
}

/** Printed codes, and what an application begins with that one of them opens. */
const codes = records('standardCodes', () => [
  { id: 'code-visit', standardIds: ['standard-11'], users: '沈悦 曾志伟', told: '邓超', isAnonymous: false },
  { id: 'code-advice', standardIds: [], users: '', told: '潘悦', isAnonymous: true },
])

/**
 * The form as it is sent, with numbers and flags still as text. Lists come either as arrays or as
 * JSON, which listOf evens out.
 */
interface Given {
  standardList?: { id: string; score: string; attachs?: string[]; reason?: string }[]
  score?: string
  detail?: string
  attachs?: string[]
  /** The files of the form for a single standard, as JSON; so are its people. */
  attachment?: string
  userIds?: string[] | string
  notifyUserIds?: string[] | string
  type?: string
  isAnonymous?: string
}
/**
 * An array passes through as it is and text is parsed as JSON, so '["a","b"]' gives two ids. A
 * field that was not sent gives an empty list, but text that is not JSON throws.
 */
const listOf = (sent: string[] | string = []): string[] => (typeof sent === 'string' ? JSON.parse(sent) : sent)

/**
 * An application before it has a person. add makes one of these into as many applications as there
 * are people chosen.
 */
type Wanted = Pick<Application, 'standardId' | 'score' | 'detail'> & { files: string[] }
/** What is asked for each of the people, or why not. */
function wantedBy({ standardList = [], score, detail, attachs, attachment, type }: Given, call: Call) {
  // The detail arrives percent-encoded. Trimming comes after decoding, so that encoded blanks
  // count as no reason either.
  const text = decodeURIComponent(detail ?? '').trim()
  // The list in attachs wins when it is there, even an empty one. Only without it is the JSON in
  // attachment read.
  const files = attachs ?? listOf(attachment)
  // Without a standard there is one score for the whole form. Type '1' takes this way even if a
  // list of standards was sent along.
  if (type === '1' || !standardList.length) {
    const { adjustMin, adjustMax } = limitsOf(call.world, call.me)
    const points = Number(score)
    // Catches a score that is absent or no number (NaN) as well as 0, so the range below is tested
    // with a real number only.
    if (!points) return '请输入申请贡献'
    if (!(points >= adjustMin && points <= adjustMax)) return `申请贡献须在${adjustMin}到${adjustMax}之间`
    return text ? [{ standardId: '', score: points, detail: text, files }] : '请在备注中说明申请的原因'
  }
  // All or nothing: the first score out of range returns its message in place of the list, and as
  // add calls this before it stores anything, no part of the form is kept.
  const wanted: Wanted[] = []
  for (const { id, score, reason, attachs } of standardList) {
    const { active, minScore, maxScore } = find(standards(call.world), id, '标准不存在或已停用')
    const points = Number(score)
    // Written as "not within" rather than "below or above", because NaN fails both comparisons and
    // is refused here too. Both ends belong to the range.
    if (!(points >= minScore && points <= maxScore)) return `「${active}」的贡献须在${minScore}到${maxScore}之间`
    // Reason and files of the single standard go before those of the whole form. An empty reason
    // still counts as given, since only an absent one falls back on the detail.
    wanted.push({ standardId: id, score: points, detail: reason ?? text, files: attachs ?? files })
  }
  return wanted
}

/**
 * Checks everything first and writes afterwards: people, then scores, then files, applications and
 * messages. Two standards for three people make six applications, and six messages to examiners.
 */
function add(sent: Given, call: Call) {
  const { world, me } = call
  const missing = '奖扣对象不能为空'
  const userIds = listOf(sent.userIds).map((id) => chosenPerson(world, id, missing).id)
  if (!userIds.length) return refuse(missing)
  const wanted = wantedBy(sent, call)
  // A string from wantedBy is the reason for a refusal, a list is what to make.
  if (typeof wanted === 'string') return refuse(wanted)
  const notifiedIds = listOf(sent.notifyUserIds)
  const made: Application[] = []
  // The files are taken out here because an application holds only the id under which they are
  // attached.
  for (const { files, ...one } of wanted) {
    // One id for each thing wanted, made outside the loop over people, so the applications of all
    // of them share a single set of files.
    const filesId = crypto.randomUUID()
    attach(world, filesId, files)
    for (const userId of userIds) {
      const isAnonymous = sent.isAnonymous === 'true'
      const given = { ...one, userId, applicantId: me.id, isAnonymous, notifiedIds, filesId }
      const application = newApplication(world, given)
      const { id, examinerId } = application
      const text = `提交了贡献申请「${plain(actionOf(world, application))}」，请审批`
      const from = speakerOf(application, me)
      // Runs once for each application, because the examiner may differ from person to person.
      notify(world, [examinerId], { about: 'application', id, text, from })
      made.push(application)
    }
  }
  // Comes after both loops, when every new application is already in the world.
  findApprovers(world)
  // Says that it has passed only if each application made has a status other than 0; one that
  // still waits is enough for the other text. The list cannot be empty here, since people and
  // wanted things were both checked.
  return ok(null, made.every(({ status }) => status) ? '申请已通过' : '申请成功，请等待审批')
}

const GONE = '二维码无效或已停用'
/**
 * The two check paths call find only to learn whether the id exists. What is found is turned into
 * null, so the answer carries no data.
 */
export default area({
  '/score/apply/init': (_, { world, me }) => ok({ enableAnonymous: true, ...limitsOf(world, me) }),
  '/score/apply/add': add,
  '/score/standard/check': ({ id }: { id: string }, { world }) => ok(find(standards(world), id, GONE) && null),
  '/qrCode/standard/check': ({ id }: { id: string }, { world }) => ok(find(codes(world), id, GONE) && null),
  '/qrCode/standard/detail': ({ id }: { id: string }, { world }) => {
    // A code keeps its people as names in one string, parted by spaces, and its standards as ids.
    // Both are looked up on each request, so the form gets them as they are now.
    const { standardIds, users, told, isAnonymous } = find(codes(world), id, GONE)
    const people = (names: string) => peopleOf(world, names.split(' ').map(idOf))
    return ok(
      {
        standardItemList: standardIds.map((one) => find(standards(world), one)),
        objectUserList: people(users),
        notifyUserList: people(told),
        isAnonymous,
      },
      '',
    )
  },
})
