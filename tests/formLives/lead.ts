// The steps of a life, and how one is led.
import { Broken, type Fault, type Life, newLife, told } from './life'
import { goBack, open, reload } from './opening'
import { differences, type Kind, NEW, SHARED, STEP, tagOf } from './record'
import { type Answer, startAnew, until } from './screen'
import { type Sending, send } from './sending'
import type { Change } from './service'

/** `answer` is for whatever the user is asked meanwhile. */
export type Step = { answer: Answer } & (
  | { does: 'types'; field: 'title' | 'price' | 'remark'; text: string }
  | { does: 'sets back'; field: 'title' | 'price' | 'remark' }
  | { does: 'taps a switch' | 'decides' | 'adds a row' | 'goes back' | 'reloads' }
  | { does: 'renames'; at: number; text: string }
  | { does: 'counts' | 'removes'; at: number }
  | { does: 'has a colleague'; change: Change; at: number }
  | ({ does: 'sends' } & Sending)
)

/**
 * A colleague acts on the service alone and leaves the open draft untouched. With NEW nothing
 * happens and nothing is told.
 */
function meetColleague({ kind, service, tell }: Life, change: Change, at: number) {
  if (kind === NEW) return
  // For STEP, 'row removed' takes the step instead of touching a row, and once it is taken the
  // next change of whatever sort opens it again.
  const isAboutStep = kind === STEP && (service.isOver || change === 'row removed')
  if (!isAboutStep) return tell(`- a colleague ${service.change(change, at)}`)
  service.isOver = !service.isOver
  tell(service.isOver ? '- a colleague takes the step' : '- the step is open again')
}

/** What the user does in the form without anybody else. */
async function fillIn(life: Life, step: Step, key: string) {
  const { draft } = life.screen!
  const before = life.own()
  const { rows } = draft
  // The position wraps round: with three rows, 7 means the second. Without rows the remainder is
  // NaN, no row is found and the step does nothing.
  const row = 'at' in step ? rows[step.at % rows.length] : undefined
  if (step.does === 'types') draft[step.field] = step.text
  // Taken from `life.read`, since `known.read` holds plain words, in which "36.00" has become 36.
  if (step.does === 'sets back') draft[step.field] = life.read[step.field]
  if (step.does === 'taps a switch') draft.isTight = !draft.isTight
  if (step.does === 'decides' && draft.pass !== undefined) draft.pass = 1 - draft.pass
  if (step.does === 'adds a row') rows.push({ key, name: `甲${key}`, count: '1' })
  // The tag stays in front, or the comparison would see one row lost and another one added.
  if (step.does === 'renames' && row) row.name = tagOf(row) + step.text
  if (step.does === 'counts' && row) row.count = `5${key}`
  if (step.does === 'removes' && row) rows.splice(rows.indexOf(row), 1)
  const typed = life.own()
  // Compared by what it says: "36.00" typed over "36" is no change, and the step ends here untold.
  const [change] = differences(before, typed)
  if (!change) return
  life.tell(`${step.does}: ${told(change)}`)
  // Only lets time pass and answers what comes up; the questions aren't judged here, as
  // `life.does` would.
  await until(Promise.resolve(), step.answer)
  life.mustStand(typed)
}

/** Leads one life, telling it, and promises what has gone wrong. */
export async function lead(kind: Kind, steps: Step[], tell: (line: string) => void): Promise<Fault | undefined> {
  // Has to come first, as `startAnew` carries over whatever lies in `localStorage`.
  localStorage.clear()
  await startAnew()
  const life = newLife(kind, tell)
  try {
    for (const [at, step] of steps.entries()) {
      // A colleague may act while the form is closed. Every other step then merely opens it: a
      // 'types' step lends its answer, and its text is dropped.
      if (step.does === 'has a colleague') meetColleague(life, step.change, step.at)
      else if (!life.screen) await open(life, step.answer)
      else if (step.does === 'sends') await send(life, { ...step, closes: step.closes || kind !== SHARED })
      else if (step.does === 'goes back') await goBack(life, step.answer)
      else if (step.does === 'reloads') await reload(life)
      else await fillIn(life, step, String(at + 1))
    }
  } catch (error) {
    // Only `Broken` names a fault. Every other error, such as “it never ends” from `until`, counts
    // as the app breaking, and is told with its stack.
    const fault = error instanceof Broken ? error.fault : 'the app breaks'
    const why = error instanceof Broken ? error.message : String(error instanceof Error ? error.stack : error)
    tell(`→ ${fault}: ${why}`)
    return fault
  } finally {
    // Runs after a fault as well, and ends what is still under way before the next life begins.
    await startAnew(life.service.giveUp)
  }
}
