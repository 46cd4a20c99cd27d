// The user comes to the form, and leaves it without sending.
import { userBack } from '@/platform/pages/stack'
import { fail, type Life } from './life'
import { type Fields, isSame, NEW, type Said, SHARED, said, unite } from './record'
import { type Answer, openForm, type Screen, startAnew } from './screen'

/** What was typed before, in what stands there by now, and where a colleague has changed the same. */
function restored({ kind, kept, service }: Life, now: Fields, sent: Said[] = []) {
  const clashes: string[] = []
  const fields = Object.entries(now).map(([key, value]) => {
    // A decision isn't brought back, so `pass` follows what stands there now.
    if (!kept || key === 'pass') return [key, value]
    const [read, own] = [(kept.read as Fields)[key], kept.own[key]]
    // What the service doesn't give can't clash: the user's own stays if it differs from what he
    // had read.
    if (!kind.gives.some((one) => one === key)) return [key, isSame(read, own) ? value : own]
    const known = { read, sent: sent.map((one) => (one as Fields)[key]) }
    // The user's own wins for now: read 36, typed 40 and now 38 gives 40, with `price` as a clash.
    const part = unite(known, own, value, 'own', [key])
    clashes.push(...part.clashes)
    return [key, part.value]
  })
  return { fields: Object.fromEntries(fields) as Fields, clashes: clashes.filter((name) => service.touched.has(name)) }
}

export async function open(life: Life, answer: Answer) {
  const { kind, service, kept, blank } = life
  life.tell('opens the form')
  // Set back each time, as the last sending may have left a lost load or a refusal behind.
  Object.assign(service, { load: 'answered', end: 'accepted' })
  let screen!: Screen
  const opened = openForm(kind, service).then((one) => {
    screen = one
  })
  const isAsked = await life.does(opened, answer)
  // A step that is over leaves `life.screen` unset, so the next step of the user tries to open it
  // again.
  if (service.isOver) {
    if (kept) kept.mayBeGone = true
    return
  }

  const read = { ...kind.blank(), ...service.given() }
  const now = said(read)
  // What he had sent and then set back is none of his words: it may come back that way, or not.
  const [all, words] = [restored(life, now, kept?.sent), restored(life, now)]
  // Read 36, sent 40, set back to 36, and now 38: `all` expects 36, as something was sent, and
  // `words` expects 38. Either may stand there.
  const { fields, clashes } = isSame(said(screen.draft), words.fields) ? words : all
  const isThere = isSame(fields, now)
  if (isAsked('restore')) {
    const isWorthIt = !isSame(all.fields, now) || kept?.mayBeGone || (kind === NEW && life.mayBeTwo !== false)
    if (!isWorthIt) fail('asked without a reason', 'there is nothing to bring back')
    // `life.kept` is left as it is, so the next opening must still find the text.
    if (answer === 'back') {
      if (screen.isOpen()) fail('typed words are lost', 'a back from the question leaves the form, and the text waits')
      return
    }
  }
  life.screen = screen
  life.mustBeOpen()
  const { draft } = screen
  if (draft.pass !== undefined && life.own().pass !== blank.pass) fail('a decision comes back', 'it is made anew')
  // The form may come without a decision. It is filled in only after the check above, so that it
  // matches `fields` below.
  if ('pass' in draft) draft.pass = kind.blank().pass
  // Given up means declined, or, without a question, possibly gone and indeed not there.
  const isGivenUp = isAsked('restore') ? answer === 'no' : kept?.mayBeGone && isSame(life.own(), now)
  life.mustStand(isGivenUp ? now : fields)
  if (!isAsked('restore') && !isGivenUp && !isThere) {
    if (kept?.isLeft) fail('what was sent comes back unasked', 'it may have arrived, or be about something else')
    if (kind === SHARED && clashes.length) fail('a colleague’s change is undone', `${clashes} is covered unasked`)
  }

  // The question has also told him of a possible double, so the next sending needn't ask.
  if (isAsked('restore')) life.mayBeTwo = false
  if (life.isUnheard) life.isUnheard = undefined
  // From here on, the user's own is measured against this load. `touched` is cleared last, as
  // `restored` needs it to tell clashes.
  life.read = read
  life.known = { read: now, sent: [] }
  life.safe = life.kept = undefined
  life.isJustStored = false
  service.touched.clear()
}

export async function goBack(life: Life, answer: Answer) {
  life.tell('goes back')
  const { known, safe } = life
  const before = life.own()
  const isAsked = await life.does(userBack(), answer)
  if (isAsked('drop')) {
    if (isSame(before, known.read)) fail('asked without a reason', 'nothing is typed')
    if (safe && isSame(before, safe)) fail('asked without a reason', 'what was sent stays on the phone')
    // Both 'no' and 'back' mean staying, with every word in place.
    if (answer !== 'yes') {
      life.mustBeOpen()
      return life.mustStand(before)
    }
    if (life.mayBeTwo) life.mayBeTwo = undefined
  }
  if (life.screen!.isOpen()) fail('the user is led away', 'he can’t leave')
  life.leave('back', isAsked('drop'))
  // With something sent and unsettled, `kept` remains, marked as perhaps gone; otherwise the next
  // opening must bring nothing back.
  if (isAsked('drop') && !safe) life.kept = undefined
}

export async function reload(life: Life) {
  life.tell('starts the app anew')
  // Gone with the app, the text may come back unasked even if it was sent, as `isLeft` stays
  // false.
  life.leave('app')
  await startAnew()
}
