// What people write looking back at a target.
import type { ReviewForm, TargetReview } from '../../src/api/targetReview'
import { area, type Call, find, ok, refuse, stop } from '../answer'
import { attachmentsOf, setFiles } from '../files'
import { peopleOf, personOf } from '../people'
import { idsIn } from '../targets/form'
import { type Review, reviews } from '../targets/reviews'
import { mustHave } from '../targets/rights'
import { saved } from '../targets/save'
import { findTarget } from '../targets/store'
import { textOf } from '../time'

/**
 * Lists, submits and edits the reviews written about a target. All three routes work on the one
 * list that `reviews` gives for the world; a new review goes to its front, and the list route
 * keeps that order. Submitting and editing both pass the form through `read` first, so a blank
 * text ends the request before anything is stored.
 */
const showIn =
  ({ world, me }: Call) =>
  ({ id, byId, time, texts, participantIds }: Review): TargetReview => ({
    id,
    submitter: personOf(world, byId),
    addTime: textOf(time),
    content1: texts[0],
    content2: texts[1],
    content3: texts[2],
    participantList: peopleOf(world, participantIds),
    attachList: attachmentsOf(world, id, me),
    isSelf: byId === me.id,
  })

/**
 * The texts arrive URI-encoded, and their positions matter, because showIn reads content1 to
 * content3 back from texts[0] to texts[2]. A text left out becomes '' and so counts as blank.
 */
function read({ content1 = '', content2 = '', content3 = '', participantIds }: ReviewForm) {
  const texts = [content1, content2, content3].map(decodeURIComponent) as Review['texts']
  if (texts.some((text) => !text.trim())) stop('复盘内容不能为空')
  return { texts, participantIds: idsIn(participantIds) }
}

export default area({
  '/objective/review/list': ({ id }: { id: string }, call) =>
    ok(
      reviews(call.world)
        .filter(({ targetId }) => targetId === id)
        .map(showIn(call)),
    ),
  '/objective/review/submit': (form: ReviewForm, call) => {
    const { world, me } = call
    const target = findTarget(world, form.id)
    mustHave(call, target, 'review')
    const review = { ...read(form), id: crypto.randomUUID(), targetId: target.id, byId: me.id, time: Date.now() }
    reviews(world).unshift(review)
    // The files hang on the review's own id, the one showIn asks attachmentsOf for.
    setFiles(world, review.id, idsIn(form.attach), me)
    saved(call, target, { action: '复盘', title: '提交了复盘' })
    return ok(null, '提交成功')
  },
  '/objective/review/edit': (form: ReviewForm, call) => {
    const { world, me } = call
    const review = find(reviews(world), form.id)
    if (review.byId !== me.id) return refuse('只有提交人可以修改复盘')
    // Changes the stored object in place, so its id, author and time stay and addTime still shows
    // the submission.
    Object.assign(review, read(form))
    setFiles(world, review.id, idsIn(form.attach), me)
    saved(call, { id: review.targetId }, { action: '复盘', title: '修改了复盘' })
    return ok(null, '修改成功')
  },
})
