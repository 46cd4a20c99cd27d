// The numbers by which the service speaks of tasks.

export enum Status {
  toConfirm = 0,
  running = 1,
  inReview = 2,
  finished = 3,
  refused = 4,
  failedReview = 7,
  suspended = 8,
  relayed = 9,
  toSend = 10,
  appealed = 13,
  redoAsked = 16,
  inApproval = 18,
  toStart = 22,
  paused = 23,
}

export enum TaskType {
  automated = 1,
  collaboration = 2,
  project = 3,
  reward = 4,
}
