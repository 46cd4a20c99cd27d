// The user sends the form: what may go out, and what he sees of it afterwards.
import { fail, type Life, told } from './life'
import { type Difference, type Draft, differences, type Fields, SHARED, said, tagOf, unite } from './record'
import { type Answer, heard, startAnew } from './screen'
import { BUSY, type End, type Load, OVER } from './service'

export interface Sending {
  load: Load
  end: End
  /** The page closes once it is accepted, or stays. */
  closes: boolean
  answer: Answer
}
/**
 * Put before the reason of a refusal when an earlier answer was lost. `refused` compares the whole
 * line letter by letter.
 */
const UNHEARD = '上次提交可能已经成功。'

/**
 * The first match names the fault, so the order counts: a doubled row comes before a colleague's
 * change, and that before a lost row.
 */
function blame({ service }: Life, first: Difference): never {
  const { name, path, one, other } = first
  const isRow = path.startsWith('rows')
  if (name.endsWith('once more')) fail('a row is doubled', told(first))
  if (service.touched.has(name)) fail('a colleague’s change is undone', told(first))
  if (isRow && (one === undefined || other === undefined)) fail('a row is lost', told(first))
  fail('something else is sent than stands there', told(first))
}

/** What is still as it was, as the user has decided against it, or the record couldn't be asked. */
function mustWait(life: Life, before: Fields, why: string) {
  // `send` empties `got` beforehand, so whatever is in it went out with this tap.
  if (life.service.got.length) fail('sent against the user’s will', why)
  life.mustBeOpen()
  life.mustStand(before)
}

export async function send(life: Life, { load, end, closes, answer }: Sending) {
  const { kind, service, tell, known } = life
  const before = life.own()
  // This, the ids and `isTaken` are noted before the sending, so that the checks rest on the
  // record as it was then.
  const given = service.given()
  const now = said(given)
  const ids = new Map(Object.keys(now.rows ?? {}).map((tag) => [tag, service.idOf(tag)]))
  const isTaken = service.isOver
  // Only SHARED is expected to load the record before it sends. For the other kinds, what stands
  // in the form must go out as it is.
  const loads = kind === SHARED && end !== 'offline'
  const isLoaded = loads && load === 'answered'
  tell(`sends it${closes ? '' : ', to stay'}: ${load === 'answered' ? '' : `loads are ${load}, `}${end}`)
  Object.assign(service, { load, end, got: [] })
  // Emptied so that `refused` finds only what was said during this sending.
  heard.splice(0)
  const hanging = service.hanging()
  const isAsked = await life.does(Promise.race([life.screen!.send(closes), hanging]), answer)
  const [got, ...more] = service.got
  if (more.length) fail('something new is made twice unasked', 'one tap sends it twice')

  if (isAsked('repeat')) {
    // Where `mayBeTwo` is undefined, both asking and not asking are fine; only true demands the
    // question.
    if (life.mayBeTwo === false) fail('asked without a reason', 'nothing can be made twice')
    if (answer === 'back') return mustWait(life, before, 'he went back')
    if (answer === 'no') {
      if (got) fail('sent against the user’s will', 'he wants to look first')
      return life.leave('back')
    }
  } else if (got && life.mayBeTwo) fail('something new is made twice unasked', 'the last answer was lost')

  const whose = isAsked('whose') && answer === 'no' ? 'theirs' : 'own'
  // Read 5, typed 7 and now 6 is a clash: 7 must go out, or 6 if he has declined. Fields that the
  // service doesn't give are filled from the form itself, so they can't clash.
  const { value, clashes } = isLoaded
    ? unite(known, before, { ...before, ...now }, whose)
    : { value: before, clashes: [] }
  const changed = clashes.filter((name) => service.touched.has(name))
  if (isAsked('whose')) {
    // Right after storing, the service may have reworded things, so only what a colleague has
    // touched is a reason to ask.
    const isReal = (life.isJustStored ? changed : clashes).length > 0
    if (!isReal) fail('asked without a reason', 'no colleague has changed the same')
    if (answer === 'back') return mustWait(life, before, 'he wants to look again')
  } else if (got && changed.length && !life.isJustStored)
    fail('a colleague’s change is undone', `nobody has asked whose ${changed} stays`)
  if (end === 'offline') return mustWait(life, before, 'the phone is offline')
  if (loads && load === 'lost') return mustWait(life, before, 'the load got no answer')
  if (!got) fail('not sent', `he reads “${heard.at(-1) ?? ''}”`)

  const sent = said(got)
  const [wrong] = differences(value, sent)
  if (wrong) blame(life, wrong)
  // A row that was there must go out with its id. For a new tag `ids` has nothing, the row is
  // compared with itself, and it passes.
  const anew = isLoaded && got.rows.find((row) => (ids.get(tagOf(row)) ?? row.id) !== row.id)
  if (anew) fail('a row is doubled', `${anew.name} is there already, and goes out as a new one`)

  // Has to come before the unanswered case below, which may set it again.
  life.mayBeTwo = false
  if (isLoaded) {
    // The load counts even if the sending fails afterwards: the colleague's changes are now read,
    // and earlier sendings are settled by it.
    Object.assign(life.read, given)
    life.known = { read: said(life.read), sent: [] }
    life.isJustStored = false
    service.touched.clear()
  }
  // A step that a colleague has taken can't be accepted any more; below, that becomes a refusal
  // with `OVER`.
  if (end === 'accepted' && !isTaken) return accepted(life, got, closes)
  life.safe = sent
  if (end === 'refused' || end === 'accepted') refused(life, isTaken && end === 'accepted' ? OVER : BUSY)
  else {
    // It may have been stored, so finding the same at the next load mustn't pass for a colleague's
    // change.
    life.known.sent.push(sent)
    life.isUnheard = true
    // Only something new can be made twice; an edit goes to the same record.
    life.mayBeTwo = !kind.options.isEdit
  }
  if (end === 'the app ends meanwhile') {
    life.leave('app')
    return startAnew(service.giveUp)
  }
  life.mustBeOpen()
  // Compared with `sent` and not `before`, as the form now also shows what was taken over from the
  // load.
  life.mustStand(sent)
}

function accepted(life: Life, got: Draft, closes: boolean) {
  const sent = said(got)
  // What went out becomes what was read, so an untouched form has nothing of the user's own.
  life.read = got
  life.known = { read: sent, sent: [] }
  life.service.touched.clear()
  life.safe = undefined
  life.isUnheard = false
  life.isJustStored = true
  if (!closes) {
    life.mustBeOpen()
    return life.mustStand(sent)
  }
  if (life.screen!.isOpen()) fail('not sent', 'the form is still open')
  life.screen = undefined
}

function refused(life: Life, reason: string) {
  // Three cases: with `isUnheard` false only the bare reason fits, with true only the longer line,
  // and with undefined either.
  const wanted = life.isUnheard ? [UNHEARD + reason] : [reason]
  if (life.isUnheard === undefined) wanted.push(UNHEARD + reason)
  const last = heard.at(-1) ?? ''
  if (!wanted.includes(last)) fail('the service’s words are not told', `he reads “${last}” in place of “${wanted[0]}”`)
  // Once told, a later refusal may repeat it or not.
  if (life.isUnheard) life.isUnheard = undefined
}
