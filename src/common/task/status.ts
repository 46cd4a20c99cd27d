import { Status } from './codes'

/** The colours of states, by what a state means for the people concerned. Texts in these colours have medium weight. */
const COLOURS = {
  '#549ff6': [Status.toConfirm, Status.inReview, 6, 11, Status.inApproval, 19],
  '#f55': [-3, -2, -1, Status.refused, 5, Status.failedReview, 12, Status.appealed, 14, Status.redoAsked, 17, 20],
  '#53cb67': [Status.finished, 21],
  'var(--warning)': [Status.paused, 24],
  'var(--text-secondary)': [Status.suspended],
  '#01c0c8': [Status.relayed, Status.toSend, Status.toStart],
}
export const statusColour = (status: number) =>
  Object.entries(COLOURS).find(([, codes]) => codes.includes(status))?.[0] ?? 'var(--text-secondary)'
