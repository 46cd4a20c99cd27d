// What is known of one life with a form, from the user's side, and what must hold all the time.
import { type Difference, differences, type Fields, isSame, type Kind, type Known, type Said, said } from './record'
import { type Answer, type Asked, type Screen, until } from './screen'
import { pretendService } from './service'

export type Fault =
  | 'typed words are lost'
  | 'something else is sent than stands there'
  | 'a colleague’s change is undone'
  | 'a row is doubled'
  | 'a row is lost'
  | 'something new is made twice unasked'
  | 'the user is led away'
  | 'asked without a reason'
  | 'asked twice for the same'
  | 'not sent'
  | 'sent against the user’s will'
  | 'the service’s words are not told'
  | 'what was sent comes back unasked'
  | 'a decision comes back'
  | 'the app breaks'
export class Broken extends Error {
  constructor(
    readonly fault: Fault,
    why: string,
  ) {
    super(why)
  }
}
export function fail(fault: Fault, why: string): never {
  throw new Broken(fault, why)
}

/** What the phone must still have of a form that isn't open. */
interface Kept extends Known {
  own: Fields
  /** All of it was sent, and refused or not answered, and the user has gone back since: he may want something else. */
  isLeft: boolean
  /** The user has given up what he had typed since, or the step was over: the rest may come back, or not. */
  mayBeGone?: boolean
}

const ANSWERS = { yes: 'agrees', no: 'declines', back: 'goes back' }
const words = (value: Said) =>
  typeof value === 'object' ? JSON.stringify(value) : value === undefined ? 'nothing' : `“${value}”`
export const told = ({ path, one, other }: Difference) => `${path}: ${words(other)} in place of ${words(one)}`

export function newLife(kind: Kind, tell: (line: string) => void) {
  const blank = said(kind.blank())
  const life = {
    kind,
    tell,
    blank,
    service: pretendService(kind),
    /** Nothing while the form isn't open. */
    screen: undefined as Screen | undefined,
    known: { read: blank, sent: [] } as Known,
    /** The same as `known.read`, letter by letter. */
    read: kind.blank(),
    kept: undefined as Kept | undefined,
    /** As it was sent last, and refused or not answered: leaving wouldn't lose it. */
    safe: undefined as Fields | undefined,
    /** It was accepted and not loaded since: the service may say it in words of its own. */
    isJustStored: false,
    /** An answer was lost since the last one that came. Undefined where a refusal may say so, or not. */
    isUnheard: false as boolean | undefined,
    /** Something new may have been made already, and the user hasn't been asked about it. Undefined: he may be, or not. */
    mayBeTwo: false as boolean | undefined,

    own: () => said(life.screen!.draft),
    mustStand(expected: Said) {
      const [first] = differences(expected, life.own())
      if (first) fail('typed words are lost', told(first))
    },
    mustBeOpen() {
      if (!life.screen!.isOpen()) fail('the user is led away', 'the form has closed')
    },

    /** Lets the user do something. Promises what he was asked meanwhile. */
    async does(begun: Promise<unknown>, answer: Answer) {
      const asked = await until(begun, answer)
      for (const [at, { what, text }] of asked.entries()) {
        tell(`  is asked “${text.replaceAll('\n', ' / ')}”, and ${ANSWERS[answer]}`)
        if (what === 'look') fail('the user is led away', 'there is no other answer')
        if (what === 'unknown') fail('asked without a reason', 'nobody knows this question')
        if (asked.slice(0, at).some((one) => one.text === text)) fail('asked twice for the same', text)
      }
      return (what: Asked['what']) => asked.some((one) => one.what === what)
    },

    /** The form has gone, by its user or with the app. What was typed must be there when it is opened again. */
    leave(how: 'back' | 'app', mayBeGone = false) {
      const { known, safe } = life
      const own = life.own()
      const isWorthIt = known.sent.length > 0 || !isSame(own, known.read)
      const isLeft = how === 'back' && !!safe && isSame(own, safe)
      life.kept = isWorthIt ? { ...known, own, isLeft, mayBeGone } : undefined
      life.screen = undefined
    },
  }
  return life
}
export type Life = ReturnType<typeof newLife>
