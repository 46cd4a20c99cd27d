// The numbers by which the service and the app speak of inspections and plans.

export enum Status {
  running = 1,
  cancelAsked = 2,
  inAudit = 3,
  refused = 4,
  refusalAppealed = 5,
  toConfirm = 6,
  resultAppealed = 7,
  toRepair = 8,
  finished = 9,
  cancelled = 10,
}

export enum PlanStatus {
  running = 1,
  stopped = 2,
}

const CALM = [
  Status.running,
  Status.inAudit,
  Status.refusalAppealed,
  Status.toConfirm,
  Status.toRepair,
  Status.finished,
]
/** Red where something stands in an inspection's way. */
export const colourOf = (status: Status) => (CALM.includes(status) ? '#4892e1' : '#ff5555')
