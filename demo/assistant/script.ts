import type { CallResult, ChatPart } from '../../src/api/chatParts'
import type { Call } from '../answer'

/** What is done only when the user agrees. */
export interface Proposal {
  card: Omit<ChatPart, 'partId'>
  run: (call: Call) => CallResult[]
}

/** One answer, as it is going to be written. */
export interface Script {
  reasoning?: string
  /** What it does first, told while it does so. */
  steps?: string[]
  text: string
  /** Figures, tables and charts below the text. */
  blocks?: object[]
  proposal?: Proposal
  /** It fails after its text, for this reason. */
  error?: string
  /** The stream ends in the middle; the answer goes on. */
  breaks?: boolean
  /** How many readings of the log are refused. */
  refusals?: number
}
